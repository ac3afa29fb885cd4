#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

/// The server's time as it goes on since the last answer. Whoever sets the device's clock changes nothing here.
class ServerClock
{
public:
    /// Unix milliseconds. Before the first answer, the device's time.
    static int64_t Now();
    static void Set(int64_t serverTime);
};

} // namespace Orvanne::Kestrune
