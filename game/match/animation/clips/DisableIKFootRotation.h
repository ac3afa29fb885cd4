#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorBehaviour.h"
#include "engine/runtime/SceneObject.h"
#include "game/match/characters/CharacterBody.h"

namespace Orvanne::Kestrune {

/// As long as its state plays, the feet keep the turn that the clip gives them: nobody lays their soles flat on the
/// floor.
class DisableIKFootRotation final : public AnimatorBehaviour
{
public:
    void StateEntered(Animator& animator, const AnimatorStateInfo&, int) override { Count(animator, 1); }
    void StateExited(Animator& animator, const AnimatorStateInfo&, int) override { Count(animator, -1); }

private:
    static void Count(const Animator& animator, int change)
    {
        if (auto* body = animator.Object().Get<CharacterBody>()) {
            int& counter = body->IKExecutor().DisableIKFootRotationCounter;
            counter = std::max(counter + change, 0); // the body may have gone to a match meanwhile
        }
    }
};

} // namespace Orvanne::Kestrune
