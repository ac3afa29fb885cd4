/*
 * Takes the animator and IK states of both characters for one step of a recording, and turns a
 * recorded animator state back into a transition for one side of the court.
 */
#include "game/replay/AnimationFrame.h"

#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"

namespace Orvanne::Kestrune {

// Made in its place: one is written at each step.
AnimationFrame::AnimationFrame(const AnimatedMovementSystem& bottom, const AnimatedMovementSystem& top)
    : BottomCharacterAnimationState(AnimationUtils::GetFullGameAnimatorStateForCharacter(bottom)),
      TopCharacterAnimationState(AnimationUtils::GetFullGameAnimatorStateForCharacter(top)),
      BottomCharacterIKState(bottom.CharacterIK().WriteCharacterIKState()),
      TopCharacterIKState(top.CharacterIK().WriteCharacterIKState())
{
}

AnimationTransitionAction AnimationTransitionAction::Into(const GameAnimatorState& state, PlayerCourtSides side,
                                                          int32_t frame)
{
    AnimationTransitionAction action;
    action.FrameNumber = frame;
    // The transition durations are left at their defaults. The offset is the state's normalized
    // time, so a state recorded at 0.4 is entered at 0.4 and not from its beginning.
    action.Transition.CourtSide = side;
    action.Transition.StateNameHash = AnimationUtils::MovementStateToNameHash(state.MovementState);
    action.Transition.TransitionOffset = state.StateNormalizedTime;
    return action;
}

} // namespace Orvanne::Kestrune
