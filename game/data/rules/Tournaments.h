#pragma once

#include "game/data/LeagueResult.h"
#include "game/data/Price.h"
#include "game/data/RewardData.h"

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;
class TournamentScheduleRecord;

struct TournamentOutcome
{
    TournamentResult Result;
    int RatingReward = 0;
    RewardData Reward;
};

// Entering a tournament, and leaving it with its prize.
namespace PlayerDataUtility {

/// Of starting now: another try after a defeat has its own price.
Price GetJoinPrice(const PlayerData& player, const TournamentScheduleRecord& scheduled);
/// Throws `NotEnoughCurrencyException`.
void JoinTournament(PlayerData& player, const TournamentScheduleRecord& scheduled, const GameData& data, int64_t now);
/// After the final, after the first defeat, or when the time is up.
TournamentOutcome FinishTournament(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
