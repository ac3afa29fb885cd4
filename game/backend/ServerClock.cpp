/*
 * Keeps the server's time as an offset to the monotonic clock.
 */
#include "game/backend/ServerClock.h"

#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Time.h"

#include <optional>

namespace Orvanne::Kestrune {

namespace {

/// From the machine's unstoppable clock to the server's.
std::optional<int64_t>& Offset()
{
    static ProcessState<std::optional<int64_t>> offset;
    return *offset;
}

} // namespace

int64_t ServerClock::Now()
{
    return Offset() ? Time::MonotonicMilliseconds() + *Offset() : Time::UtcMilliseconds();
}

void ServerClock::Set(int64_t serverTime)
{
    // Server time 5000 at monotonic 2000 gives 3000, so at 2600 Now returns 5600.
    Offset() = serverTime - Time::MonotonicMilliseconds();
}

} // namespace Orvanne::Kestrune
