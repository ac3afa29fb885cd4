#pragma once

#include "game/match/adjustment/MeetingPointCalculator.h"

namespace Orvanne::Kestrune {

class Ball;

/// Where a ball can be met before its bounce: where it flies towards the character, beside it, or on the way to where
/// the character is going.
class VolleyPoints
{
public:
    VolleyPoints(const MeetingPointCalculator& points, const Ball& ball);

    /// The best of them; none when they are too near to the bounce or out of reach.
    std::shared_ptr<AdjustmentPoint> SelectVolleyAdjustmentPoint() const;

    /// Moves a place that is too near to the net along the ball's way.
    static Vector3 CorrectPosWithNetBuffer(Vector3 position, const AdjustmentCalculationArgs& args);

private:
    std::shared_ptr<AdjustmentPoint> CalcOffsetPoint() const;
    std::shared_ptr<AdjustmentPoint> Select(bool isSoftRestriction) const;
    bool CanUsePositionForVolleyAdjustment(Vector3 position, bool isSoftRestriction) const;
    std::shared_ptr<AdjustmentPoint> CalcPointInFlight(Vector3 position, AdjustmentSubType type) const;

    const MeetingPointCalculator& _points;
    const Ball& _ball;
    Vector3 _reference;
    std::shared_ptr<AdjustmentPoint> _offset;
    Vector3 _projection;
    Vector3 _sideMove;
};

} // namespace Orvanne::Kestrune
