/*
 * Runs a task behind a `ServerWait` and turns an exception into an error message and the result
 * false.
 */
#include "game/ui/framework/Operation.h"

#include "game/ui/framework/ServerWait.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

Task<bool> Operation(std::string reason, Task<> running)
{
    ServerWait wait(std::move(reason));
    std::exception_ptr failure;
    try {
        co_await running;
    } catch (...) {
        failure = std::current_exception();
    }
    // Ended before the message opens, so this wait doesn't block it.
    wait.Dispose();
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    }
    co_return !failure;
}

} // namespace Orvanne::Kestrune
