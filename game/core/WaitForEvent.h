#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Wait.h"

#include <vector>

namespace Orvanne::Kestrune {

/// Waits until an event is raised, counted from when the wait was made. With a filter, only calls that pass it count:
///
///     co_await WaitForEvent(window.Closed);
class WaitForEvent : public Wait
{
public:
    template <class... Args>
    explicit WaitForEvent(AnyEvent<Args...>& event)
    {
        EndWith(event);
    }
    template <class... Args, class Filter>
    WaitForEvent(AnyEvent<Args...>& event, Filter isIt)
    {
        EndWith(event, isIt);
    }
    WaitForEvent(const WaitForEvent&) = delete;
    WaitForEvent& operator=(const WaitForEvent&) = delete;

    bool IsOver() override { return _isComplete; }

protected:
    template <class... Args>
    void EndWith(AnyEvent<Args...>& event)
    {
        _subscriptions.push_back(event.Add([this](Args...) { _isComplete = true; }));
    }
    template <class... Args, class Filter>
    void EndWith(AnyEvent<Args...>& event, Filter isIt)
    {
        _subscriptions.push_back(event.Add([this, isIt](Args... args) { _isComplete |= isIt(args...); }));
    }

private:
    std::vector<Subscription> _subscriptions;
    bool _isComplete = false;
};

} // namespace Orvanne::Kestrune
