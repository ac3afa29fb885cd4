#pragma once

#include "game/data/profile/LeagueResult.h"
#include "game/data/tables/Price.h"
#include "game/data/tables/RewardData.h"

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class LeagueFixtures;
class PlayerData;
class TournamentScheduleRecord;

struct TournamentOutcome
{
    TournamentResult Result;
    /// Counted already, as the reward is in the wallet.
    int RatingReward = 0;
    RewardData Reward;
};

// Tournaments, from the list to the prize. `now` is the server's time with the player's time shift.
namespace PlayerDataUtility {

// Those that a player can enter.

bool IsJoinTournamentUnlocked(const PlayerData& player, const GameData& data, int64_t now);
/// In the order in which they are listed: those to win first, and of these what starts sooner. Who has bought them all
/// sees them all, at any time.
std::vector<std::shared_ptr<const TournamentScheduleRecord>> GetVisibleTournaments(const PlayerData& player,
                                                                                   const GameData& data, int64_t now);
// A scheduled one opens for everybody at once; who has played it may have to wait until he can play it again.
bool IsTournamentStarted(const PlayerData& player, const TournamentScheduleRecord& scheduled, int64_t now);
int64_t GetTimeToTournamentStart(const PlayerData& player, const TournamentScheduleRecord& scheduled, int64_t now);
/// -1 for ever.
int64_t GetTimeToTournamentEnd(const TournamentScheduleRecord& scheduled, int64_t now);
/// Won in this season. Never for an unlimited one.
bool IsTournamentCompleted(const PlayerData& player, const TournamentScheduleRecord& scheduled);
/// It is open to the player now, if he can pay.
bool CanJoinTournament(const PlayerData& player, const TournamentScheduleRecord& scheduled, const GameData& data,
                       int64_t now);
/// Of starting now: another try after a defeat has its own price.
Price GetJoinPrice(const PlayerData& player, const TournamentScheduleRecord& scheduled);
/// Throws `NotEnoughCurrencyException`.
void JoinTournament(PlayerData& player, const TournamentScheduleRecord& scheduled, const GameData& data, int64_t now);

// The one that he is in.

bool IsJoinedTournament(const PlayerData& player);
/// None when he is in none.
std::shared_ptr<const TournamentScheduleRecord> GetActiveTournament(const PlayerData& player, const GameData& data);
/// None when all are played.
std::shared_ptr<LeagueFixtures> GetNextTournamentFixture(const PlayerData& player);
/// He did not play all rounds in time.
bool IsTournamentExpired(const PlayerData& player, int64_t now);
/// What is left of it; -1 for ever.
int64_t GetTournamentDuration(const PlayerData& player, int64_t now);
/// After the final, after the first defeat, or when the time is up.
TournamentOutcome FinishTournament(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
