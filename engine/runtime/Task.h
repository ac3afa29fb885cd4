#pragma once

#include "engine/runtime/CoroutineOwner.h"
#include "engine/runtime/Wait.h"

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <stop_token>
#include <type_traits>
#include <utility>
#include <vector>

namespace Orvanne {

using CancellationSource = std::stop_source;
using CancellationToken = std::stop_token;

struct TaskCanceled final : std::runtime_error
{
    TaskCanceled() : std::runtime_error("The task was canceled") {}
};

struct TaskTimedOut final : std::runtime_error
{
    TaskTimedOut() : std::runtime_error("The operation has timed out") {}
};

enum class TaskStatus : unsigned char
{
    Running,
    Done,
    Failed,
    Canceled
};

namespace Detail {

/// What a task and everybody who waits for it share. It ends once; safe from any thread.
class TaskStateBase
{
public:
    ~TaskStateBase();

    TaskStatus Status() const { return _status.load(std::memory_order_acquire); }
    std::exception_ptr Error() const;
    /// Throws unless the task is done.
    void Check() const;
    /// Called by the thread that ends the task, or at once when it has ended.
    void Then(std::function<void()> continuation);
    bool TryEnd(TaskStatus status, std::exception_ptr error = nullptr);

protected:
    /// True for the one caller who may end the task and must then call `Publish`.
    bool Claim() { return !_isClaimed.exchange(true); }
    void Publish(TaskStatus status);

private:
    std::atomic<TaskStatus> _status = TaskStatus::Running;
    std::atomic<bool> _isClaimed = false;
    mutable std::atomic<bool> _isErrorSeen = false;
    std::exception_ptr _error;
    std::mutex _lock;
    std::vector<std::function<void()>> _continuations;
};

template <class T>
class TaskState final : public TaskStateBase
{
public:
    template <class... Value>
    bool TrySetResult(Value&&... value)
    {
        if (!Claim()) {
            return false;
        }
        if constexpr (!std::is_void_v<T>) {
            _result.emplace(std::forward<Value>(value)...);
        }
        Publish(TaskStatus::Done);
        return true;
    }
    const auto& Result() const { return *_result; }

private:
    std::optional<std::conditional_t<std::is_void_v<T>, char, T>> _result;
};

void ResumeOnMainThread(std::coroutine_handle<> frame, const CoroutineOwner& owner, TaskStateBase& awaited);
/// Before the memory of what was destroyed in this frame is freed.
void EndOwnerlessTasks();

} // namespace Detail

template <class T>
class TaskSource;

/// An operation that ends later: done with a result, failed with an error, or canceled. As a coroutine it starts at
/// once and goes on, after every `co_await` of another task, on the main thread:
///
///     Task<Config> Download() { co_return Parse(co_await Fetch(url)); }
///
/// Any number may await one task, routines too.
template <class T = void>
class Task
{
public:
    struct promise_type;

    bool IsCompleted() const { return Status() != TaskStatus::Running; }
    bool IsFaulted() const { return Status() == TaskStatus::Failed; }
    bool IsCanceled() const { return Status() == TaskStatus::Canceled; }
    TaskStatus Status() const { return _state->Status(); }
    /// What it failed with; none otherwise.
    std::exception_ptr Error() const { return _state->Error(); }

    /// Throws the task's error when it has failed, `TaskCanceled` when it was canceled.
    decltype(auto) Result() const
    {
        _state->Check();
        if constexpr (!std::is_void_v<T>) {
            return _state->Result();
        }
    }

    /// Called on whatever thread ends the task, or at once when it has ended.
    void Then(std::function<void()> continuation) const { _state->Then(std::move(continuation)); }

    struct Awaiter;
    Awaiter operator co_await() const { return Awaiter(*this); }

    friend bool operator==(const Task&, const Task&) = default;

private:
    friend class TaskSource<T>;
    explicit Task(std::shared_ptr<Detail::TaskState<T>> state) : _state(std::move(state)) {}

