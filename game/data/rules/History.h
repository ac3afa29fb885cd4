#pragma once

#include "game/data/profile/LeagueResult.h"

#include <memory>

namespace Orvanne::Kestrune {

class GameData;
class LeagueFixtures;
class PlayerData;
struct MatchHighlightInfo;

// What is over: the last ten of each are kept, and cups for good.
namespace PlayerDataUtility {

void RegisterLastTournament(PlayerData& player, const TournamentResult& result, const GameData& data);
/// Once, however often the server tells it.
void RegisterLastLeague(PlayerData& player, const LeagueResult& league, const GameData& data);
/// Again when the recording of a known match is stored: its league or tournament knows it then too.
void RegisterLastMatch(PlayerData& player, std::shared_ptr<LeagueFixtures> fixture);
/// How many of his last matches he can watch.
int CountAvailableHighlights(const PlayerData& player);
/// Of the running league or tournament; none when it belongs to neither.
std::shared_ptr<LeagueFixtures> FindFixture(const PlayerData& player, std::string_view id);

/// The league level to show on the cup of a place. 0 before the first finished league.
int GetLeagueCupLevel(const PlayerData& player, int place);
/// A match of the player's agent, for lists of matches.
std::shared_ptr<LeagueFixtures> ConvertHighlightInfoToFixture(const MatchHighlightInfo& highlight,
                                                              const PlayerData& player);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
