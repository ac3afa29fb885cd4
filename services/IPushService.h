#pragma once

#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// Messages that reach the player while the game is closed. This one stands for a device that takes none.
class IPushService : public CurrentService<IPushService>
{
public:
    virtual ~IPushService() = default;

    /// By which the server finds this device; empty when it has none.
    virtual Task<std::string> Token() { return CompletedTask<std::string>(std::string()); }
};

} // namespace Orvanne::Kestrune
