// What players get beside matches: steps of the roads, daily gifts, the hour's prize, and thanks for links and adverts.

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/Shop.h"
#include "server/functions/Adverts.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/HourlyTables.h"
#include "server/functions/ReportedMatches.h"

namespace Orvanne::Kestrune {

namespace {

// Answers what can't be taken now, while AlreadyPurchased answers what has been taken before.
constexpr auto NotAvailable = ResponseStatus::DailyRewardNotAvailable;

JsonDictionary Answer(const RewardData& reward)
{
    return {{"reward", ToJson(reward)}};
}

/// By its number: the world ranking stands on the rating road too, and isn't counted.
template <class Step>
Step& FindStep(std::vector<Step>& road, int64_t number)
{
    // Finds a step by its Level, not by its place in the vector, so a road may hold entries that
    // aren't numbered steps. A number that no step carries ends in a refusal.
    auto found = std::find_if(road.begin(), road.end(), [number](const Step& step) { return step.Level == number; });
    if (found == road.end()) {
        throw Refusal(NotAvailable, "The road has no such step");
    }
    return *found;
}

Json ClaimRatingReward(Call& call)
{
    PlayerData& player = call.Player();
    // The game counts rating steps from zero and the road from one: asked level 0 is the step with
    // Level 1. The number is widened before one is added, so the largest int32_t doesn't overflow.
    RatingLevel& step = FindStep(player.Season.RatingLevels, int64_t{call.Asked<int32_t>("level")} + 1);
    // Checked before collecting, so that a repeated request hears AlreadyPurchased instead of the
    // general NotAvailable.
    if (step.IsRewardClaimed()) {
        throw Refusal(ResponseStatus::AlreadyPurchased, "The step is claimed");
    }
    return OrRefuse(NotAvailable, [&] {
        return Answer(PlayerDataUtility::CollectRatingReward(player, step, call.Tables, call.Random));
    });
}

Json ClaimSeasonLevelReward(Call& call)
{
    PlayerData& player = call.Player();
    // Step numbers repeat from season to season. Without this check a late request for the old
    // season would take the step of the same number in the running one.
    if (call.Asked<int32_t>("season") != player.Season.Id) {
        throw Refusal(ResponseStatus::SeasonExpired, "Another season runs");
    }
    bool usesPass = call.Asked<bool>("seasonPass");
    SeasonLevel& step = FindStep(player.Season.Levels, call.Asked<int32_t>("level"));
    // A step carries two rewards with a flag for each, so level 5 can be claimed once with
    // seasonPass false and once with it true.
    if (usesPass ? step.IsSeasonPassRewardClaimed() : step.IsStandardRewardClaimed()) {
        throw Refusal(ResponseStatus::AlreadyPurchased, "The step is claimed");
    }
    return OrRefuse(NotAvailable, [&] {
        return Answer(PlayerDataUtility::CollectSeasonReward(player, step, usesPass, call.Tables, call.CalendarNow(),
                                                             call.Random));
    });
}

Json PurchaseSeasonLevel(Call& call)
{
    OrRefuse(ResponseStatus::AlreadyPurchased,
             [&] { PlayerDataUtility::PurchaseSeasonLevel(call.Player(), call.Tables, call.Now); });
    return {};
}

/// Time has done it, and the result rides along.
Json CompleteSeason(Call&)
{
    return {};
}

// The offers are held by reference, so nextTime and the level are read as the collection has left
// them. The list of next rewards goes along only when the level then stands at 0.
Json CollectDailyReward(Call& call)
{
    PlayerOffers& offers = call.Player().Offers;
    OrRefuse(NotAvailable,
             [&] { return PlayerDataUtility::CollectDailyReward(call.Player(), call.Tables, call.Now, call.Random); });
    JsonDictionary answer{{"nextTime", offers.DailyRewardTime}};
    if (offers.DailyRewardLevel == 0) {
        answer["nextRewards"] = ToJson(offers.DailyRewards);
    }
    return answer;
}

// Without a table the answer is an empty Json, not a refusal.
Json GetHourlyTable(Call& call)
{
    auto table = FindHourlyTable(call);
    return table ? table->Write() : Json();
}

/// The game tells its own copy. Of that only counts where the player was when he last looked.
Json SendHourlyTable(Call& call)
{
    constexpr size_t longest = 64 * 1024;
    auto text = call.Asked<std::string>("JsonData");
    // Measured before parsing, so that an overlong text costs no more than its length check. The
    // bound is 65536 bytes.
    if (text.size() > longest) {
        throw Refusal(ResponseStatus::ParamsNotDefined, "The table is too long");
    }
    int32_t viewed = HourlyLeaderboardData::Read(Json::Parse(text), call.UserId).LastViewedPlace;
    // Stores the table only if the viewed place differs. Without a table nothing is kept, and the
    // call still succeeds.
    if (auto table = FindHourlyTable(call); table && table->LastViewedPlace != viewed) {
        table->LastViewedPlace = viewed;
        KeepHourlyTable(call, *table);
    }
    return {};
}

Json ClaimHourlyReward(Call& call)
{
    // Place 0 means that there is none. Any other place goes on to the rules, which give the prize
    // for it.
    int place = TakeHourlyPlace(call);
    if (place == 0) {
        throw Refusal(NotAvailable, "No prize of an hour waits for the player");
    }
    return Answer(PlayerDataUtility::ClaimHourlyReward(call.Player(), place, call.Tables, call.Random));
}

Json GetSocialLinkReward(Call& call)
{
    OrRefuse(ResponseStatus::AlreadyPurchased,
             [&] { return PlayerDataUtility::ClaimLinkReward(call.Player(), call.Asked<std::string>("LR_Id")); });
    return {};
}

/// Unknown and accepted ones are fine.
Json AcceptCompletedOffer(Call& call)
{
    // A copy, because accepting works on the player whose list this is. Walking the list itself
    // would break if an entry left it during the loop.
    const auto waiting = call.Player().CompletedOffers;
    auto ids = call.Asked<std::vector<std::string>>("TransactionIds");
    // Runs over what waits and not over what is asked, so an id that is sent twice is still
    // accepted once, and an unknown one matches nothing.
    for (const OfferWallReward& reward : waiting) {
        if (std::find(ids.begin(), ids.end(), reward.TransactionId) != ids.end()) {
            PlayerDataUtility::AcceptOfferWallReward(call.Player(), reward);
        }
    }
    return {};
}

// Adverts.

Json WatchAdForLeague(Call& call)
{
    // Counted before the energy is added: if the count throws, nothing is given.
    CountAdvert(call);
    PlayerDataUtility::AddEnergy(call.Player(), call.Now);
    return {};
}

Json ClaimAdsRewards(Call& call)
{
    CountAdvert(call);
    auto kind = static_cast<PlayerDataUtility::AdRewardKind>(call.Asked<int32_t>("rewardType"));
    auto offer = call.Asked<std::string>("offerId", {});
    // The clock is set back by the grace, so an offer that has just run out still counts. With an
    // end at 1000 and a grace of 100, a request at 1050 is judged as if it came at 950.
    int64_t now = call.CalendarNow() - PlayerDataUtility::OfferGrace;
    // An empty offerId stands for an advert that belongs to no offer, and skips this check.
    if (!offer.empty() && !PlayerDataUtility::UseAdvertOffer(call.Player(), offer, now)) {
        throw Refusal(NotAvailable, "The offer is over, or used up");
    }
    return OrRefuse(NotAvailable, [&] {
        return Answer(PlayerDataUtility::ClaimAdReward(call.Player(), kind, call.Tables, call.Now, call.Random));
    });
}

/// What the request lists is only what the game believes.
Json ApplyAdsModifier(Call& call)
{
    PlayerNotes& notes = call.Notes();
    // CountMatch sets the last reward and its time. It can be doubled up to and including one hour
    // later. This stands before CountAdvert, so that a refused request counts no advert.
    if (!notes.LastReward || call.Now > notes.LastRewardTime + TimeUtility::HourLength) {
        throw Refusal(NotAvailable, "There is no reward to double");
    }
    CountAdvert(call);
    AddGain(call, notes.LastRewardMatch, {PlayerDataUtility::DoubleLastReward(call.Player(), *notes.LastReward)});
    // Without this, further adverts within the hour would double the same reward again.
    notes.LastReward.reset();
    return {};
}

// Raises a statistic and gives nothing. It doesn't pass through CountAdvert either.
Json TrackSponsored(Call& call)
{
    ++call.Player().Currency.Stats.AdsSponsored;
    return {};
}

} // namespace

// The strings are the names that requests use, and some differ from the functions:
// GetJsonToHourlyLeaderboard leads to GetHourlyTable. A function can be renamed freely, its string
// can't.
void AddRewardFunctions(FunctionTable& table)
{
    table.Add("ClaimRatingReward", ClaimRatingReward);
    table.Add("ClaimSeasonLevelReward", ClaimSeasonLevelReward);
    table.Add("PurchaseSeasonLevel", PurchaseSeasonLevel);
    table.Add("CompleteSeason", CompleteSeason);
    table.Add("CollectDailyReward", CollectDailyReward);
    table.Add("GetJsonToHourlyLeaderboard", GetHourlyTable);
    table.Add("SendJsonToHourlyLeaderboard", SendHourlyTable);
    table.Add("ClaimHourlyLeaderboardReward", ClaimHourlyReward);
    table.Add("GetSocialLinkReward", GetSocialLinkReward);
    table.Add("AcceptCompletedOffer", AcceptCompletedOffer);
    table.Add("WatchAdForLeague", WatchAdForLeague);
    table.Add("ClaimAdsRewards", ClaimAdsRewards);
    table.Add("ApplyAdsModifier", ApplyAdsModifier);
    table.Add("TrackSponsored", TrackSponsored);
}

} // namespace Orvanne::Kestrune
