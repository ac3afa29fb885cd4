#pragma once

#include "game/data/LeagueResult.h"
#include "game/data/RewardData.h"

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class MatchInfo;
class MatchStatisticsData;
class PlayerData;
struct RewardSet;

struct MatchOutcome
{
    bool IsWon = false;
    int RatingChange = 0;
    /// Already in the wallet.
    RewardData Reward;
};

struct LeagueOutcome
{
    LeagueResult Result;
    /// Up or down, as the rating says.
    int NewLevel = 1;
    RewardData Reward;
};

// What follows from a match and from a league. The player is the bottom side.
namespace PlayerDataUtility {

/// Counts a finished match, and gives the player what he has won with it. Leagues and tournaments go on with
/// their next match.
MatchOutcome FinishMatch(PlayerData& player, const MatchInfo& match, const MatchStatisticsData& statistics,
                         int opponentRating, const GameData& data, UniformRandom& random);

/// Nine matches against players of about the same rating, who are still to be found.
void StartLeague(PlayerData& player, const GameData& data, int64_t now);
/// After its last match. The next one can start.
LeagueOutcome FinishLeague(PlayerData& player, const GameData& data, UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
