/*
 * Works out which season runs at a given time, moves a player from one to the next and hands out
 * the rewards of the season and rating roads. The calendar follows from a fixed first date and the
 * cycle of season kinds in the tables. FinishSeason settles the old season before StartSeason
 * replaces the player's season state. On the roads, a Collect function checks, draws and then
 * calls its Take counterpart, which books the reward and can also be called alone with one already
 * drawn.
 */
#include "game/data/rules/Seasons.h"

#include "engine/data/DateTime.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Rewards.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/SeasonInfo.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// Steps count from 1, the list from 0. A step beyond the end lengthens the list: step 3 in an
// empty one gives three entries, the first two blank.
void Keep(PlayerSeason::Rewards& rewards, int step, const RewardData& reward)
{
    auto index = static_cast<size_t>(step) - 1;
    if (rewards.size() <= index) {
        rewards.resize(index + 1);
    }
    rewards[index] = reward;
}

/// Its number, its kind, and from when to when it goes.
void SetSeason(PlayerSeason& season, const GameData& data, int64_t now)
{
    int64_t first = DateTime(2026, 1, 1).Milliseconds();
    if (now < first) { // the clock is behind: there it begins earlier
        // Going back by whole cycles keeps the order of kinds. With a cycle of 100 and a clock 250
        // behind, the start moves back 300, so it lies before now and the loop below runs at least
        // once.
        int64_t all = std::accumulate(data.Seasons.begin(), data.Seasons.end(), int64_t{0},
                                      [](int64_t sum, const auto& info) { return sum + info->Duration(); });
        first -= ((first - now) / all + 1) * all;
    }
    season.Id = 0;
    season.StartTime = 0;
    // A season owns its start but not its end: when now equals an end, the loop goes on to the
    // next one. Id ends as a number counted from 1, while the kind is looked up with the value
    // before the increment.
    for (season.EndTime = first; season.EndTime <= now; ++season.Id) {
        const SeasonInfo& info = *data.Seasons[static_cast<size_t>(season.Id) % data.Seasons.size()];
        season.StartTime = season.EndTime;
        season.EndTime += info.Duration();
        season.SeasonType = info.Id;
    }
}

int64_t CalendarTime(const PlayerData& player, int64_t now)
{
    return now + player.Client.TimeShift;
}

} // namespace

int CountBonusBankLevels(const PlayerData& player)
{
    const PlayerSeason& season = player.Season;
    bool isBankOpen = HasSeasonPass(player) && season.IsMaxLevelReached();
    return isBankOpen ? std::max(season.AvailableLevelWithBonusBank - season.MaxLevel(), 0) : 0;
}

void StartSeason(PlayerData& player, const GameData& data, int64_t now)
{
    PlayerSeason season;
    SetSeason(season, data, now);
    season.MaxRating = player.EloRating;
    season.LeagueLevel = player.LeagueLevel;
    season.RatingLevel = data.Rating.RatingToLevel(player.EloRating);
    // Taken out before the old season is overwritten. Entries above the current rating level are
    // cut, so those steps can be earned again: 8 entries at level 5 become 5, while 3 remain 3.
    season.RatingRewards = std::move(player.Season.RatingRewards);
    season.RatingRewards.resize(std::min(season.RatingRewards.size(), static_cast<size_t>(season.RatingLevel)));
    player.Season = std::move(season);
    PlayerCurrency& wallet = player.Currency;
    // Has to be zero before BuildRoads gets it, or the new road would start with the old season's
    // points.
    wallet.SeasonPoints = 0;
    // A pass holds the number of its season, so one from an earlier season lapses here.
    wallet.SeasonPass = wallet.SeasonPass < player.Season.Id ? 0 : wallet.SeasonPass;
    player.Season.BuildRoads(data, wallet.SeasonPoints);
}

void ReturnToSeason(PlayerData& player, const GameData& data, int64_t now)
{
    PlayerCurrency& wallet = player.Currency;
    SetSeason(player.Season, data, now);
    // Going back from season 9 to 7 turns a pass for 9 into one for 7. Left at 9, it would survive
    // StartSeason in seasons 8 and 9.
    wallet.SeasonPass = std::min(wallet.SeasonPass, player.Season.Id);
    player.Season.BuildRoads(data, wallet.SeasonPoints);
}

