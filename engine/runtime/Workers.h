#pragma once

#include "engine/runtime/TaskCall.h"

namespace Orvanne {

/// A few threads for work that would hold a frame up: reading, packing, parsing. It must not touch the world; who
/// awaits the task goes on with the result on the main thread.
class Workers
{
public:
    template <class Function>
    static auto Run(Function function)
    {
        auto call = std::make_shared<TaskCall<Function>>(std::move(function));
        auto task = call->Task();
        Add([call = std::move(call)] { call->Run(); });
        return task;
    }

private:
    static void Add(std::function<void()> job);
};

} // namespace Orvanne
