#pragma once

#include "engine/runtime/Task.h"

#include <functional>

namespace Orvanne {

/// The way back from worker threads: their results are handed over here before they touch game state.
class MainThreadDispatcher
{
public:
    /// The calling thread becomes the main thread.
    static void Initialize();
    static bool IsInitialized();
    static bool IsMainThread();

    /// At once on the main thread, from any other at the start of the next frame, in order.
    static void BeginInvoke(std::function<void()> action);

    /// The task ends with the action. The token ends only the task: the action still runs.
    static Task<void> RunAsync(std::function<void()> action, CancellationToken token = {});

private:
    friend class Loop;
    static void Drain();
};

} // namespace Orvanne
