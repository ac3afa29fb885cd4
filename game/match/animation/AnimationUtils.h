#pragma once

#include "engine/math/Vector3.h"
#include "game/match/animation/MovementState.h"
#include "game/terms/PlayerCourtSides.h"

#include <cstdint>
#include <string_view>

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

class AnimatedMovementSystem;
struct GameAnimatorState;

/// Directions on court, and what the movement states have in common.
///
/// A direction is a fraction of a full turn in [0, 1), clockwise from above and seen from the character's own half: 0
/// is towards the net, 0.25 to its right, 0.5 away from the net, 0.75 to its left.
class AnimationUtils
{
public:
    static float CalculateAngleToTargetPos(Vector3 currentPos, Vector3 targetPos, PlayerCourtSides courtSide);
    /// The shorter way round, 0 to 0.5.
    static float DirectionsDiff(float direction1, float direction2);
    static float InvertDirection(float direction) { return direction > 0.5f ? direction - 0.5f : direction + 0.5f; }
    /// The target's direction as the body sees it.
    static float RecalculateDirectionAccordingToBodyOrientation(float bodyDirection, float targetDirection);
    /// Where a character looks, from the yaw of its root in degrees.
    static float CalcDirectionToNet(float yaw, PlayerCourtSides courtSide);
    /// In the world, of length 1.
    static Vector3 TennisDirectionToNormalizedVector(PlayerCourtSides courtSide, float direction);
    /// Which of so many equal sectors holds the direction; sector 0 is centred on 0.
    static int GetSector(float direction, int sectorCount);

    /// The state of the animation controller that plays it; men and women walk and turn differently.
    static std::string_view MovementStateToStateName(MovementState state, bool isMale);
    /// How it is looked up and recorded: by the women's name.
    static int32_t MovementStateToNameHash(MovementState state);

    static bool IsShotMovement(MovementState state);
    static bool IsServeMovement(MovementState state);
    /// Steps and runs.
    static bool IsMotionMovement(MovementState state);
    static bool IsDiveMovement(MovementState state);
    /// Turns a run round at once.
    static bool IsHardDirectionChange(MovementState state);
    /// What a player shows after a shot or a match.
    static bool IsEmotion(MovementState state);
    /// A missed ball after a run that came too late.
    static bool IsDisapointment(MovementState state);
    /// Shots that share one state of the animation controller, where a direction and a selector tell them apart.
    static bool IsTwoStateShotMovement(MovementState state);
    static int GetAdjustmentShotSelectorParametrs(MovementState state);

    static GameAnimatorState GetFullGameAnimatorStateForCharacter(const AnimatedMovementSystem& movement);
    /// Tells the animations the same again. Who replays plays the states themselves.
    static void ApplyFullAnimationState(Animator& animator, const GameAnimatorState& state);
};

} // namespace Orvanne::Kestrune
