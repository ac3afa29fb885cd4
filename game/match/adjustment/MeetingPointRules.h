#pragma once

#include "game/match/adjustment/AdjustmentSituation.h"
#include "game/match/adjustment/MeetingPointCalculator.h"

namespace Orvanne::Kestrune {

class Ball;

/// Which places on the ball's way are worth a look, for each way of answering it.
class MeetingPointRules
{
public:
    using Point = std::shared_ptr<AdjustmentPoint>;

    MeetingPointRules(const MeetingPointCalculator& points, const Ball& ball, AdjustmentSituation& situation)
        : _points(points), _args(points.Args()), _flight(points.Flight()), _ball(ball), _situation(situation)
    {
    }

    // These always find a point, though it may be out of reach.

    Point CalcDefaultAfterBounceAdjustmentPoint();
    Point CalcLobAdjustmentPoint();
    /// The last chance; if there is none, what the character shows instead.
    Point CalcFailsaveAdjustmentPoint();
    Point CalcForcedAdjustmentPoint(Vector3 position) const
    {
        return _points.CalcAdjustmentPointClosestTo(position, AdjustmentSubType::None);
    }

    // None when there is no chance for one.

    Point CalcDefaultVolleyAdjustmentPoint() const;
    Point CalcSmashAdjustmentPoint();
    Point CalcBetweenLegsAdjustmentPoint() const;

    /// Where the character stands, when the ball flies at it.
    struct OnTrajectory
    {
        PositionInTime position;
        AdjustmentShotTypes shotType = AdjustmentShotTypes::CloseVolley;
        float timeForMotion = 0.0f;
        float timeForShot = 0.0f;
    };
    OnTrajectory PreCalcOnTrajectoryAdjustmentPoint() const;
    Point CalcOnTrajectoryAdjustmentPoint(const OnTrajectory& meeting) const;

    /// Nobody can play there.
    Point CreateLostPoint(Vector3 position, AdjustmentSubType type) const;
    /// The ball ends in the net.
    Point GetNetHitAdjustmentPoint() const;

private:
    class Series;

    Point Add(Point point);
    Point CalcAndAdd(const PositionInTime& position, AdjustmentSubType type);
    /// The character moves as little as it can.
    Point CalcMinimumMotionAdjustmentPoint();
    Point SearchWholeFlight() const;
    float CalcDefaultAfterbounceHeight() const;
    bool IsNear(const FlightSummary& bounce) const;
    /// Of a place, on the way of the ball over the ground.
    Vector3 FootOnTrajectory(Vector3 position) const;

    const MeetingPointCalculator& _points;
    const AdjustmentCalculationArgs& _args;
    const V2_PhysicsBallMotionModelStrikeParams& _flight;
    const Ball& _ball;
    AdjustmentSituation& _situation;
};

} // namespace Orvanne::Kestrune
