#pragma once

#include "game/match/adjustment/ShotReachability.h"
#include "game/match/ball/V2_PhysicsBallMotionModelStrikeParams.h"

namespace Orvanne::Kestrune {

class ShotTypeSelector;

/// Turns a place on the ball's way into a meeting point: with which hand and which shot the ball is played there, from
/// where, and whether the character is in time.
class MeetingPointCalculator
{
public:
    MeetingPointCalculator(const AdjustmentCalculationArgs& args, const V2_PhysicsBallMotionModelStrikeParams& flight,
                           const ShotTypeSelector& selector);

    const AdjustmentCalculationArgs& Args() const { return _args; }
    const V2_PhysicsBallMotionModelStrikeParams& Flight() const { return _flight; }
    const ShotReachability& Reachability() const { return _reachability; }
    /// The side of the character on which the ball passes.
    ShotHandTypes ShotHandType() const { return _hand; }

    /// Of the shots that fit, or of that one only.
    std::shared_ptr<AdjustmentPoint>
    CalcAdjustmentPoint(const PositionInTime& position, AdjustmentSubType type,
                        AdjustmentShotTypes specialShotType = AdjustmentShotTypes::None) const;
    std::shared_ptr<AdjustmentPoint> CalcAdjustmentPointClosestTo(Vector3 position, AdjustmentSubType type) const
    {
        return CalcAdjustmentPoint(_flight.closestTo(position), type);
    }
    /// Where the ball passes as far towards the net as the shot brings the racket.
    PositionInTime InFrontOf(Vector3 position, AdjustmentShotTypes shotType, ShotHandTypes hand) const;

private:
    AimationSelectorParams PlaceAt(const PositionInTime& position, AdjustmentSubType type) const;
    AdjustmentPoint ChooseShot(const AimationSelectorParams& place) const;
    void MeetAhead(AdjustmentPoint& point, const PositionInTime& beside) const;

    const AdjustmentCalculationArgs& _args;
    const V2_PhysicsBallMotionModelStrikeParams& _flight;
    const ShotTypeSelector& _selector;
    ShotReachability _reachability;
    ShotHandTypes _hand;
    SpinType _spin;
    bool _isInTrajectoryCorridor;
};

} // namespace Orvanne::Kestrune
