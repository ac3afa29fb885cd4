#pragma once

#include "engine/runtime/Task.h"

#include <memory>

namespace Orvanne::Kestrune {

class BoostInfo;
class EquipmentItem;
class LocationInfo;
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
/// The matches that are left, without playing them: the first ones are won. `playFinals`: the last day too.
Task<> DebugCompleteLeague(int matchesToWin, bool playFinals);

Task<> DevEnableAgentLogs(bool isOn);
Task<> DevForceSaveAgentKnowledge(bool isOn);

// Until the next load.
void DebugSetGameRecordMode(GameRecordMode mode);
void DebugSetLocation(std::shared_ptr<const LocationInfo> location);

} // namespace Commands
} // namespace Orvanne::Kestrune
