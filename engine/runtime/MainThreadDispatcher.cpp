#include "engine/runtime/MainThreadDispatcher.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"

#include <atomic>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <vector>

namespace Orvanne {

namespace {

std::atomic<std::thread::id> mainThread;

/// What other threads have handed over; they may go on with that during a reset.
class Queue final : ProcessStateBase
{
public:
    using Actions = std::vector<std::function<void()>>;

    void Add(std::function<void()> action)
    {
        std::lock_guard guard(_lock);
        _actions.push_back(std::move(action));
    }
    Actions TakeAll()
    {
        std::lock_guard guard(_lock);
        return std::exchange(_actions, {});
    }

private:
    void Reset() override { TakeAll(); }

    std::mutex _lock;
    Actions _actions;
};

Queue queue;

} // namespace

void MainThreadDispatcher::Initialize()
{
    mainThread = std::this_thread::get_id();
}

bool MainThreadDispatcher::IsInitialized()
{
    return mainThread.load() != std::thread::id();
}

bool MainThreadDispatcher::IsMainThread()
{
    return mainThread.load() == std::this_thread::get_id();
}

void MainThreadDispatcher::BeginInvoke(std::function<void()> action)
{
    if (!action) {
        throw std::invalid_argument("action");
    }
    if (!IsInitialized()) {
        throw std::logic_error("Dispatcher not instantiated");
    }
    if (IsMainThread()) {
        action();
        return;
    }
    queue.Add(std::move(action));
}

void MainThreadDispatcher::Drain()
{
    // Taken out first: an action may wait for a worker that hands over something itself.
    for (auto& action : queue.TakeAll()) {
        Guarded("action of another thread", action);
    }
}

} // namespace Orvanne
