#pragma once

#include "engine/runtime/Task.h"

namespace Orvanne::Kestrune {

/// Waits until a task has ended in any way, where `co_await task` would throw its error. The task then tells how it
/// went.
template <class T>
class WaitForTask : public Wait
{
public:
    explicit WaitForTask(Task<T> task) : _task(std::move(task)) {}
    bool IsOver() override { return _task.IsCompleted(); }

private:
    Task<T> _task;
};

/// For so many seconds of game time at most.
template <class T>
class WaitForTaskTimed final : public WaitForTask<T>
{
public:
    WaitForTaskTimed(Task<T> task, float timeout) : WaitForTask<T>(std::move(task)), _timeout(timeout) {}
    bool IsOver() override
    {
        bool isOver = WaitForTask<T>::IsOver() || _timeout <= 0.0f;
        _timeout -= Time::DeltaTime();
        return isOver;
    }

private:
    float _timeout;
};

} // namespace Orvanne::Kestrune
