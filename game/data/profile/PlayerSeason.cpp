/*
 * Builds the season road and the rating road from the game tables and the player's stored
 * progress, and works out how far he has come. BuildRoads finds the active season first, since the
 * steps, the price of a level and the cap all come from it, and ends in UpdateAvailableLevel,
 * which also works alone when just the points have changed. Describe covers stored progress but
 * not the roads, so BuildRoads has to run after reading.
 */
#include "game/data/profile/PlayerSeason.h"

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/SeasonInfo.h"

namespace Orvanne::Kestrune {

namespace {

/// Steps that the season points pay for.
int CountPaidSteps(const SeasonInfo* season, int seasonPoints)
{
    // Rounds down: 250 points at a price of 100 pay for 2 steps. Without a season or a positive
    // price nothing is paid for, which also avoids a division by zero.
    return season && season->SeasonPointsLevelPrice > 0 ? seasonPoints / season->SeasonPointsLevelPrice : 0;
}

std::optional<RewardData> ClaimedAt(const PlayerSeason::Rewards& rewards, size_t step)
{
    // The stored list may be shorter than the road; steps past its end count as unclaimed.
    return step < rewards.size() ? rewards[step] : std::nullopt;
}

std::vector<RatingLevel> BuildRatingRoad(const PlayerSeason& season, const GameData& data)
{
    std::vector<RatingLevel> road;
    for (size_t i = 0; i < data.Rating.Levels.size(); ++i) {
        const RatingInfo::RatingLevelInfo& info = data.Rating.Levels[i];
        int step = static_cast<int>(i);
        // Steps count from 0 here, so a RatingLevel of 3 sets the flag for the first three
        // entries.
        road.push_back({step + 1, info.Rating, step < season.RatingLevel, false, info.RatingReward,
                        ClaimedAt(season.RatingRewards, i)});
    }
    // Relies on ratings in ascending order. With levels at 500, 1000 and 1500 and an unlock at
    // 1000, the extra entry goes between the last two; if no level lies above, none is added.
    auto above = std::find_if(road.begin(), road.end(),
                              [&](const RatingLevel& level) { return level.Rating > data.GlobalRankingUnlockElo; });
    if (above != road.end()) {
        road.insert(above, {1, data.GlobalRankingUnlockElo, true, true, {}, RewardData()});
    }
    return road;
}

} // namespace

bool SeasonLevel::IsUnlocked(const PlayerSeason& season, int seasonPoints) const
{
    // Summed in 64 bits, so a large level plus the paid steps can't overflow.
    return int64_t{season.Level} + CountPaidSteps(season.ActiveSeason.get(), seasonPoints) >= Level;
}

void PlayerSeason::BuildRoads(const GameData& data, int seasonPoints)
{
    // The third step opens with the season.
    constexpr int64_t stepTime = 16 * TimeUtility::HourLength;
    // A broken time must not overflow.
    int64_t start = std::clamp<int64_t>(StartTime, 0, std::numeric_limits<int64_t>::max() / 2);
    ActiveSeason = data.FindSeason(SeasonType);
    if (ActiveSeason) {
        Levels.clear();
        for (const SeasonInfo::SeasonLevelInfo& info : ActiveSeason->Levels()) {
            size_t i = Levels.size();
            // Steps open 16 hours apart: the first 32 hours before the start, the third at the
            // start, the fourth 16 hours after it.
            Levels.push_back({static_cast<int32_t>(i) + 1, start + (static_cast<int64_t>(i) - 2) * stepTime,
                              info.StandardReward, info.SeasonPassReward, ClaimedAt(StandardRewards, i),
                              ClaimedAt(SeasonPassRewards, i)});
        }
        RatingLevels = BuildRatingRoad(*this, data);
    }
    UpdateAvailableLevel(seasonPoints);
}

void PlayerSeason::UpdateAvailableLevel(int seasonPoints)
{
    if (!ActiveSeason) {
        AvailableLevel = 0;
        return;
    }
    // The upper bound keeps Level + paid within int, and max keeps a negative Level from
    // overflowing the bound itself.
    int paid = Clamp(CountPaidSteps(ActiveSeason.get(), seasonPoints), 0,
                     std::numeric_limits<int>::max() - std::max(Level, 0));
    AvailableLevelWithBonusBank = Level + paid;
    // Only this value is capped by the road. Level 48 with 5 paid steps in a season of 50 gives 50
    // here and 53 with the bonus bank.
    AvailableLevel = std::min(AvailableLevelWithBonusBank, static_cast<int>(ActiveSeason->Levels().size()));
}

void PlayerSeason::Describe(Fields& fields)
{
    using Season = PlayerSeason;
    fields("id", &Season::Id);
    fields("seasonMaxRating", &Season::MaxRating);
    fields("type", &Season::SeasonType);
    fields("startTime", &Season::StartTime);
    fields("endTime", &Season::EndTime);
    fields("leagueLevel", &Season::LeagueLevel);
    fields("level", &Season::Level);
    fields("ratingLevel", &Season::RatingLevel);
    fields("standardRewards", &Season::StandardRewards);
    fields("seasonPassRewards", &Season::SeasonPassRewards);
    fields("ratingRewards", &Season::RatingRewards);
}

} // namespace Orvanne::Kestrune
