#include "game/ui/framework/Operation.h"

#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

Task<bool> Operation(std::string reason, Task<> running)
{
    FullScreenBlocker blocker(std::move(reason));
    std::exception_ptr failure;
    try {
        co_await running;
    } catch (...) {
        failure = std::current_exception();
    }
    blocker.Dispose();
    if (failure) {
        UIManager::ShowErrorMessage(failure);
    }
    co_return !failure;
}

} // namespace Orvanne::Kestrune
