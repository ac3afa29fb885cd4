#include "engine/runtime/MainThreadDispatcher.h"

#include "engine/runtime/EngineLog.h"

#include <atomic>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <vector>

namespace Orvanne {

namespace {

// Not a ProcessState: workers may use it while a test resets the rest.
std::atomic<std::thread::id> mainThread;
std::mutex lock;
std::vector<std::function<void()>> actions;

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
    std::lock_guard guard(lock);
    actions.push_back(std::move(action));
}

Task<void> MainThreadDispatcher::RunAsync(std::function<void()> action, CancellationToken token)
{
    struct Run
    {
        explicit Run(CancellationToken token) : canceled(std::move(token), [this] { source.TrySetCanceled(); }) {}
        TaskSource<void> source;
        std::stop_callback<std::function<void()>> canceled;
    };
    auto run = std::make_shared<Run>(std::move(token));
    BeginInvoke([run, action = std::move(action)] {
        try {
            action();
            run->source.TrySetResult();
        } catch (...) {
            run->source.TrySetError(std::current_exception());
        }
    });
    return run->source.Task();
}

void MainThreadDispatcher::Drain()
{
    // Taken out first: an action may wait for a worker that hands over something itself.
    std::vector<std::function<void()>> due;
    {
        std::lock_guard guard(lock);
        due.swap(actions);
    }
    for (auto& action : due) {
        Guarded("action of another thread", action);
    }
}

} // namespace Orvanne
