#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

namespace PlayerDataUtility {

/// Nothing keeps the player waiting for longer than it does when it begins: else a clock that was ahead once would take
/// balls, gifts and offers away for as long as that. `now`: the server's. Gives whether something was to be mended.
bool ShortenTimers(PlayerData& player, const GameData& data, int64_t now);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
