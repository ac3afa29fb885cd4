#pragma once

#include "engine/runtime/Task.h"
#include "game/terms/ErrorCode.h"

#include <memory>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

/// An operation that ends later, with an error code and a message instead of an exception: a request, a file on its
/// way, a sign-in. `co_await task` never throws, its code tells how it went; `co_await task->WaitAsync()` throws.
///
/// A kind of task derives from this, works in coroutines and ends by one of the `Set` calls, on any thread; the first
/// one counts. The work keeps the task alive: whoever started it may let go of it.
template <class T = void>
class AbstractNetworkTask;

template <>
class AbstractNetworkTask<void> : public std::enable_shared_from_this<AbstractNetworkTask<void>>
{
public:
    virtual ~AbstractNetworkTask() = default;

    bool IsCompleted() const { return _end.IsCompleted(); }
    bool IsCanceled() const { return ErrorCode() == Kestrune::ErrorCode::Canceled; }
    bool IsFaulted() const { return ErrorCode() != Kestrune::ErrorCode::NoError && !IsCanceled(); }
    /// `NoError` until it has ended.
    Kestrune::ErrorCode ErrorCode() const { return IsCompleted() ? _end.Result().code : Kestrune::ErrorCode::NoError; }
    std::string ErrorMessage() const { return IsCompleted() ? _end.Result().message : std::string(); }

    /// False when it cannot be canceled.
    virtual bool Cancel() { return false; }
    virtual bool CanRestart() const { return false; }
    virtual void Restart() { throw std::logic_error("This task cannot be restarted"); }

    /// Fails with a `BackendException`, or is canceled.
    Task<> WaitAsync();

protected:
    void SetCompleted() { SetStatus(Kestrune::ErrorCode::NoError, {}); }
    void SetCanceled() { SetStatus(Kestrune::ErrorCode::Canceled, {}); }
    void SetFaulted(std::exception_ptr error);
    void SetStatus(Kestrune::ErrorCode code, std::string message)
    {
        _source.TrySetResult(End{code, std::move(message)});
    }
    void SetStatus(ResponseStatus status, std::string message)
    {
        SetStatus(ResponseStatusToErrorCode(status), std::move(message));
    }
    /// Ends as that one has.
    template <class Result>
    void SetStatusFromTask(const Task<Result>& task)
    {
        task.IsCanceled() ? SetCanceled() : task.IsFaulted() ? SetFaulted(task.Error()) : SetCompleted();
    }
    /// To run once more.
    void ResetStatus();

private:
    template <std::derived_from<AbstractNetworkTask<void>> Kind>
    friend auto operator co_await(const std::shared_ptr<Kind>& task);

    struct End
    {
        Kestrune::ErrorCode code;
        std::string message;
    };
    TaskSource<End> _source;
    Task<End> _end = _source.Task();
};

/// One with a result.
template <class T>
class AbstractNetworkTask : public AbstractNetworkTask<void>
{
public:
    /// There when it has ended without an error.
    const T& Result() const { return _result.value(); }
    Task<T> WaitAsync()
    {
        co_await AbstractNetworkTask<void>::WaitAsync();
        co_return Result();
    }

protected:
    void SetCompleted(T result)
    {
        _result = std::move(result);
        AbstractNetworkTask<void>::SetCompleted();
    }

private:
    std::optional<T> _result;
};

/// For those who only watch.
using INetworkTask = AbstractNetworkTask<>;

template <std::derived_from<AbstractNetworkTask<void>> Kind>
auto operator co_await(const std::shared_ptr<Kind>& task)
{
    return task->_end.operator co_await();
}

/// One that has failed from the start: what it stands for is missing here.
template <class T = void>
std::shared_ptr<AbstractNetworkTask<T>> FailedTask(ErrorCode code, std::string message)
{
    struct Failed final : AbstractNetworkTask<T>
    {
        using AbstractNetworkTask<T>::SetStatus;
    };
    auto task = std::make_shared<Failed>();
    task->SetStatus(code, std::move(message));
    return task;
}

template <class T = void>
std::shared_ptr<AbstractNetworkTask<T>> NotImplementedTask()
{
    return FailedTask<T>(ErrorCode::NotImplemented, "Feature is not implemented");
}

} // namespace Orvanne::Kestrune
