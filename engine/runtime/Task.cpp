/*
 * Ends tasks, resumes the coroutines that wait for them, and runs the timers behind timeouts. A
 * task may end on any thread: `Publish` runs its continuations there, and the one set by
 * `ResumeOnMainThread` passes the coroutine to the main thread's dispatcher. A `SuspendedFrame`
 * owns each waiting coroutine and either resumes or destroys it, once. The list of these frames
 * holds weak pointers and has no lock, so it belongs to the main thread; through it, coroutines
 * are ended on a reset or when their owner has gone.
 */
#include "engine/runtime/Task.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Routine.h"

#include <condition_variable>
#include <thread>

namespace Orvanne::Detail {

TaskStateBase::~TaskStateBase()
{
    if (_error && !_isErrorSeen) {
        EngineLog::Exception("task that nobody waited for", _error);
    }
}

std::exception_ptr TaskStateBase::Error() const
{
    if (Status() != TaskStatus::Failed) {
        return nullptr;
    }
    // Asking counts as seeing: the destructor then no longer logs the error.
    _isErrorSeen = true;
    return _error;
}

void TaskStateBase::Check() const
{
    switch (Status()) {
    case TaskStatus::Done:
        return;
    case TaskStatus::Failed:
        std::rethrow_exception(Error());
    case TaskStatus::Canceled:
        throw TaskCanceled();
    case TaskStatus::Running:
        throw std::logic_error("The task has not ended yet");
    }
}

void TaskStateBase::Then(std::function<void()> continuation)
{
    {
        // `Publish` changes the status under the same lock, so a continuation is either in the
        // list it takes or sees the task ended here. None is lost or run twice.
        std::lock_guard lock(_lock);
        if (Status() == TaskStatus::Running) {
            _continuations.push_back(std::move(continuation));
            return;
        }
    }
    continuation();
}

bool TaskStateBase::TryEnd(TaskStatus status, std::exception_ptr error)
{
    if (!Claim()) {
        return false;
    }
    // Written between claim and publication: only the one claimant gets here, and readers look at
    // the error only after the status says `Failed`.
    _error = std::move(error);
    Publish(status);
    return true;
}

void TaskStateBase::Publish(TaskStatus status)
{
    std::vector<std::function<void()>> continuations;
    {
        std::lock_guard lock(_lock);
        _status.store(status, std::memory_order_release);
        continuations.swap(_continuations);
    }
    // Outside the lock, since a continuation may call `Then` on this same task.
    for (auto& continuation : continuations) {
        Guarded("task continuation", continuation);
    }
}

void EndWaitingTasks();

namespace {

/// Holds a waiting coroutine: if nobody is left to resume it, it cleans up.
struct SuspendedFrame
{
    SuspendedFrame(std::coroutine_handle<> frame, const CoroutineOwner& owner) : frame(frame), owner(owner) {}
    SuspendedFrame(const SuspendedFrame&) = delete;
    SuspendedFrame& operator=(const SuspendedFrame&) = delete;
    ~SuspendedFrame() { End(); }

    void Resume()
    {
        if (owner.IsOwnerGone()) {
            End();
        } else if (frame) {
            // Emptied before resuming: the coroutine may run to its end and free its own frame,
            // which `End` must not destroy a second time.
            std::exchange(frame, nullptr).resume();
        }
    }
    void End()
    {
        if (frame) {
            std::exchange(frame, nullptr).destroy();
        }
        owner = {}; // what it has kept alive goes now: the awaited one may never end
    }

    std::coroutine_handle<> frame;
    CoroutineOwner owner;
};

/// Every task that waits. A reset ends them: what they wait for may still come, into another world.
class Suspended final : ProcessStateBase
{
public:
    std::vector<std::weak_ptr<SuspendedFrame>> frames;

private:
    void Reset() override { EndWaitingTasks(); }
};

std::vector<std::weak_ptr<SuspendedFrame>>& SuspendedFrames()
{
    static Suspended suspended;
    return suspended.frames;
}

} // namespace

void EndWaitingTasks()
{
    // The list is swapped out first, so that whatever ending a coroutine adds goes into a new list
    // and does not disturb this loop.
    for (const auto& waiting : std::exchange(SuspendedFrames(), {})) {
        if (auto frame = waiting.lock()) {
            frame->End();
        }
    }
}

namespace {

/// All timers wait in one thread.
class Timers
{
public:
    using Clock = std::chrono::steady_clock;
    struct Timer
    {
        Clock::time_point end;
        std::function<void()> expired;
    };

