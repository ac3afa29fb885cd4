/*
 * Copies the chosen meeting point into the flat fields of the result and keeps the point itself,
 * which must not be null.
 */
#include "game/match/adjustment/AdjustmentParametrs.h"

namespace Orvanne::Kestrune {

void AdjustmentParametrs::SetPositionAndTimeParams(std::shared_ptr<Kestrune::AdjustmentPoint> point)
{
    HandPositioningType = point->HandType;
    CharacterMovePos = point->CharacterPos;
    TimeToBallReachReturnPoint = point->BallTimeToReachReturnPoint;
    BallPosAtReturnPoint = point->BallReturnPos;
    AdjustmentSubType = point->PointType;
    TimeSpanType = point->TimeSpanType;
    IsReachableByBounce = point->IsReachableByBounce;
    IsSmash = point->IsSmashPoint;
    // Moved last, because the lines above still read through it.
    AdjustmentPoint = std::move(point);
}

} // namespace Orvanne::Kestrune
