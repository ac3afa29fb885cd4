/*
 * Turns the point chosen by an adjustment into a move request; both parameters and its
 * AdjustmentPoint must be set.
 */
#include "game/match/animation/MoveParams.h"

#include "game/match/adjustment/AdjustmentParametrs.h"

namespace Orvanne::Kestrune {

MoveParams MoveParams::ForAdjustment(std::shared_ptr<Kestrune::AdjustmentParametrs> parameters)
{
    const AdjustmentPoint& point = *parameters->AdjustmentPoint;
    MoveParams move;
    move.TargetPos = point.CharacterPos;
    move.TotalTime = parameters->TimeToBallReachReturnPoint;
    move.MoveTime = point.MoveTime;
    move.Type = CycleStates::Response;
    move.IsDelayNextMotion = true;
    move.HaveTimeForMotion = point.TimeSpanType != AdjustmentTimeSpanTypes::NotEnough;
    // Handed over last, as the lines above still read through it; point stays valid because move
    // now holds the object.
    move.AdjustmentParametrs = std::move(parameters);
    return move;
}

} // namespace Orvanne::Kestrune
