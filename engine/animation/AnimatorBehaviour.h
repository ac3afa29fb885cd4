#pragma once

#include "engine/animation/AnimatorStateInfo.h"

namespace Orvanne {

class Animator;

/// Something that happens while a state plays. Each animator has its own, made when it gets its controller.
class AnimatorBehaviour
{
public:
    virtual ~AnimatorBehaviour() = default;

    virtual void StateEntered(Animator&, const AnimatorStateInfo&, int /*layer*/) {}
    /// At every update from the one after it was entered to its end, cross-fades included.
    virtual void StateUpdated(Animator&, const AnimatorStateInfo&, int /*layer*/) {}
    virtual void StateExited(Animator&, const AnimatorStateInfo&, int /*layer*/) {}
    /// The animator was switched off or got another controller while the state played.
    virtual void Disabled(Animator&, const AnimatorStateInfo&, int /*layer*/) {}
};

} // namespace Orvanne
