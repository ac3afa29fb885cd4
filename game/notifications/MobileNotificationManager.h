#pragma once

#include <cstdint>
#include <vector>

namespace Orvanne::Kestrune {

class PlayerData;

/// In his first week the device reminds a player of the gift that waits for him each day.
class MobileNotificationManager
{
public:
    /// Once; it begins with his first match and goes on with each gift that he takes.
    static void Initialize();

    /// When it will; Unix milliseconds. `now`: of the server.
    static std::vector<int64_t> ReminderTimes(const PlayerData& player, int64_t now);
};

} // namespace Orvanne::Kestrune
