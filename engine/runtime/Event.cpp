#include "engine/runtime/Event.h"

#include "engine/runtime/EngineLog.h"

#include <algorithm>

namespace Orvanne::Detail {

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

Listeners::Pass::Pass(std::shared_ptr<Listeners> listeners)
    : _listeners(std::move(listeners)), _count(_listeners->_handlers.size())
{
    ++_listeners->_passes;
}

Listeners::Pass::~Pass()
{
    --_listeners->_passes;
    _listeners->Tidy();
}

void ReportHandlerError(std::exception_ptr error) noexcept
{
    Guarded("event handler", [&] { EngineLog::Exception("event handler", error); });
}

} // namespace Orvanne::Detail
