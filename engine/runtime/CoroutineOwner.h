#pragma once

#include "engine/runtime/Ref.h"

#include <concepts>

namespace Orvanne {

/// What a coroutine belongs to when it is a component's function, or takes the component first. It ends with its owner,
/// in the same frame: no code goes on after a wait with a `this` that is gone.
class CoroutineOwner
{
public:
    // Given what the coroutine was called with. Not constrained: GCC 12 would then pass over it for member functions.
    template <class... Args>
    explicit CoroutineOwner(const Args&... args) : _owner(First(args...))
    {
    }
    bool IsOwnerGone() const { return _owner.IsGone(); }

private:
    static const Referable* First() { return nullptr; }
    template <class Arg, class... Others>
    static const Referable* First(const Arg& arg, const Others&...)
    {
        if constexpr (std::derived_from<Arg, Referable>) {
            return &arg;
        } else {
            return nullptr;
        }
    }

    Ref<const Referable> _owner;
};

} // namespace Orvanne
