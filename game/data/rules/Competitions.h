#pragma once

#include "game/data/LeagueResult.h"

#include <memory>
#include <vector>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class GameData;
class LeagueFixtures;
class PlayerData;
class TournamentScheduleRecord;
struct MatchHighlightInfo;

// Tournaments, leagues and the matches of both. Times are Unix milliseconds, and `now` is the server's with the player's
// time shift.
namespace PlayerDataUtility {

// Tournaments.

bool IsJoinTournamentUnlocked(const PlayerData& player, const GameData& data, int64_t now);
/// In the order in which they are listed: those to win first, and of these what starts sooner. Who has bought them all
/// sees them all, at any time.
std::vector<std::shared_ptr<const TournamentScheduleRecord>> GetVisibleTournaments(const PlayerData& player,
                                                                                   const GameData& data, int64_t now);
bool IsJoinedTournament(const PlayerData& player);
/// None when he is in none.
std::shared_ptr<const TournamentScheduleRecord> GetActiveTournament(const PlayerData& player, const GameData& data);
/// None when all are played.
std::shared_ptr<LeagueFixtures> GetNextTournamentFixture(const PlayerData& player);
/// He did not play all rounds in time.
bool IsTournamentExpired(const PlayerData& player, int64_t now);
/// What is left of it; -1 for ever.
int64_t GetTournamentDuration(const PlayerData& player, int64_t now);

// A scheduled one opens for everybody at once; who has played it may have to wait until he can play it again.
bool IsTournamentStarted(const PlayerData& player, const TournamentScheduleRecord& scheduled, int64_t now);
int64_t GetTimeToTournamentStart(const PlayerData& player, const TournamentScheduleRecord& scheduled, int64_t now);
/// -1 for ever.
int64_t GetTimeToTournamentEnd(const TournamentScheduleRecord& scheduled, int64_t now);
/// Won in this season. Never for an unlimited one.
bool IsTournamentCompleted(const PlayerData& player, const TournamentScheduleRecord& scheduled);

// What is over: the last ten are kept, and cups for good.

void RegisterLastTournament(PlayerData& player, const TournamentResult& result, const GameData& data);
/// Once, however often the server tells it.
void RegisterLastLeague(PlayerData& player, const LeagueResult& league, const GameData& data);
/// The league level to show on the cup of a place. 0 before the first finished league.
int GetLeagueCupLevel(const PlayerData& player, int place);
/// Again when the recording of a known match is stored.
void RegisterLastMatch(PlayerData& player, std::shared_ptr<LeagueFixtures> fixture);
/// Of the recent matches, those that can be watched.
int CountAvailableHighlights(const PlayerData& player);
std::shared_ptr<LeagueFixtures> ConvertHighlightInfoToFixture(const MatchHighlightInfo& highlight, const PlayerData& player);

std::string GetLocalizedLeagueLevelName(int level);
/// "3rd place"
std::string GetLocalizedPlace(int place);

// How full the stands are at the next match, 0.45 to 1: the later the round, the fuller.

/// In the club.
float GetCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random);
float GetLeagueCrowdDensity(const PlayerData& player, UniformRandom& random);
float GetTournamentCrowdDensity(const PlayerData& player, const GameData& data, UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
