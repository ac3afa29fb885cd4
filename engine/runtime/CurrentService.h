#pragma once

#include "engine/runtime/ProcessState.h"

#include <memory>

namespace Orvanne {

/// Base of an interface with one implementation at a time. Until somebody sets one, a plain `T` answers:
///
///     class IMatchSession : public CurrentService<IMatchSession> { … };
///     IMatchSession::Current().Text("match.won");
template <class T>
class CurrentService
{
public:
    static T& Current()
    {
        std::shared_ptr<T>& current = Place();
        if (!current) {
            current = std::make_shared<T>();
        }
        return *current;
    }
    /// None takes the implementation away.
    static void SetCurrent(std::shared_ptr<T> service) { Place() = std::move(service); }

private:
    static std::shared_ptr<T>& Place()
    {
        static ProcessState<std::shared_ptr<T>> place;
        return *place;
    }
};

} // namespace Orvanne
