#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

struct AchievementState;
struct LevelUpStatistics;
struct RewardData;
class Achievement;
class GameData;
class PlayerData;
class TrainingChallengeInfo;

// How far a player is.
namespace PlayerDataUtility {

/// At the highest level it adds up in the wallet.
void AddExp(PlayerData& player, int exp, const GameData& data);

/// Notes the levels that nobody has noted yet as reached just now.
void VerifyLevelUpStatistics(PlayerData& player, const GameData& data, int64_t now);
void SetLevelUpStatistics(PlayerData& player, int level, int matches, int64_t time);
/// None when the level was not noted.
const LevelUpStatistics* FindLevelUpStatistics(const PlayerData& player, int level);
// -1 when the level was not noted.
int GetMatchesSinceLevelUp(const PlayerData& player, int level);
int64_t GetTimeSinceLevelUp(const PlayerData& player, int level, int64_t now);

/// Made on first use.
AchievementState& GetAchievementState(PlayerData& player, const Achievement& achievement);
bool HasAchievementState(const PlayerData& player, const Achievement& achievement);
int GetAchievementProgress(const PlayerData& player, const Achievement& achievement);
bool IsAchievementRewardClaimed(const PlayerData& player, const Achievement& achievement);
/// Its reward waits for the player.
bool IsAchievementReady(const PlayerData& player, const Achievement& achievement);
void ClaimAchievementReward(PlayerData& player, const Achievement& achievement);

bool IsChallengeCompleted(const PlayerData& player, const TrainingChallengeInfo& challenge);
void MarkChallengeCompleted(PlayerData& player, const TrainingChallengeInfo& challenge, int64_t now);
/// With its reward, the first time.
/// For the first time; the season pass doubles it.
RewardData GetChallengeReward(const PlayerData& player, const TrainingChallengeInfo& challenge);
void CompleteChallenge(PlayerData& player, const TrainingChallengeInfo& challenge, int64_t now);

/// Now or in the last season.
bool HasAnyRankingData(const PlayerData& player);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
