#pragma once

#include "game/data/tables/RewardData.h"

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class LeagueFixtures;
class MatchKind;
class StoredMatchStatistics;
class PlayerData;

struct MatchOutcome
{
    bool IsWon = false;
    int RatingChange = 0;
    /// Already in the wallet.
    RewardData Reward;
};

// What follows from a match.
namespace PlayerDataUtility {

/// Counts a finished match of the bottom player, and gives him what he has won with it. Leagues and tournaments go on
/// with their next match.
MatchOutcome FinishMatch(PlayerData& player, const MatchKind& match, const StoredMatchStatistics& statistics,
                         int opponentRating, const GameData& data, UniformRandom& random);

/// Of a league or tournament.
void KeepResult(LeagueFixtures& fixture, const StoredMatchStatistics& match);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
