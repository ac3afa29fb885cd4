#pragma once

#include "engine/runtime/TaskCall.h"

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

    /// The task ends with the function, and has its result. The token ends only the task: the function still runs.
    template <class Function>
    static auto RunAsync(Function function, CancellationToken token = {})
    {
        auto call = std::make_shared<TaskCall<Function>>(std::move(function), std::move(token));
        BeginInvoke([call] { call->Run(); });
        return call->Task();
    }

private:
    friend class Loop;
    static void Drain();
};

} // namespace Orvanne
