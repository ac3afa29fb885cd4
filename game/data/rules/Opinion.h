#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

class LeagueFixtures;
class PlayerData;

namespace PlayerDataUtility {

/// Well into a competition he has won twice in a row, and has not been asked for a while: a good moment to hear how he
/// likes the game. `match`: what he has just played.
bool IsOpinionWanted(const PlayerData& player, const LeagueFixtures& match, int64_t now);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
