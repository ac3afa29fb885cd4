#pragma once

#include "engine/runtime/Task.h"

#include <functional>

namespace Orvanne {

/// A function that some other thread will call, and the task that ends with it.
template <class Function>
class TaskCall
{
public:
    using Result = std::invoke_result_t<Function&>;

    explicit TaskCall(Function function, CancellationToken token = {})
        : _function(std::move(function)), _canceled(std::move(token), [this] { _source.TrySetCanceled(); })
    {
    }

    Orvanne::Task<Result> Task() const { return _source.Task(); }
    void Run()
    {
        try {
            if constexpr (std::is_void_v<Result>) {
                _function();
                _source.TrySetResult();
            } else {
                _source.TrySetResult(_function());
            }
        } catch (...) {
            _source.TrySetCaught();
        }
    }

private:
    Function _function;
    TaskSource<Result> _source;
    std::stop_callback<std::function<void()>> _canceled;
};

} // namespace Orvanne
