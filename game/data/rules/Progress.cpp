/*
 * Keeps levels, achievements and training challenges in the profile. AddExp only raises the level;
 * the match count and time of each level are noted apart in Hints.LevelUps, so
 * VerifyLevelUpStatistics has to run after it for the questions about time since a level to find
 * an answer. An achievement keeps its progress and a claimed flag, a challenge just the time of
 * its completion, and both guard against paying a reward twice.
 */
#include "game/data/rules/Progress.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Rewards.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TrainingChallengeInfo.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

void AddExp(PlayerData& player, int exp, const GameData& data)
{
    const PlayerLevelProgression& levels = data.PlayerLevelProgression;
    int& points = player.Currency.ExpPoints;
    points += exp;
    // ExpPoints holds what is left above the current level, so each step takes off the price of
    // the level being left. If the first two levels cost 100 and 150, 251 points at level 1 end at
    // level 3 with 1 left. MaxLevel is tested first, so no price is asked for at the top.
    while (player.Level < levels.MaxLevel() && points >= levels.GetLevelUpExp(player.Level)) {
        points -= levels.GetLevelUpExp(player.Level++);
    }
}

void VerifyLevelUpStatistics(PlayerData& player, const GameData& data, int64_t now)
{
    // The smaller of the two limits keeps a profile with an absurd level from filling the list
    // beyond the table.
    for (int level = 1; level <= std::min(player.Level, data.PlayerLevelProgression.MaxLevel()); ++level) {
        if (!FindLevelUpStatistics(player, level)) {
            // Level 1 is where everybody starts, so it is noted with 0 matches at time 0. If
            // several later levels are missing, they all get the same match count and time.
            bool isFirst = level == 1;
            SetLevelUpStatistics(player, level, isFirst ? 0 : player.Statistics.MatchesPlayed(), isFirst ? 0 : now);
        }
    }
}

void SetLevelUpStatistics(PlayerData& player, int level, int matches, int64_t time)
{
    auto& levelUps = player.Hints.LevelUps;
    // Removing the old entry first keeps one per level. The list is in the order of noting, not of
    // levels.
    std::erase_if(levelUps, [level](const LevelUpStatistics& known) { return known.Level == level; });
    levelUps.push_back({level, matches, time});
    player.Hints.IsDirty = true;
}

const LevelUpStatistics* FindLevelUpStatistics(const PlayerData& player, int level)
{
    const auto& levelUps = player.Hints.LevelUps;
    auto found = std::find_if(levelUps.begin(), levelUps.end(),
                              [level](const LevelUpStatistics& known) { return known.Level == level; });
    // Points into LevelUps, which SetLevelUpStatistics changes, so it must not be kept across that
    // call.
    return found == levelUps.end() ? nullptr : &*found;
}

int GetMatchesSinceLevelUp(const PlayerData& player, int level)
{
    int played = player.Statistics.MatchesPlayed();
    // Nothing was played before level 1, so all matches count and no entry is needed.
    if (level < 2) {
        return played;
    }
    const LevelUpStatistics* levelUp = FindLevelUpStatistics(player, level);
    return levelUp ? played - levelUp->Matches : -1;
}

int64_t GetTimeSinceLevelUp(const PlayerData& player, int level, int64_t now)
{
    // Level 1 is looked up here, unlike in GetMatchesSinceLevelUp: noted at time 0, it gives `now`
    // itself.
    if (level < 1) {
        return 0;
    }
    const LevelUpStatistics* levelUp = FindLevelUpStatistics(player, level);
    return levelUp ? now - levelUp->Time : -1;
}

AchievementState& GetAchievementState(PlayerData& player, const Achievement& achievement)
{
    return player.Achievements.GetAchievementState(achievement.Id);
}

bool HasAchievementState(const PlayerData& player, const Achievement& achievement)
{
    return player.Achievements.Find(achievement.Id) != nullptr;
}

int GetAchievementProgress(const PlayerData& player, const Achievement& achievement)
{
    // Find rather than GetAchievementState, so that asking does not create a state.
    const AchievementState* state = player.Achievements.Find(achievement.Id);
    return state ? state->Progress : 0;
}

bool IsAchievementRewardClaimed(const PlayerData& player, const Achievement& achievement)
{
    const AchievementState* state = player.Achievements.Find(achievement.Id);
    return state && state->IsRewardClaimed;
}

bool IsAchievementReady(const PlayerData& player, const Achievement& achievement)
{
    return !IsAchievementRewardClaimed(player, achievement) &&
           GetAchievementProgress(player, achievement) >= achievement.TargetProgress;
}

void ClaimAchievementReward(PlayerData& player, const Achievement& achievement)
{
    if (!IsAchievementReady(player, achievement)) {
        throw std::invalid_argument("The achievement has no reward to claim");
    }
    GetAchievementState(player, achievement).IsRewardClaimed = true;
    AcceptReward(player, achievement.Reward);
}

bool IsChallengeCompleted(const PlayerData& player, const TrainingChallengeInfo& challenge)
{
    return player.Statistics.Challenges[challenge.Type].has_value();
}

void MarkChallengeCompleted(PlayerData& player, const TrainingChallengeInfo& challenge, int64_t now)
{
    player.Statistics.Challenges[challenge.Type] = now;
}

RewardData GetChallengeReward(const PlayerData& player, const TrainingChallengeInfo& challenge)
{
    RewardData reward = challenge.Reward;
    reward.Multiply(HasSeasonPass(player) ? 2 : 1);
    return reward;
}

void CompleteChallenge(PlayerData& player, const TrainingChallengeInfo& challenge, int64_t now)
{
    // Repeats are checked as well, not just the first completion.
    if (!challenge.Requirements.Check(player)) {
        throw std::invalid_argument("The challenge is not open to the player");
    }
    // Has to come before the time is stored, as that time is what marks the challenge as
    // completed. A repeat moves the time but brings no reward and does not count in
    // ChallengesPlayed.
    if (!IsChallengeCompleted(player, challenge)) {
        AcceptReward(player, GetChallengeReward(player, challenge));
        ++player.Statistics.ChallengesPlayed;
    }
    MarkChallengeCompleted(player, challenge, now);
}

bool HasAnyRankingData(const PlayerData& player)
{
    const PlayerStatistics& statistics = player.Statistics;
    return statistics.GlobalLeaderboardPosition || statistics.CountryLeaderboardPosition ||
           statistics.SeasonStatistics.HasAnyRanking();
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
