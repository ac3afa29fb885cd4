#pragma once

#include "engine/runtime/ProcessState.h"

#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Orvanne {

namespace Detail {

class Listeners
{
public:
    virtual ~Listeners() = default;
    virtual void Remove(const void* listener) = 0;
};

void ReportHandlerError(std::exception_ptr error) noexcept;

} // namespace Detail

/// Owns one listener's place at an event: when it goes, the listener is no longer called.
class [[nodiscard]] Subscription
{
public:
    Subscription() = default;
    Subscription(std::weak_ptr<Detail::Listeners> listeners, const void* listener)
        : _listeners(std::move(listeners))
        , _listener(listener)
    {
    }
    Subscription(Subscription&& other) noexcept
        : _listeners(std::move(other._listeners))
        , _listener(std::exchange(other._listener, nullptr))
    {
    }
    Subscription& operator=(Subscription&& other) noexcept
    {
        if (this != &other) {
            End();
            _listeners = std::move(other._listeners);
            _listener = std::exchange(other._listener, nullptr);
        }
        return *this;
    }
    ~Subscription() { End(); }

    void End()
    {
        if (auto listeners = _listeners.lock()) {
            listeners->Remove(_listener);
        }
        _listeners.reset();
        _listener = nullptr;
    }
    /// The listener stays for as long as the event lives.
    void LetStay() { _listeners.reset(); }
    bool IsActive() const { return _listener && !_listeners.expired(); }

private:
    std::weak_ptr<Detail::Listeners> _listeners;
    const void* _listener = nullptr;
};

/// Calls its listeners one after the other, in the order they were added. They may come and go meanwhile: one that
/// is added hears from the next call on, one that has gone is not called any more. A listener that throws is
/// reported and the others are still called.
///
/// `Event<HitBallEventArgs&>` hands all listeners the same arguments, so that earlier ones can fill in for later ones.
template <class... Args>
class Event
{
public:
    using Handler = std::function<void(Args...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event() { Clear(); }

    Subscription Add(Handler handler)
    {
        if (!_listeners) {
            _listeners = std::make_shared<List>();
        }
        auto& entry = _listeners->entries.emplace_back(std::make_unique<Entry>(Entry{std::move(handler)}));
        return {_listeners, entry.get()};
    }

    void Invoke(Args... args) const
    {
        if (!_listeners || _listeners->entries.empty()) {
            return;
        }
        std::shared_ptr<List> list = _listeners; // a listener may destroy the event
        ++list->calls;
        for (size_t i = 0, count = list->entries.size(); i < count; ++i) {
            Entry& entry = *list->entries[i];
            if (entry.gone) {
                continue;
            }
            try {
                entry.handler(args...);
            } catch (...) {
                Detail::ReportHandlerError(std::current_exception());
            }
        }
        if (--list->calls == 0 && list->anyGone) {
            list->Tidy();
        }
    }

    bool HasListeners() const { return _listeners && !_listeners->entries.empty(); }
    void Clear()
    {
        if (auto list = std::exchange(_listeners, nullptr)) {
            for (auto& entry : list->entries) {
                entry->gone = true;
            }
        }
    }

private:
    struct Entry
    {
        Handler handler;
        bool gone = false;
    };

    struct List final : Detail::Listeners
    {
        std::vector<std::unique_ptr<Entry>> entries;
        int calls = 0;
        bool anyGone = false;

        void Remove(const void* listener) override
        {
            for (auto& entry : entries) {
                if (entry.get() == listener) {
                    entry->gone = true;
                    anyGone = true;
                    break;
                }
            }
            if (calls == 0 && anyGone) {
                Tidy();
            }
        }

        void Tidy()
        {
            anyGone = false;
            // The handlers die after the list is whole again: what they own may end other subscriptions.
            std::vector<std::unique_ptr<Entry>> gone;
            size_t kept = 0;
            for (auto& entry : entries) {
                if (entry->gone) {
                    gone.push_back(std::move(entry));
                } else {
                    entries[kept++] = std::move(entry);
                }
            }
            entries.resize(kept);
        }
    };

    std::shared_ptr<List> _listeners;
};

/// An event that belongs to a class instead of an object. It lives as long as the process.
template <class... Args>
class StaticEvent final : public Event<Args...>, ProcessStateBase
{
    void Reset() override { this->Clear(); }
};

} // namespace Orvanne