    std::shared_ptr<Detail::TaskState<T>> _state;
};

template <class T>
struct Task<T>::Awaiter final : Wait
{
    explicit Awaiter(Task task) : task(std::move(task)) {}
    bool IsOver() override { return task.IsCompleted(); }
    bool await_ready() const noexcept { return task.IsCompleted(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> frame)
    {
        if constexpr (requires { frame.promise().WaitFor(*this); }) {
            frame.promise().WaitFor(*this);
        } else {
            Detail::ResumeOnMainThread(frame, frame.promise(), *task._state);
        }
    }
    T await_resume() const { return task.Result(); }

    Task task;
};

/// Ends a task by hand. The first of the `TrySet` calls decides; the others answer false. When all copies of the source
/// are gone and none has ended the task, it is canceled: nobody waits for ever.
template <class T = void>
class TaskSource
{
public:
    Orvanne::Task<T> Task() const { return Orvanne::Task<T>(_end->state); }

    template <class... Value>
    bool TrySetResult(Value&&... value) const
    {
        return _end->state->TrySetResult(std::forward<Value>(value)...);
    }
    bool TrySetError(std::exception_ptr error) const
    {
        return _end->state->TryEnd(TaskStatus::Failed, std::move(error));
    }
    /// In a `catch`: ends it by what was thrown.
    bool TrySetCaught() const
    {
        try {
            throw;
        } catch (const TaskCanceled&) {
            return TrySetCanceled();
        } catch (...) {
            return TrySetError(std::current_exception());
        }
    }
    bool TrySetCanceled() const { return _end->state->TryEnd(TaskStatus::Canceled); }

private:
    struct End
    {
        ~End() { state->TryEnd(TaskStatus::Canceled); }
        std::shared_ptr<Detail::TaskState<T>> state = std::make_shared<Detail::TaskState<T>>();
    };
    std::shared_ptr<End> _end = std::make_shared<End>();
};

template <class T, class... Value>
Task<T> CompletedTask(Value&&... value)
{
    TaskSource<T> source;
    source.TrySetResult(std::forward<Value>(value)...);
    return source.Task();
}

namespace Detail {

template <class T>
struct TaskPromise : CoroutineOwner
{
    using CoroutineOwner::CoroutineOwner;

    TaskSource<T> source;

    Task<T> get_return_object() { return source.Task(); }
    std::suspend_never initial_suspend() const noexcept { return {}; }
    std::suspend_never final_suspend() const noexcept { return {}; }
    void unhandled_exception() { source.TrySetCaught(); }
};

} // namespace Detail

template <class T>
struct Task<T>::promise_type : Detail::TaskPromise<T>
{
    using Detail::TaskPromise<T>::TaskPromise;

    template <class Value>
    void return_value(Value&& value)
    {
        this->source.TrySetResult(std::forward<Value>(value));
    }
};

template <>
struct Task<void>::promise_type : Detail::TaskPromise<void>
{
    using Detail::TaskPromise<void>::TaskPromise;

    void return_void() { source.TrySetResult(); }
};

class Routine;

/// A task that ends with the routine, which starts now.
Task<> WaitAsync(Routine routine);

/// A task that ends like the given one, or fails with `TaskTimedOut` after that many milliseconds; -1 sets no limit.
template <class T>
Task<T> TimeoutAfter(Task<T> task, int milliseconds);

namespace Detail {
/// Calls back from a thread of its own after the time; ending the handle earlier calls it off.
std::shared_ptr<void> StartTimer(int milliseconds, std::function<void()> expired);
} // namespace Detail

template <class T>
Task<T> TimeoutAfter(Task<T> task, int milliseconds)
{
    if (milliseconds == -1 || task.IsCompleted()) {
        return task;
    }
    TaskSource<T> proxy;
    if (milliseconds == 0) {
        proxy.TrySetError(std::make_exception_ptr(TaskTimedOut()));
        return proxy.Task();
    }
    auto timer =
        Detail::StartTimer(milliseconds, [proxy] { proxy.TrySetError(std::make_exception_ptr(TaskTimedOut())); });
    task.Then([proxy, task, timer]() mutable {
        timer.reset();
        if (task.IsCanceled()) {
            proxy.TrySetCanceled();
        } else if (auto error = task.Error()) {
            proxy.TrySetError(error);
        } else if constexpr (std::is_void_v<T>) {
            proxy.TrySetResult();
        } else {
            proxy.TrySetResult(task.Result());
        }
    });
    return proxy.Task();
}

} // namespace Orvanne
