#pragma once

#include "engine/runtime/Ref.h"

#include <concepts>
#include <memory>

namespace Orvanne {

/// What a coroutine belongs to: the object whose function it is, or the first that it takes.
///
/// It ends with a component, in the same frame: no code goes on after a wait with a `this` that is gone. An object that
/// is held by shared pointers it keeps alive: whoever started the work may let go of it.
class CoroutineOwner
{
public:
    CoroutineOwner() = default;
    // Given what the coroutine was called with. Not constrained: GCC 12 would then pass over it for member functions.
    template <class... Args>
    explicit CoroutineOwner(const Args&... args)
    {
        Take(args...);
    }
    bool IsOwnerGone() const { return _owner.IsGone(); }

private:
    void Take() {}
    template <class Arg, class... Others>
    void Take(const Arg& arg, const Others&...)
    {
        if constexpr (std::derived_from<Arg, Referable>) {
            _owner = &arg;
        } else if constexpr (requires { arg.weak_from_this(); }) {
            _kept = arg.weak_from_this().lock();
        }
    }

    Ref<const Referable> _owner;
    std::shared_ptr<const void> _kept;
};

} // namespace Orvanne
