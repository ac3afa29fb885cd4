/*
 * Keeps the listeners of an event and lets them go even while it is being raised. `Remove` marks a
 * handler as gone, and `Tidy` destroys it once no `Pass` is running. The list owns itself through
 * `_self` until `Clear`, so a running pass can hold it for longer than the event lives, while
 * subscriptions merely watch it.
 */
#include "engine/runtime/Event.h"

#include "engine/runtime/EngineLog.h"

#include <algorithm>

namespace Orvanne::Detail {

namespace {

/// Those that were listened to.
std::vector<EventBase*>& StaticEvents()
{
    static std::vector<EventBase*> events;
    return events;
}

} // namespace

void Listeners::Remove(const void* handler)
{
    auto isIt = [handler](const auto& known) { return known.get() == handler; };
    auto found = std::find_if(_handlers.begin(), _handlers.end(), isIt);
    if (found != _handlers.end()) {
        (*found)->isGone = true;
        _isAnyGone = true;
        Tidy();
    }
}

void Listeners::RemoveAll()
{
    for (auto& handler : _handlers) {
        handler->isGone = true;
    }
}

void Listeners::Tidy()
{
    // Erasing during a pass would shift the indices it counts by and could destroy a handler that
    // is still running.
    if (_passes > 0 || !_isAnyGone) {
        return;
    }
    _isAnyGone = false;
    // The handlers die after the list is whole again: what they own may end other subscriptions.
    auto stays = [](const auto& handler) { return !handler->isGone; };
    auto firstGone = std::stable_partition(_handlers.begin(), _handlers.end(), stays);
    std::vector<std::unique_ptr<Handler>> gone(std::make_move_iterator(firstGone),
                                               std::make_move_iterator(_handlers.end()));
    _handlers.erase(firstGone, _handlers.end());
}

Listeners::Pass::Pass(Listeners& listeners)
    : _listeners(listeners.shared_from_this()), _count(_listeners->_handlers.size())
{
    ++_listeners->_passes;
}

Listeners::Pass::~Pass()
{
    --_listeners->_passes;
    _listeners->Tidy();
}

Subscription EventBase::Add(std::unique_ptr<Handler> handler)
{
    if (!_listeners) {
        auto listeners = std::make_shared<Listeners>();
        _listeners = listeners.get();
        _listeners->_self = std::move(listeners);
        if (_isStatic) {
            StaticEvents().push_back(this);
        }
    }
    const void* listener = handler.get();
    _listeners->Add(std::move(handler));
    return Subscription(_listeners->weak_from_this(), listener);
}

void EventBase::Clear()
{
    if (_listeners) {
        // Taking `_self` out breaks the circle in which the list owns itself; `last` keeps it for
        // the marking, a running pass until that pass ends.
        std::shared_ptr<Listeners> last = std::move(std::exchange(_listeners, nullptr)->_self);
        last->RemoveAll();
    }
}

void EventBase::ClearStatic()
{
    // The list is swapped out first, so that an event listened to meanwhile registers in a new
    // one.
    for (EventBase* event : std::exchange(StaticEvents(), {})) {
        event->Clear();
    }
}

void ReportHandlerError(std::exception_ptr error) noexcept
{
    Guarded("event handler", [&] { EngineLog::Exception("event handler", error); });
}

} // namespace Orvanne::Detail
