#pragma once

#include "engine/runtime/CoroutineOwner.h"
#include "engine/runtime/Pooled.h"
#include "engine/runtime/Wait.h"

#include <coroutine>
#include <exception>
#include <memory>
#include <utility>

namespace Orvanne {

class Component;

/// A function that can wait and go on later:
///
///     Routine Blink()
///     {
///         co_await Seconds(0.5f);
///         co_await FadeOut();       // another routine
///     }
///
/// Nothing runs until it is started: on a component, on `RoutineRunner`, or by whoever calls `Advance`. A routine that
/// is stopped runs the destructors of everything it holds.
class [[nodiscard]] Routine
{
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    explicit Routine(Handle handle) : _handle(handle) {}
    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine()
    {
        if (_handle) {
            _handle.destroy();
        }
    }

    explicit operator bool() const { return static_cast<bool>(_handle); }
    bool IsDone() const { return !_handle || _handle.done(); }
    /// What it waits for now; none before its first step.
    Wait* CurrentWait() const;
    /// Runs it to its next wait. An error that it does not catch comes out here.
    void Advance();
    /// An object whose function this is, or one that it awaits, is destroyed.
    bool IsOwnerGone() const;

    /// Awaiting a routine runs it as a part of the one that waits.
    auto operator co_await() &&;

private:
    Handle _handle;
};

struct Routine::promise_type : CoroutineOwner
{
    using CoroutineOwner::CoroutineOwner;

    struct Final
    {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle ended) const noexcept
        {
            promise_type& me = ended.promise();
            if (!me.parent) {
                return std::noop_coroutine();
            }
            me.root->innermost = me.parent;
            return me.parent;
        }
        void await_resume() const noexcept {}
    };

    Routine get_return_object()
    {
        innermost = Handle::from_promise(*this);
        return Routine(innermost);
    }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    Final final_suspend() const noexcept { return {}; }
    void return_void() const noexcept {}
    void unhandled_exception() noexcept { error = std::current_exception(); }

    void WaitFor(Wait& wait) noexcept { root->wait = &wait; }

    // Routines start on the fixed step: their frames are used again.
    static void* operator new(size_t size) { return RecordPool()->allocate(size); }
    static void operator delete(void* frame, size_t size) { RecordPool()->deallocate(frame, size); }

    promise_type* root = this;
    Handle parent;
    std::exception_ptr error;
    // Only the outermost routine's are used.
    Handle innermost;
    Wait* wait = nullptr;
};

inline Wait* Routine::CurrentWait() const
{
    return _handle ? _handle.promise().wait : nullptr;
}

inline void Routine::Advance()
{
    promise_type& promise = _handle.promise();
    promise.wait = nullptr;
    promise.innermost.resume();
    if (promise.error) {
        std::rethrow_exception(std::exchange(promise.error, nullptr));
    }
}

inline bool Routine::IsOwnerGone() const
{
    for (Handle at = _handle ? _handle.promise().innermost : nullptr; at; at = at.promise().parent) {
        if (at.promise().IsOwnerGone()) {
            return true;
        }
    }
    return false;
}

inline auto Routine::operator co_await() &&
{
    struct Inner
    {
        Routine routine;

        bool await_ready() const noexcept { return routine.IsDone(); }
        Handle await_suspend(Handle parent) const noexcept
        {
            promise_type& inner = routine._handle.promise();
            inner.parent = parent;
            inner.root = parent.promise().root;
            inner.root->innermost = routine._handle;
            return routine._handle;
        }
        void await_resume() const
        {
            if (routine && routine._handle.promise().error) {
                std::rethrow_exception(routine._handle.promise().error);
            }
        }
    };
    return Inner{std::move(*this)};
}

class RunningRoutine;

/// A routine that was started. Letting go of the handle does not stop it.
class RoutineHandle
{
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<RunningRoutine> running) : _running(std::move(running)) {}

    bool IsRunning() const;
    /// Ends it where it waits. Harmless when it has ended, or never was.
    void Stop();

    /// Waits until it has ended, one way or the other.
    auto operator co_await() const
    {
        struct Ended final : Wait
        {
            explicit Ended(RoutineHandle handle) : handle(std::move(handle)) {}
            bool await_ready() const noexcept { return !handle.IsRunning(); }
            bool IsOver() override { return !handle.IsRunning(); }
            RoutineHandle handle;
        };
        return Ended(*this);
    }

private:
    std::weak_ptr<RunningRoutine> _running;
};

/// Runs routines in the order they were started. Here for code that is no component and must outlive scenes;
/// components use their own `StartRoutine`.
class RoutineRunner
{
public:
    /// Runs it to its first wait before returning.
    static RoutineHandle StartRoutine(Routine routine);
    static void StopRoutine(RoutineHandle handle) { handle.Stop(); }

private:
    friend class Component;
    friend class Loop;
    static RoutineHandle Start(Routine routine, const Component* owner);
    static void StopAllOf(const Component& owner);
    static void Advance(Wait::Stage stage);
};

} // namespace Orvanne
