#pragma once

#include "game/match/animation/AnimationTransition.h"
#include "game/match/animation/CharacterIKController.h"
#include "game/match/animation/GameAnimatorState.h"
#include "game/replay/format/AnimationActions.h"

#include <optional>

namespace Orvanne::Kestrune {

class AnimatedMovementSystem;

/// What both characters' animations did in one step, and what else was seen and heard in it.
struct AnimationFrame
{
    AnimationFrame() = default;
    /// As both are now.
    AnimationFrame(const AnimatedMovementSystem& bottom, const AnimatedMovementSystem& top);

    GameAnimatorState BottomCharacterAnimationState;
    GameAnimatorState TopCharacterAnimationState;
    CharacterIKController::CharacterIKState BottomCharacterIKState;
    CharacterIKController::CharacterIKState TopCharacterIKState;
    /// Flags of `MatchSoundType`.
    int32_t MatchSoundTypes = 0;
    std::optional<CrowdEventFrame> CrowdEvent;
    std::optional<LineUmpireEventFrame> LineUmpireEvent;

    const GameAnimatorState& AnimationState(PlayerCourtSides side) const
    {
        return IsTop(side) ? TopCharacterAnimationState : BottomCharacterAnimationState;
    }
    const CharacterIKController::CharacterIKState& IKState(PlayerCourtSides side) const
    {
        return IsTop(side) ? TopCharacterIKState : BottomCharacterIKState;
    }

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.BottomCharacterAnimationState, it.TopCharacterAnimationState, it.BottomCharacterIKState,
              it.TopCharacterIKState, it.MatchSoundTypes, it.CrowdEvent, it.LineUmpireEvent);
    }
};

/// A character's animations went over to another state.
struct AnimationTransitionAction : BaseGameplayAction
{
    AnimationTransition Transition;

    /// Puts a character into a recorded state at once.
    static AnimationTransitionAction Into(const GameAnimatorState& state, PlayerCourtSides side, int32_t frame);

    static void Layout(auto& it, auto& bytes)
    {
        bytes(it.ActionType, it.FrameNumber, it.Transition.CourtSide, it.Transition.StateNameHash,
              it.Transition.TransitionDuration, it.Transition.TransitionOffset,
              it.Transition.IsNeedAfterTranistionUpdate, it.Transition.TransitionDurationTop);
    }
};

} // namespace Orvanne::Kestrune
