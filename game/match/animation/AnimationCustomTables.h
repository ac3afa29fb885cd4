#pragma once

#include "engine/math/Vector3.h"
#include "game/match/animation/RootMotionInfo.h"
#include "game/match/animation/ShotTable.h"
#include "game/terms/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

/// What the planners know of the animations without playing them. The clips are made after most of these numbers; the
/// speeds of steps and runs are measured from the clips.
///
/// Metres and seconds. Ways are seen by a player who faces the net: x to his right, z towards the net. Directions are
/// fractions of a turn, as in `AnimationUtils`.
class AnimationCustomTables
{
public:
    static constexpr float CHANGE_HARD_ANIMATION_DURATION = 0.57f;
    static constexpr float CHANGE_HARD_ANIMATION_DURATION_TO_BACK = 1.0f;
    static constexpr float STOP_FROM_SPRINT_ANIMATION_DURATION = 0.3f;
    /// From the swing at a tossed ball to the strike.
    static constexpr float SERVE_HIT_ANIMATION_DELAY = 0.55f;

    /// Reads the measured speeds, once.
    static void TryInitAnimationCustomTables();
    /// None for a state that doesn't loop.
    static const StateInfo_DirectionalSpeed* GetStateInfoSpeedForMovementState(MovementState state);

    // Shots. Times run from the start of the animation, at its own speed.

    /// To the impact.
    static float GetShotAnimationDuration(AdjustmentShotTypes shotType, ShotHandTypes hand)
    {
        return Shot::Of(shotType).With(hand).Impact;
    }
    /// To the moment when the shot is over and the character may go; 0 for what is no shot.
    static float GetShotAnimationHitEndEventTime(MovementState state) { return ShotAnimation::Of(state).HitEnd; }
    static float GetShotAnimationHitEndEventTime(AdjustmentShotTypes shotType, ShotHandTypes hand)
    {
        return GetShotAnimationHitEndEventTime(Shot::Of(shotType).With(hand).Animation);
    }
    /// How fast the clip is played.
    static float ShotMovementStateSpeed(MovementState state) { return ShotAnimation::Of(state).Speed; }
    /// Length of the clip at speed 1, of the shots whose speed follows a curve; 0 for others.
    static float GetFullShotAnimationDuration(MovementState state) { return ShotAnimation::Of(state).FullDuration; }

    /// From where the character stands at the start to where the racket meets the ball.
    static Vector3 GetShotAnimationShift(MovementState state) { return ShotAnimation::Of(state).Shift; }
    static Vector3 GetShotAnimationShift(AdjustmentShotTypes shotType, ShotHandTypes hand)
    {
        return GetShotAnimationShift(Shot::Of(shotType).With(hand).Animation);
    }
    /// From where the planners have the character stand to where its racket meets the ball: a little nearer.
    static Vector3 GetShotContact(MovementState state);
    /// The same for shots that are played in a direction of choice. Overheads and smashes know only 0.5, straight back.
    static Vector3 GetAdjustmentShotAnimationShiftInDirectionInterpolated(float direction, ShotHandTypes hand,
                                                                          AdjustmentShotTypes shotType);
    static Vector3 GetAdjustmentShotAnimationShift(AdjustmentShotTypes shotType, int sector, ShotHandTypes hand);
    // Sprints.

    static Vector3 GetTurnToSprintBlendTreeDistanceInDirectionInterpolated(float direction);
    static float GetTurnSprintBlendTreeDurationInDirectionInterpolated(float direction);
    /// In the world.
    static Vector3 GetStopFromSprintRootmotionInDirection(float direction, PlayerCourtSides courtSide);
    /// How far before the target the stop begins.
    static float GetStopFromSprintTriggerDistance(float direction);
    static float GetStopFromSprintTransitionDuration(float direction);
    /// Shots that look right only at the end of a sprint.
    static bool DoForceSprintForThisAdjustmentShotTypes(AdjustmentShotTypes shot)
    {
        return Shot::Of(shot).Is(Shot::OutOfSprint);
    }
    static constexpr float GetMinRadiusForForceSprint() { return 1.5f; }

    // Blending.

    /// How long an emotion must be seen.
    static float GetTargetMinimumAnimationDuration(MovementState state);
};

} // namespace Orvanne::Kestrune