SeasonOutcome FinishSeason(PlayerData& player, const GameData& data, int64_t now)
{
    if (now < player.Season.EndTime) {
        throw std::invalid_argument("The season still goes on");
    }
    // The outcome and the bonus bank read the available level, so it must match the points first.
    UpdateAvailableSeasonLevel(player);
    SeasonOutcome outcome;
    outcome.SeasonRating = player.EloRating;
    outcome.NewRating = std::min(player.EloRating, data.ResetRating);
    outcome.SeasonLevel = player.Season.AvailableLevel;
    outcome.BonusBankLevel = CountBonusBankLevels(player);
    if (outcome.BonusBankLevel > 0) {
        outcome.BonusBankReward.Coins =
            outcome.BonusBankLevel * player.Season.ActiveSeason->ActualBonusBankLevelReward();
        AcceptReward(player, outcome.BonusBankReward);
    }
    SeasonStatistics& last = player.Statistics.SeasonStatistics;
    last.Elo = outcome.SeasonRating;
    last.LeagueLevel = player.LeagueLevel;
    // An empty optional compares below any value, so the first finished season sets the record.
    last.BestSeasonElo = std::max(last.BestSeasonElo, std::optional(player.Season.MaxRating));
    last.BestSeasonLeague = std::max(last.BestSeasonLeague, std::optional(player.LeagueLevel));
    last.GlobalRankPosition = player.Statistics.GlobalLeaderboardPosition;
    last.CountryRankPosition = player.Statistics.CountryLeaderboardPosition;
    last.BestGlobalPosition = last.GetBestGlobalPosition(last.GlobalRankPosition);
    last.BestCountryPosition = last.GetBestCountryPosition(last.CountryRankPosition);
    // Must come before StartSeason, which takes the new season's highest rating and rating level
    // from it.
    player.EloRating = outcome.NewRating;
    StartSeason(player, data, now);
    return outcome;
}

bool CanCollectSeasonReward(const PlayerData& player, const SeasonLevel& level, bool useSeasonPass, int64_t now)
{
    auto isClaimed = [useSeasonPass](const SeasonLevel& step) {
        return useSeasonPass ? step.IsSeasonPassRewardClaimed() : step.IsStandardRewardClaimed();
    };
    const PlayerSeason& season = player.Season;
    // A pass opens both tracks at once; without it only the standard one opens, and not before its
    // time.
    bool isOpen = HasSeasonPass(player) || (!useSeasonPass && now >= level.UnlockTime);
    // Step 5 looks at index 3, which is step 4 of the same track. Step 1 has no predecessor and
    // skips that.
    return isOpen && level.IsUnlocked(season, player.Currency.SeasonPoints) && !isClaimed(level) &&
           (level.Level <= 1 || isClaimed(season.Levels.at(static_cast<size_t>(level.Level) - 2)));
}

RewardData CollectSeasonReward(PlayerData& player, SeasonLevel& level, bool useSeasonPass, const GameData& data,
                               int64_t now, UniformRandom& random)
{
    // Refuses before points are spent or a reward is drawn, so a failed call leaves the profile as
    // it was.
    if (!CanCollectSeasonReward(player, level, useSeasonPass, now)) {
        throw std::invalid_argument("The step of the season road is not open");
    }
    const RewardSet& set = useSeasonPass ? level.SeasonPassRewardSet : level.StandardRewardSet;
    RewardData reward = DrawReward(player, GetSeasonReward(player, set), data, random);
    TakeSeasonReward(player, level, useSeasonPass, reward);
    return reward;
}

void TakeSeasonReward(PlayerData& player, SeasonLevel& level, bool useSeasonPass, const RewardData& reward)
{
    PlayerSeason& season = player.Season;
    // Points are paid once for both tracks. Going from level 2 to step 4 at a price of 10 costs
    // 20; the other track's step 4 is then free, because the level is already there.
    if (season.Level < level.Level) {
        player.Currency.SeasonPoints -= (level.Level - season.Level) * season.ActiveSeason->SeasonPointsLevelPrice;
        season.Level = level.Level;
    }
    (useSeasonPass ? level.SeasonPassReward : level.StandardReward) = reward;
    Keep(useSeasonPass ? season.SeasonPassRewards : season.StandardRewards, level.Level, reward);
    AcceptReward(player, reward);
}

RewardData CollectRatingReward(PlayerData& player, RatingLevel& level, const GameData& data, UniformRandom& random)
{
    if (!level.IsUnlocked || level.IsRewardClaimed()) {
        throw std::invalid_argument("The step of the rating road is not open");
    }
    RewardData reward = DrawReward(player, level.RatingReward, data, random);
    TakeRatingReward(player, level, reward);
    return reward;
}

void TakeRatingReward(PlayerData& player, RatingLevel& level, const RewardData& reward)
{
    level.ActualReward = reward;
    Keep(player.Season.RatingRewards, level.Level, reward);
    AcceptReward(player, reward);
}

void UpdateAvailableSeasonLevel(PlayerData& player)
{
    player.Season.UpdateAvailableLevel(player.Currency.SeasonPoints);
}

int64_t GetEndSeasonTime(const PlayerData& player, int64_t now)
{
    // EndTime is on the shifted clock, so plain server time gets the shift first. The result turns
    // negative once the season is over.
    return player.Season.EndTime - CalendarTime(player, now);
}

bool HasSeasonPromotion(const PlayerData& player, int64_t now)
{
    return player.Offers.SeasonPromotionOffer && player.Offers.SeasonPromotionOffer->ExpirationTime > now;
}

int64_t PromotionSeasonPromotionExpiration(const PlayerData& player, int64_t now)
{
    return CalendarTime(player, now) + 2 * TimeUtility::DayLength;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
