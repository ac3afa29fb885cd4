#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorBehaviour.h"
#include "game/match/animation/CharacterAnimatorParameters.h"

namespace Orvanne::Kestrune {

/// Plays its state to and fro, for as long as nobody ends it. The parameter "LoopingDirection" must be one of those
/// that make the state's speed.
class StateLooping final : public AnimatorBehaviour
{
public:
    void StateEntered(Animator& animator, const AnimatorStateInfo&, int) override { Turn(animator, 1.0f); }
    void StateUpdated(Animator& animator, const AnimatorStateInfo& state, int) override
    {
        if (state.normalizedTime >= 0.95f) {
            Turn(animator, -1.0f);
        } else if (state.normalizedTime < 0.05f) {
            Turn(animator, 1.0f);
        }
    }

private:
    static void Turn(Animator& animator, float direction)
    {
        animator.SetFloat(CharacterAnimatorParameters::LoopingDirection, direction);
    }
};

} // namespace Orvanne::Kestrune
