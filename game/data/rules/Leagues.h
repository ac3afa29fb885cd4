#pragma once

#include "game/data/profile/LeagueResult.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/RewardData.h"

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

struct LeagueOutcome
{
    LeagueResult Result;
    /// Up or down, as the rating says.
    int NewLevel = 1;
    /// Already in the wallet.
    RewardData Reward;
};

// A league, from its first day to its prize.
namespace PlayerDataUtility {

/// Nine matches against players of about the same rating, who are still to be found.
void StartLeague(PlayerData& player, const GameData& data, int64_t now);
/// After its last match. The next one can start.
LeagueOutcome FinishLeague(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random);

/// "3rd place"
std::string GetLocalizedPlace(int place);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
