#pragma once

#include "engine/runtime/ProcessState.h"

#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Orvanne {

namespace Detail {

/// A listener's function, whatever it takes.
struct Handler
{
    virtual ~Handler() = default;
    bool isGone = false;
};

/// Who listens to one event. Everything that does not depend on the event's arguments is here and compiled once.
class Listeners : public std::enable_shared_from_this<Listeners>
{
public:
    void Add(std::unique_ptr<Handler> handler) { _handlers.push_back(std::move(handler)); }
    void Remove(const void* handler);
    void RemoveAll();
    bool IsEmpty() const { return _handlers.empty(); }

    /// Goes through those who listened when it began and still do.
    class Pass
    {
    public:
        explicit Pass(Listeners& listeners);
        Pass(const Pass&) = delete;
        Pass& operator=(const Pass&) = delete;
        ~Pass();
        Handler* Next()
        {
            while (_next < _count) {
                Handler* handler = _listeners->_handlers[_next++].get();
                if (!handler->isGone) {
                    return handler;
                }
            }
            return nullptr;
        }

    private:
        std::shared_ptr<Listeners> _listeners; // a listener may destroy the event
        size_t _next = 0;
        size_t _count;
    };

private:
    friend class EventBase;
    void Tidy();

    std::shared_ptr<Listeners> _self; // until the event has gone
    std::vector<std::unique_ptr<Handler>> _handlers;
    int _passes = 0;
    bool _isAnyGone = false;
};

void ReportHandlerError(std::exception_ptr error) noexcept;

} // namespace Detail

/// Owns one listener's place at an event: when it goes, the listener is no longer called.
class [[nodiscard]] Subscription
{
public:
    Subscription() = default;
    Subscription(std::weak_ptr<Detail::Listeners> listeners, const void* listener)
        : _listeners(std::move(listeners)), _listener(listener)
    {
    }
    Subscription(Subscription&& other) noexcept
        : _listeners(std::move(other._listeners)), _listener(std::exchange(other._listener, nullptr))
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

namespace Detail {

/// An event without its arguments.
class EventBase
{
public:
    EventBase(const EventBase&) = delete;
    EventBase& operator=(const EventBase&) = delete;

    bool HasListeners() const { return _listeners && !_listeners->IsEmpty(); }
    void Clear();

    /// Of all classes.
    static void ClearStatic();

protected:
    constexpr explicit EventBase(bool isStatic) : _isStatic(isStatic) {}
    ~EventBase() = default;
    Subscription Add(std::unique_ptr<Handler> handler);

    Listeners* _listeners = nullptr;

private:
    bool _isStatic;
};

} // namespace Detail

/// What `Event` and `StaticEvent` are to whoever raises or hears them.
///
/// It calls its listeners one after the other, in the order they were added. They may come and go meanwhile: one that
/// is added hears from the next call on, one that has gone is not called any more. A listener that throws is
/// reported and the others are still called.
template <class... Args>
class AnyEvent : public Detail::EventBase
{
public:
    using Handler = std::function<void(Args...)>;

    Subscription Add(Handler handler) { return EventBase::Add(std::make_unique<Listener>(std::move(handler))); }

    void Invoke(Args... args) const
    {
        if (!HasListeners()) {
            return;
        }
        Detail::Listeners::Pass pass(*_listeners);
        while (Detail::Handler* listener = pass.Next()) {
            try {
                static_cast<Listener*>(listener)->handler(args...);
            } catch (...) {
                Detail::ReportHandlerError(std::current_exception());
            }
        }
    }

protected:
    using EventBase::EventBase;
    ~AnyEvent() = default;

private:
    struct Listener final : Detail::Handler
    {
        explicit Listener(AnyEvent::Handler handler) : handler(std::move(handler)) {}
        AnyEvent::Handler handler;
    };
};

/// An object's event. `Event<HitBallEventArgs&>` hands all listeners the same arguments, so that earlier ones can fill
/// in for later ones.
template <class... Args>
class Event final : public AnyEvent<Args...>
{
public:
    Event() : AnyEvent<Args...>(false) {}
    ~Event() { this->Clear(); }
};

/// An event that belongs to a class instead of an object. It lives as long as the process, and costs the sources that
/// see it nothing.
template <class... Args>
class StaticEvent final : public AnyEvent<Args...>
{
public:
    constexpr StaticEvent() : AnyEvent<Args...>(true) {}
};

} // namespace Orvanne
