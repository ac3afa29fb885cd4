#include "game/replay/AnimationFrame.h"

#include "game/match/animation/AnimationUtils.h"

namespace Orvanne::Kestrune {

AnimationTransitionAction AnimationTransitionAction::Into(const GameAnimatorState& state, PlayerCourtSides side,
                                                          int32_t frame)
{
    AnimationTransitionAction action;
    action.FrameNumber = frame;
    action.Transition.CourtSide = side;
    action.Transition.StateNameHash = AnimationUtils::MovementStateToNameHash(state.MovementState);
    action.Transition.TransitionOffset = state.StateNormalizedTime;
    return action;
}

} // namespace Orvanne::Kestrune