    std::shared_ptr<Timer> Start(int milliseconds, std::function<void()> expired)
    {
        auto timer =
            std::make_shared<Timer>(Timer{Clock::now() + std::chrono::milliseconds(milliseconds), std::move(expired)});
        std::lock_guard lock(_lock);
        // Kept as a weak pointer: the caller's handle keeps the timer alive, and dropping it calls
        // the timer off.
        _timers.push_back(timer);
        if (!_thread.joinable()) {
            _thread = std::jthread([this](std::stop_token stop) { Run(stop); });
        }
        _changed.notify_one();
        return timer;
    }

private:
    void Run(std::stop_token stop)
    {
        std::unique_lock lock(_lock);
        while (!stop.stop_requested()) {
            Clock::time_point next = Clock::time_point::max();
            std::vector<std::shared_ptr<Timer>> due;
            // Sorts the timers in one pass: later ones stay and set `next`, due ones move to
            // `due`, and those called off are dropped.
            std::erase_if(_timers, [&](const std::weak_ptr<Timer>& waiting) {
                auto timer = waiting.lock();
                if (timer && timer->end > Clock::now()) {
                    next = std::min(next, timer->end);
                    return false;
                }
                if (timer) {
                    due.push_back(std::move(timer));
                }
                return true;
            });
            if (!due.empty()) {
                // Unlocked, because a callback may start another timer, which takes the same lock.
                lock.unlock();
                for (auto& timer : due) {
                    Guarded("timer", timer->expired);
                }
                // Before locking again: this may free the last copy of a callback, and what it
                // holds may run code of its own as it goes.
                due.clear();
                lock.lock();
                continue;
            }
            if (next == Clock::time_point::max()) {
                _changed.wait(lock, stop, [&] { return !_timers.empty(); });
            } else {
                size_t known = _timers.size();
                // A new timer may end sooner. While waiting for one due in 100 ms, adding one of
                // 40 ms changes the size from 1 to 2, and the loop works out `next` afresh.
                _changed.wait_until(lock, stop, next, [&] { return _timers.size() != known; });
            }
        }
    }

    std::mutex _lock;
    std::condition_variable_any _changed;
    std::vector<std::weak_ptr<Timer>> _timers;
    // Last, so that it is destroyed first: it asks the thread to stop and joins it while the lock
    // and the list still exist.
    std::jthread _thread;
};

} // namespace

void ResumeOnMainThread(std::coroutine_handle<> frame, const CoroutineOwner& owner, TaskStateBase& awaited)
{
    auto suspended = std::make_shared<SuspendedFrame>(frame, owner);
    // A coroutine that suspends on another thread stays off the unlocked list, so neither a reset
    // nor `EndOwnerlessTasks` reaches it; its owner is checked in `Resume`.
    if (MainThreadDispatcher::IsMainThread()) {
        SuspendedFrames().push_back(suspended);
    }
    // Handed on, not shared: it must never come to its end on another thread.
    awaited.Then([suspended = std::move(suspended), &awaited]() mutable {
        awaited.Error(); // seen, even if the one who waited has gone
        MainThreadDispatcher::BeginInvoke([suspended = std::move(suspended)] { suspended->Resume(); });
    });
}

void ResumeTaskAfter(Wait& wait, std::coroutine_handle<> task, const CoroutineOwner& owner)
{
    struct Over final : Wait
    {
        Over(Wait& wait, std::shared_ptr<SuspendedFrame> task) : Wait(wait.AskedIn()), wait(wait), task(std::move(task))
        {
        }
        // A task that has ended took the wait with it.
        bool IsOver() override { return !task->frame || task->owner.IsOwnerGone() || wait.IsOver(); }
        Wait& wait;
        std::shared_ptr<SuspendedFrame> task;
    };
    auto suspended = std::make_shared<SuspendedFrame>(task, owner);
    SuspendedFrames().push_back(suspended);
    // Captures nothing: the routine outlives this lambda object and may use only its parameters,
    // which live in its own frame.
    auto resume = [](Wait& wait, std::shared_ptr<SuspendedFrame> task) -> Routine {
        Over over(wait, task);
        co_await over;
        // Also right when the wait ended for another reason: `Resume` destroys the coroutine if
        // its owner has gone, and does nothing if it has already ended.
        task->Resume();
    };
    RoutineRunner::StartRoutine(resume(wait, std::move(suspended)));
}

void EndOwnerlessTasks()
{
    auto& frames = SuspendedFrames();
    for (size_t i = 0; i < frames.size(); ++i) { // by index: ending one may add others
        if (auto frame = frames[i].lock(); frame && frame->owner.IsOwnerGone()) {
            frame->End();
        }
    }
    // Entries expire once their coroutine has been resumed or dropped; without this the list would
    // keep growing.
    std::erase_if(frames, [](const auto& frame) { return frame.expired(); });
}

// The caller must hold the result for as long as the timer should count. `TimeoutAfter` keeps it
// in the task's continuation and resets it there.
std::shared_ptr<void> StartTimer(int milliseconds, std::function<void()> expired)
{
    static Timers timers;
    return timers.Start(milliseconds, std::move(expired));
}

} // namespace Orvanne::Detail

namespace Orvanne {

Task<> WaitAsync(Routine routine)
{
    TaskSource<> source;
    // The routine's frame holds the last copy of the source once this function returns. If the
    // routine is destroyed before its end, that copy goes and the task is canceled.
    auto run = [](Routine routine, TaskSource<> source) -> Routine {
        try {
            co_await std::move(routine);
            source.TrySetResult();
        } catch (...) {
            source.TrySetCaught();
        }
    };
    RoutineRunner::StartRoutine(run(std::move(routine), source));
    return source.Task();
}

} // namespace Orvanne
