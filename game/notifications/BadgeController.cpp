/*
 * Counts what is new or ready for the player and adds the counts up into badges for buttons and
 * whole windows. `Get` is the way in by name: it looks the place up in a table and calls the
 * counting method behind it. Nearly everything is computed afresh from the player's data, the
 * game's tables and the preferences. Only the advice of the last review and the survey marker are
 * kept between calls, so `SetReviewed` and the two marker methods must run for those to change.
 */
#include "game/notifications/BadgeController.h"

#include "engine/runtime/ProcessState.h"
#include "game/competitions/HourlyLeaderboardController.h"
#include "game/competitions/RankingController.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/NewMarks.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/match/rules/IMatchSession.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/replay/Record.h"
#include "game/ui/framework/UISettings.h"
#include "services/IAdsService.h"

#include <map>

namespace Orvanne::Kestrune {

namespace {

// For counts where whatever is counted is also new: 3 gives {3, true} and 0 gives {0, false}.
// Conditions may be passed too, as true counts 1.
BadgeData New(std::ptrdiff_t count)
{
    return {static_cast<int>(count), count > 0};
}

/// In a ranking, since he looked at it last.
bool HasClimbed()
{
    // Without a ranking controller nothing counts as climbed.
    RankingController* rankings = Grid::RankingController();
    return rankings && rankings->TryGetFirstPromoted() != RankingRegionMode::None;
}

/// Good enough to be interested in rankings, and has never looked at one.
bool IsNewToRankings(const PlayerData& player)
{
    // The forced setting shows the badge whatever the rating and the hint say.
    return (player.EloRating >= 1000 && !player.Hints.IsLeaderboardHintClosed) ||
           UISettings::Forced().LeaderboardLeague;
}

// Hands out a reference, so that `SetReviewed` writes the same number that "Review" reads.
int& AdviceCount()
{
    static ProcessState<int> count;
    return *count;
}

/// 0 or 1.
int& NewSurveysCount()
{
    static ProcessState<int> count;
    return *count;
}

// Keeps the Unix time up to which no new survey is marked, unless the caller ignores the rest.
constexpr const char* NextSurveyMarkerTimeKey = "markers.newsurvey";

bool IsTimeForSurveys()
{
    // A player without the preference gets 0, so for him the time has come.
    return UserPreferences::GetLong(NextSurveyMarkerTimeKey, 0) < TimeUtility::UnixTimeStampNow();
}

// A template, so that league and tournament trophies share one count though they come from
// separate lists.
template <class List>
BadgeData CountNew(const PlayerData& player, const List& trophies)
{
    return New(std::count_if(trophies.begin(), trophies.end(),
                             [&](const auto& trophy) { return PlayerDataUtility::IsMarkedAsNew(player, trophy); }));
}

} // namespace

BadgeData BadgeController::GetEquipmentBadgeData(const PlayerData& player, EquipmentSlot slot)
{
    BadgeData badge;
    for (const auto& card : player.Inventory.EquipmentCards()) {
        // An upgrade counts only for a card he owns, while a card marked as new counts either way.
        bool canUpgrade = card->IsOwned() && card->IsUpgradeAvailable();
        if (card->Card->Slot == slot && (card->IsMarkedAsNew || canUpgrade)) {
            // Each card adds 1, even when it is both new and upgradable. One new card and two
            // upgradable ones give {3, true}; the two upgradable ones alone give {2, false}.
            badge = badge + BadgeData{1, card->IsMarkedAsNew};
        }
    }
    return badge;
}

BadgeData BadgeController::GetSkillsBadgeData(const PlayerData& player)
{
    const auto& skills = UserParametrInfo::UserVisualParams();
    // Only the count is given, so `HasNewItems` stays false: an upgrade that is ready is not news.
    return {static_cast<int>(std::count_if(skills.begin(), skills.end(), [&](const auto& skill) {
        return skill->IsUpgradable && player.Skills.GetCard(skill->Type).IsUpgradeAvailable();
    }))};
}

BadgeData BadgeController::GetBoostsBadgeData(const PlayerData& player)
{
    const auto& boosts = player.Inventory.BoostCards();
    return New(std::count_if(boosts.begin(), boosts.end(), [](const auto& boost) { return boost->IsNew; }));
}

BadgeData BadgeController::GetAchievementsBadgeData(const PlayerData& player)
{
    const auto& achievements = GameData::Instance().Achievements;
    // An achievement that is ready counts as new, unlike a skill that is ready for its upgrade.
    return New(std::count_if(achievements.begin(), achievements.end(), [&](const auto& achievement) {
        return PlayerDataUtility::IsAchievementReady(player, *achievement);
    }));
}

BadgeData BadgeController::GetLeagueTrophiesBadgeData(const PlayerData& player)
{
    return CountNew(player, player.LeagueTrophies);
}
BadgeData BadgeController::GetTournamentTrophiesBadgeData(const PlayerData& player)
{
    return CountNew(player, player.TournamentTrophies);
}

BadgeData BadgeController::GetTrophiesBadgeData(const PlayerData& player)
{
    return GetAchievementsBadgeData(player) + GetLeagueTrophiesBadgeData(player) +
           GetTournamentTrophiesBadgeData(player);
}

BadgeData BadgeController::GetPlayerWindowBadgeData(const PlayerData& player)
{
    // The sum is marked as new as soon as one of its parts is, so skills alone never mark it.
    return GetSkillsBadgeData(player) + GetEquipmentBadgeData(player, EquipmentSlot::Racket) +
           GetEquipmentBadgeData(player, EquipmentSlot::Shoes) + GetTrophiesBadgeData(player) +
           GetBoostsBadgeData(player);
}

BadgeData BadgeController::GetBankBadgeData(const PlayerData& player)
{
    const auto& products = GameData::Instance().Products;
    return New(std::count_if(products.begin(), products.end(), [&](const auto& product) {
        // Either duration makes a product a membership, and those are left out of the count.
        bool isMembership = product->PremiumStatusDuration != 0 || product->UnlimitedGameplayDuration != 0;
        if (isMembership || !Purchases::IsForSale(*product)) {
            return false;
        }
        const IAPDiscountInfo* discount = PlayerDataUtility::GetDiscount(player, *product);
        const IAPPriceInfo* price = PlayerDataUtility::GetProductPrice(player, *product);
        // A product may lack a discount or a special price, hence the null checks. With both of
        // them new it still counts once.
        return (discount && PlayerDataUtility::IsMarkedAsNew(player, *discount)) ||
               (price && PlayerDataUtility::IsMarkedAsNew(player, *price));
    }));
}

/// He has risen, and they bring more; or somebody has new questions.
BadgeData BadgeController::GetAdvertsBadgeData(const PlayerData& player)
{
    // The default is his present level, so without a stored one nothing counts as risen. With 3
    // stored and level 5 the adverts count, provided that a video is available.
    bool bringsMore = IAdsService::Current().IsRewardedVideoAvailable() &&
                      UserPreferences::GetInt(SeenAdvertRank, player.LeagueLevel) < player.LeagueLevel;
    // The bool adds 0 or 1 to the survey marker, so the badge shows 2 at most.
    return New(bringsMore + NewSurveysCount());
}

void BadgeController::AddNewSurveyMarker(bool ignoreCooldown)
{
    if (ignoreCooldown || IsTimeForSurveys()) {
        NewSurveysCount() = 1;
    }
    // Raised on adding too, and even when the rest kept the marker away, so a listener must not
    // conclude that a count fell.
    PlayerController::NewMarkRemoved.Invoke();
}

void BadgeController::RemoveNewSurveyMarker(bool startCooldown)
{
    NewSurveysCount() = 0;
    // A new rest starts only when the last one is over. Otherwise each look at the surveys within
    // the day would push its end further away.
    if (startCooldown && IsTimeForSurveys()) {
        UserPreferences::SetLong(NextSurveyMarkerTimeKey, TimeUtility::UnixTimeStampNow() + TimeUtility::DayLength);
        UserPreferences::Save();
    }
    PlayerController::NewMarkRemoved.Invoke();
}

BadgeData BadgeController::GetShopWindowBadgeData(const PlayerData& player, int64_t now)
{
    // `now` contains the player's time shift and the expiration time does not, so the shift is
    // taken off first. With now 5000, a shift of 600 and an expiration at 4500, 4400 is too early
    // and nothing counts.
    bool hasDailyOffers = now - player.Client.TimeShift >= player.Offers.DailyOffersExpirationTime;
    return GetBankBadgeData(player) + New(hasDailyOffers) + GetAdvertsBadgeData(player);
}

BadgeData BadgeController::GetTournamentsBadgeData(const PlayerData& player, int64_t now)
{
    const GameData& data = GameData::Instance();
    if (!PlayerDataUtility::IsJoinTournamentUnlocked(player, data, now)) {
        return {};
    }
    auto tournaments = PlayerDataUtility::GetVisibleTournaments(player, data, now);
    auto running = std::count_if(tournaments.begin(), tournaments.end(), [&](const auto& one) {
        // A start time of 0 never counts as running; the start and the end themselves both do.
        // Tournaments he has viewed drop out.
        return one->StartTime > 0 && one->StartTime <= now && now <= one->EndTime &&
               !player.Hints.ViewedTournaments.contains(one->Id);
    });
    return New(running + player.Hints.NewTournamentsCount);
}

BadgeData BadgeController::GetLevelRoadBadgeData(const PlayerData& player)
{
    // Level 1 counts as seen from the beginning: level 4 with nothing viewed gives 3, not 4. The
    // outer `max` keeps the count from going below 0 when the viewed level is higher than the
    // present one.
    return New(std::max(player.Level - std::max(player.Hints.LastViewedLevel, 1), 0));
}

BadgeData BadgeController::GetRatingRoadBadgeData(const PlayerData& player)
{
    const auto& levels = player.Season.RatingLevels;
    return New(std::count_if(levels.begin(), levels.end(), [&](const RatingLevel& level) {
        // Compares with the highest rating of the season, so a reward once reached still counts
        // after his rating has fallen.
        return level.Rating <= player.Season.MaxRating && !level.IsRewardClaimed();
    }));
}

BadgeData BadgeController::GetSeasonWindowBadgeData(const PlayerData& player, int64_t now)
{
    const PlayerSeason& season = player.Season;
    bool hasPass = PlayerDataUtility::HasSeasonPass(player);
    return New(std::count_if(season.Levels.begin(), season.Levels.end(), [&](const SeasonLevel& level) {
        // Without the pass a reached level also waits for its unlock time; with it the level
        // counts at once. A level counts 1 even if both rewards are open, and one whose standard
        // reward is claimed counts again once he has the pass.
        return level.Level <= season.AvailableLevel && (hasPass || now >= level.UnlockTime) &&
               (!level.IsStandardRewardClaimed() || (hasPass && !level.IsSeasonPassRewardClaimed()));
    }));
}

void BadgeController::SetReviewed(const Record& record)
{
    std::shared_ptr<PlayerData> player = IMatchSession::Current().LocalPlayer();
    // The number is taken now and stored, so advice he views later lowers the badge only after
    // another call. Without a local player it is 0, which also clears the count of an earlier
    // match.
    AdviceCount() = player ? record.GetUnviewedMatchReviewActionCount(player->Hints.ViewedMatchReviewAdvices) : 0;
}

BadgeData BadgeController::Get(std::string_view place, const PlayerData& player, int64_t now)
{
    using Count = BadgeData (*)(const PlayerData&, int64_t);
    // Built once, on the first call. The lambdas capture nothing, so they convert to plain
    // function pointers, and they drop `now` for the methods that do not take it; methods with
    // both parameters stand here directly.
    static const std::map<std::string_view, Count> places = {
        {"Player", [](const PlayerData& player, int64_t) { return GetPlayerWindowBadgeData(player); }},
        {"Skills", [](const PlayerData& player, int64_t) { return GetSkillsBadgeData(player); }},
        {"Boosts", [](const PlayerData& player, int64_t) { return GetBoostsBadgeData(player); }},
        {"Rackets",
         [](const PlayerData& player, int64_t) { return GetEquipmentBadgeData(player, EquipmentSlot::Racket); }},
        {"Shoes",
         [](const PlayerData& player, int64_t) { return GetEquipmentBadgeData(player, EquipmentSlot::Shoes); }},
        {"Equipment",
         [](const PlayerData& player, int64_t) {
             return GetEquipmentBadgeData(player, EquipmentSlot::Shoes) +
                    GetEquipmentBadgeData(player, EquipmentSlot::Racket);
         }},
        {"Achievements", [](const PlayerData& player, int64_t) { return GetAchievementsBadgeData(player); }},
        {"LeagueTrophies", [](const PlayerData& player, int64_t) { return GetLeagueTrophiesBadgeData(player); }},
        {"Cups", [](const PlayerData& player,
                    int64_t) { return GetTournamentTrophiesBadgeData(player) + GetLeagueTrophiesBadgeData(player); }},
        {"Trophies", [](const PlayerData& player, int64_t) { return GetTrophiesBadgeData(player); }},
        {"Bank", [](const PlayerData& player, int64_t) { return GetBankBadgeData(player); }},
        {"Adverts", [](const PlayerData& player, int64_t) { return GetAdvertsBadgeData(player); }},
        {"Shop", GetShopWindowBadgeData},
        {"Tournaments", GetTournamentsBadgeData},
        {"Hourly",
         [](const PlayerData&, int64_t) {
             return BadgeData{HourlyLeaderboardController::IsRewardAvailable() ? 1 : 0, true};
         }},
        {"Ranking", [](const PlayerData& player, int64_t) { return New(HasClimbed() || IsNewToRankings(player)); }},
        {"Review", [](const PlayerData&, int64_t) { return New(AdviceCount()); }},
        {"LevelRoad", [](const PlayerData& player, int64_t) { return GetLevelRoadBadgeData(player); }},
        {"RatingRoad", [](const PlayerData& player, int64_t) { return GetRatingRoadBadgeData(player); }},
        {"Season", GetSeasonWindowBadgeData},
    };
    auto found = places.find(place);
    // A misspelt name in a document thus fails loudly instead of showing an empty badge.
    if (found == places.end()) {
        throw std::invalid_argument("No badge counts " + std::string(place));
    }
    return found->second(player, now);
}

} // namespace Orvanne::Kestrune
