/*
 * Compares the speed that a motion wants with what the animations of its parts reach in its
 * direction, and spreads the shortfall over the parts that can go faster. The limits come from
 * AnimationCustomTables: fitting uses the measured speed times the allowed acceleration,
 * TableSpeed the measured speed alone. Nothing is kept between calls, as the results are written
 * into the parts.
 */
#include "game/match/animation/MotionSpeedFitting.h"

#include "game/match/animation/AnimationCustomTables.h"

#include <algorithm>

namespace Orvanne::Kestrune {

float MotionSpeedFitting::CalcMotionAverageSpeedDifference(std::span<AnimatedMotionPart> parts,
                                                           const MotionParametrs& parameters)
{
    float speed = parameters.DesiredMotionSpeed;
    float direction = parameters.MotionCategories.TargetDirection;
    float missing = 0.0f;
    for (AnimatedMotionPart& part : parts) {
        // One-shots get no table entry, so both passes leave their speed alone.
        part.MovementStateInfo =
            part.IsOneShot ? nullptr : AnimationCustomTables::GetStateInfoSpeedForMovementState(part.MovementState);
        if (part.MovementStateInfo) {
            part.MaxSpeedFromTable = part.MovementStateInfo->GetFullSpeedInDirection(direction);
            missing += std::max(speed - part.MaxSpeedFromTable, 0.0f) * part.TargetDuration / parameters.RunTime;
        }
    }
    // The shortfall is summed up before this pass, so a fast part makes up for a slow one on
    // either side of it. At 5 m/s over 2 s, two parts of 1 s with limits 4 and 8 miss 0.5: the
    // first gets 4, the second 5 + 0.5 / 0.5 = 6, and 0 is left.
    for (AnimatedMotionPart& part : parts) {
        if (!part.MovementStateInfo) {
            continue;
        }
        float share = part.TargetDuration / parameters.RunTime;
        float room = (part.MaxSpeedFromTable - speed) * share;
        part.DesiredSpeed = std::min(speed, part.MaxSpeedFromTable);
        // A part without duration has no room, so the division by share is not reached with 0.
        if (missing > 0.0f && room > 0.0f) {
            float taken = std::min(missing, room);
            part.DesiredSpeed += taken / share;
            missing -= taken;
        }
    }
    return missing;
}

AnimatedMotionPart MotionSpeedFitting::RunningPart(MovementState state, float seconds,
                                                   const MotionParametrs& parameters)
{
    AnimatedMotionPart part = AnimatedMotionPart::Timed(state, seconds);
    part.DesiredSpeed = parameters.DesiredMotionSpeed;
    part.MovementStateInfo = AnimationCustomTables::GetStateInfoSpeedForMovementState(state);
    if (part.MovementStateInfo) {
        part.MaxSpeedFromTable =
            part.MovementStateInfo->GetFullSpeedInDirection(parameters.MotionCategories.TargetDirection);
    }
    return part;
}

float MotionSpeedFitting::TableSpeed(MovementState state, float direction)
{
    const StateInfo_DirectionalSpeed* info = AnimationCustomTables::GetStateInfoSpeedForMovementState(state);
    return info ? info->GetSpeedInDirectionInterpolated(direction) : 0.0f;
}

} // namespace Orvanne::Kestrune
