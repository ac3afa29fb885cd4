#pragma once

#include "engine/data/Json.h"
#include "engine/runtime/Task.h"

#include <map>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class BoostInfo;
class EquipmentItem;
class LocationInfo;
class PlayerStatistics;
class UserParametrInfo;
enum class GameRecordMode;

namespace Commands {

// What developers may do to their own player. The profile comes anew after each; the server refuses everybody else.

Task<> DebugSetCoins(int count);
Task<> DebugSetPremiumCoins(int count);
Task<> DebugSetEnergy(int balls);
Task<> DebugSetSeasonPoints(int count);
Task<> DebugSetEloRating(int rating);
Task<> DebugSetPlayerLevel(int level);
Task<> DebugSetLeagueLevel(int level);
/// 0 to 1.
Task<> DebugSetPlayerWinRate(float rate);

Task<> DebugAddEquipmentCards(const EquipmentItem& item, int count);
Task<> DebugAddSkillCards(const UserParametrInfo& skill, int count);
/// `boost`: none for each of them.
Task<> DebugAddBoostCards(const BoostInfo* boost, int count);
/// All that can be upgraded.
Task<> DebugSetSkillsLevel(int level);
Task<> DebugResetUpgrades();
Task<> DebugResetInventory();

Task<> DebugExpireDailyOffers();
Task<> DebugResetDailyOffers();
Task<> DebugResetDailyRewards();
Task<> DebugExpireSeason();
/// Of all that goes by the calendar.
Task<> DebugSetTimeShift(int64_t milliseconds);
Task<> DebugCreateSeasonPromotion();
Task<> DebugResetSeasonPromotion();
Task<> DebugResetRating();
Task<> DebugResetRatingRewards();
Task<> DebugResetChallenges();
/// Between the two tables of leagues and prices.
Task<> DebugSwitchBalance();

/// Matches played and won: of trainings, the league and tournaments.
Task<> DebugSetMatchesStatistics(const PlayerStatistics& statistics);
/// All numbers that the server counts, by their names there.
Task<std::map<std::string, double>> DebugGetStatistics();
Task<> DebugSetStatistic(std::string name, double value);

// The next matches, without playing them: for the server they are like others.

Task<> DebugPlayLeagueMatch(bool isWon);
/// All that are left: the first ones are won. `playFinals`: the last day too.
Task<> DebugCompleteLeague(int matchesToWin, bool playFinals);
Task<> DebugPlayTournamentMatch(bool isWon);
Task<> DebugPlayTournamentUntilFinal();
/// He may enter all of them again.
Task<> DebugResetTournaments();
/// What the server last had to tell of them, once more.
Task<> DebugSendTournamentNotifications();
/// Agents of players who are away play them.
Task<> DebugGenerateFixtures();

// The table of the hour, as JSON. The server believes little of what it is sent.

Task<> DebugSendHourlyTable(std::string table);
Task<Json> DebugGetHourlyTable();

/// All profiles of the server in today's form. Gives how many have changed.
Task<int> DevConvertUserData();
Task<> DevEnableAgentLogs(bool isOn);
Task<> DevForceSaveAgentKnowledge(bool isOn);

// Until the next load.
void DebugSetGameRecordMode(GameRecordMode mode);
void DebugSetLocation(std::shared_ptr<const LocationInfo> location);

} // namespace Commands
} // namespace Orvanne::Kestrune
