/*
 * Claims rewards from the server and brings the profile in line with the answer. A claim mostly
 * goes the same way: ask, wait, change the profile through the controller, report the coins, then
 * invoke the events that windows listen to. The events come after the change, so that listeners
 * find the new profile. The daily reward differs: its content is worked out from the local
 * profile, with the time taken from the answer.
 */
#include "game/player/RewardCommands.h"

#include "engine/math/Random.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/ProfileRequests.h"
#include "game/core/DictionaryReader.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Seasons.h"
#include "game/data/tables/Achievement.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/IMatchSession.h"
#include "game/player/PlayerController.h"
#include "game/player/SeasonExceptions.h"

namespace Orvanne::Kestrune::Commands {

namespace {

void LogCoins(const RewardData& reward, std::string_view category, const std::string& reason)
{
    AnalyticsHelper::AcquireCredits(category, reason, reward.PremiumCoins, CurrencyType::PremiumCoins);
    AnalyticsHelper::AcquireCredits(category, reason, reward.Coins, CurrencyType::Coins);
}

// Searches by the step's Level, not by its place in the list. Gives a reference into the vector,
// so the caller can change the step in place; it is good as long as the vector isn't changed.
// Throws when no step has that level.
template <class Step>
Step& Find(std::vector<Step>& steps, int level)
{
    auto found = std::find_if(steps.begin(), steps.end(), [level](const Step& step) { return step.Level == level; });
    if (found == steps.end()) {
        throw std::invalid_argument("There is no such step");
    }
    return *found;
}

} // namespace

Task<RewardData> ClaimHourlyLeaderboardReward(int place)
{
    RequestMessage request("ClaimHourlyLeaderboardReward", {{"place", place}});
    Task<ResponseMessage<RewardResponse>> asked = Grid::PLC()->Ask<RewardResponse>(std::move(request));
    RewardData reward = (co_await asked).Data.Reward;
    Grid::PLC()->AcceptReward(reward, "HourlyLeaderboard", "Place: " + std::to_string(place));
    PlayerController::HourlyLeaderboardRewardClaimed.Invoke(reward);
    co_return reward;
}

Task<RewardData> CollectRatingReward(int level)
{
    // The server counts these levels from 0 and the profile from 1: level 3 goes out as 2, while
    // Find below still looks for 3.
    RequestMessage request("ClaimRatingReward", {{"level", level - 1}});
    Task<ResponseMessage<RewardResponse>> asked = Grid::PLC()->Ask<RewardResponse>(std::move(request));
    RewardData reward = (co_await asked).Data.Reward;
    Grid::PLC()->Apply([&](PlayerData& player) {
        PlayerDataUtility::TakeRatingReward(player, Find(player.Season.RatingLevels, level), reward);
    });
    int rating = Find(Player().Season.RatingLevels, level).Rating;
    LogCoins(reward, "Rating", "rating" + std::to_string(rating));
    ProductAnalyticsEvents::RatingPathRewarded(level, reward);
    PlayerController::RatingRewardsUpdated.Invoke();
    PlayerController::NewMarkRemoved.Invoke();
    co_return reward;
}

Task<RewardData> CollectSeasonLevelReward(int level, bool useSeasonPass)
{
    PlayerController& controller = *Grid::PLC();
    PlayerData& player = *controller.PlayerData();
    // Checked before the request, so that a step he can't afford costs no round trip.
    if (!Find(player.Season.Levels, level).IsUnlocked(player.Season, player.Currency.SeasonPoints)) {
        throw NotEnoughSeasonPointsException(level);
    }
    RequestMessage request("ClaimSeasonLevelReward",
                           {{"season", player.Season.Id}, {"seasonPass", useSeasonPass}, {"level", level}});
    // Goes to the backend directly, with a strategy of its own, so the status of the answer has to
    // be checked here.
    Task<ResponseMessage<RewardResponse>> asked =
        Grid::Backend().SendRequestAsync<RewardResponse>(std::move(request), RequestStrategy::AllowCancel);
    ResponseMessage<RewardResponse> answer = co_await asked;
    // Must come before the general check, which would turn it into a plain BackendException and
    // hide from the caller that the season is over.
    if (answer.Status == ResponseStatus::SeasonExpired) {
        throw SeasonExpiredException();
    }
    if (!answer.IsOk()) {
        throw BackendException(answer.Status, answer.ErrorMessage);
    }
    RewardData reward = answer.Data.Reward;
    // Looked at before the change below updates the level. At season level 3, claiming step 5 logs
    // the event; claiming step 2 doesn't. The profile is asked for anew, since another may have
    // come during the wait.
    if (controller.PlayerData()->Season.Level < level) { // season points buy what is missing
        AnalyticsSystem::LogAppEvent("unlock_season_level", {{"season_level", level}});
    }
    controller.Apply([&](PlayerData& player) {
        SeasonLevel& step = Find(player.Season.Levels, level);
        PlayerDataUtility::TakeSeasonReward(player, step, useSeasonPass, reward);
        PlayerDataUtility::UpdateAvailableSeasonLevel(player);
    });
    // The reason reads "seasonPass5" or "season5" for step 5, which keeps the two tracks apart.
    LogCoins(reward, "SeasonLevel", (useSeasonPass ? "seasonPass" : "season") + std::to_string(level));
    ProductAnalyticsEvents::BattlePass(level, reward, useSeasonPass);
    PlayerController::SeasonLevelRewardClaimed.Invoke(Find(controller.PlayerData()->Season.Levels, level));
    PlayerController::NewMarkRemoved.Invoke();
    co_return reward;
}

bool IsDailyRewardAvailable()
{
    return IMatchSession::Current().IsTutorialComplete() && !IMatchSession::Current().IsBotAccount() &&
           PlayerDataUtility::IsDailyRewardAvailable(Player(), PlayerController::Now());
}

Task<> CollectDailyReward()
{
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask("CollectDailyReward");
    ResponseMessage<> answer = co_await asked;
    const JsonDictionary& data = ExpectDictionary(answer.Data);
    // Taken before the change, which can set the level back to 0. Level 0 is day 1, and level 6 is
    // day 7.
    int day = Player().Offers.DailyRewardLevel + 1;
    // Judged by the server's time, not the local clock, and against the profile as it is after the
    // wait.
    if (!PlayerDataUtility::IsDailyRewardAvailable(Player(), answer.ServerTime)) {
        co_await Grid::PLC()->Restore(); // a profile that came meanwhile may have it already
        co_return;
    }
    Grid::PLC()->Apply([&](PlayerData& player) {
        UniformRandom unused(0); // its cards are fixed
        RewardData reward =
            PlayerDataUtility::CollectDailyReward(player, GameData::Instance(), answer.ServerTime, unused);
        LogCoins(reward, "daily_reward", "day_" + std::to_string(day));
        // New rewards start a new round from level 0. They are read after the present one has been
        // collected, or it would be taken from the wrong list.
        if (const Json* next = data.Find("nextRewards")) {
            player.Offers.ReadDailyRewards(*next);
            player.Offers.DailyRewardLevel = 0;
        }
        // The server's time for the next reward has the last word, whether or not a new round has
        // begun.
        player.Offers.DailyRewardTime = DictionaryReader::ReadLong(data, "nextTime");
    });
    PlayerController::DailyRewardCollected.Invoke(day);
}

Task<> ClaimAchievementReward(std::shared_ptr<const Achievement> achievement)
{
    ClaimAchievementRequest request{achievement->Id};
    // This function returns before the task is done, so the lambda holds the achievement by its
    // own shared pointer.
    return Grid::PLC()->Do(request, [achievement](PlayerData& player) {
        PlayerDataUtility::ClaimAchievementReward(player, *achievement);
        LogCoins(achievement->Reward, "Achievement", achievement->Id);
        PlayerController::NewMarkRemoved.Invoke();
    });
}

Task<> CompleteExpiredSeason()
{
    // Waits for the answer but takes nothing from it; a failure reaches the caller.
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask("CompleteSeason");
    co_await asked;
}

} // namespace Orvanne::Kestrune::Commands
