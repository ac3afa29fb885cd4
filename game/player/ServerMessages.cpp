/*
 * Brings the profile up to date with messages that the server sends. ApplyServerMessages goes
 * through them in order, and Apply picks a handler by the "Type" of the message. Handlers read
 * their fields with Read, change the profile inside controller.Apply, and then invoke events or
 * log what has happened. With isAtStart the profile already holds the results, so just offers and
 * the rating part of a season's end are handled.
 */
#include "game/player/ServerMessages.h"

#include "engine/runtime/EngineLog.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/backend/IFacebookService.h"
#include "game/core/DictionaryReader.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/rules/History.h"
#include "game/data/rules/NewMarks.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/player/PlayerController.h"
#include "game/social/ClanController.h"
#include "services/IProductAnalyticsPlugin.h"

namespace Orvanne::Kestrune {

namespace {

using Message = JsonDictionary;

// A key that is missing or null gives an empty value: 0, an empty string, no optional. Handlers
// can't tell that from a value which was really sent as such.
template <class T>
T Read(const Message& message, std::string_view key)
{
    const Json* value = message.Find(key);
    return value && !value->IsNull() ? FromJson<T>(*value) : T();
}

void EndLeague(PlayerController& controller, const Message& message)
{
    AnalyticsHelper::CheckMemoryUsage();
    auto result = Read<LeagueResult>(message, "Stats");
    int level = Read<int>(message, "newLevel");
    bool isOther = false;
    controller.Apply([&](PlayerData& player) {
        const GameData& data = GameData::Instance();
        PlayerDataUtility::RegisterLastLeague(player, result, data);
        // Stores the new level and compares the old one in one step: from 4 to 5 is a change, from
        // 5 to 5 isn't. It has to come before the next two calls, as cards and arena depend on the
        // league.
        isOther = std::exchange(player.LeagueLevel, level) != level;
        PlayerDataUtility::AddUnlockedCards(player, data); // some wait for a league
        player.CurrentArena = player.LeagueArena(data);
    });
    PlayerController::LeagueComplete.Invoke(result, level);
    // Compares with the level that the result was played at, whereas isOther compares with what
    // the profile held. The two can differ when the profile had the new level already.
    AnalyticsHelper::LeagueEnd(result.Place, result.Level, level > result.Level);
    if (isOther) {
        AnalyticsSystem::LogAppEvent("league_level_achieved", {{"level", level}});
        Grid::Facebook().LogAppEvent("league_level_achieved", static_cast<float>(level));
    }
}

void EndTournament(PlayerController& controller, const Message& message)
{
    auto result = Read<TournamentResult>(message, "Stats");
    const GameData& data = GameData::Instance();
    // May find nothing. The result is still registered and the events still go out; just the
    // history and the analytics are left out.
    auto scheduled = data.Tournaments.FindScheduledTournament(result.ScheduledTournamentId);
    controller.Apply([&](PlayerData& player) {
        PlayerDataUtility::RegisterLastTournament(player, result, data);
        player.ActiveTournamentData = {};
        player.CurrentArena = player.LeagueArena(data);
        if (!scheduled) { // of a newer calendar
            return;
        }
        TournamentInstance& history = player.Tournaments.GetTournamentInstance(*scheduled);
        int64_t now = controller.CalendarTime();
        // Without an earlier best the position stands for itself, so a first result of 5 gives 5.
        // After that the smaller one stays: best 3 and position 5 leave 3.
        history.BestPlace = std::min(history.BestPlace.value_or(result.Position), result.Position);
        history.LastPlace = result.Position;
        history.LastGameDate = now;
        history.LastGameSeason = player.Season.Id;
        // In a pro tournament second place counts as a win too.
        if (result.Position == 1 || (result.Position == 2 && scheduled->Tournament->IsPro)) {
            history.LastWinDate = now;
            history.LastWinSeason = player.Season.Id;
        }
    });
    PlayerController::TournamentUpdated.Invoke();
    PlayerController::TournamentComplete.Invoke(result);
    if (scheduled) {
        AnalyticsHelper::TournamentEnded(*scheduled, result.Level, result.Position);
    }
}

void TakeOffer(PlayerController& controller, std::string_view type, const Message& message)
{
    const GameData& data = GameData::Instance();
    int64_t now = PlayerController::Now();
    controller.Apply([&](PlayerData& player) {
        if (type == "IAPPrice") {
            PlayerDataUtility::RegisterIAPPrice(player, Read<IAPPriceInfo>(message, "Data"), data, now);
        } else if (type == "IAPDiscount") {
            PlayerDataUtility::RegisterDiscount(player, Read<IAPDiscountInfo>(message, "Data"), data, now);
        } else if (auto reward = Read<OfferWallReward>(message, "Data"); !reward.TransactionId.empty()) {
            PlayerDataUtility::RegisterOfferWallReward(player, reward);
        } else {
            Grid::BugReporter().SendAutoReport("Offer wall transaction id is empty", Json(message).Write());
        }
    });
    controller.SaveHintsData();
}

/// The profile has it: what it sells is marked in the shop, once for each time that it runs.
void TakeSpecialOffer(PlayerController& controller, const Message& message)
{
    auto product = GameData::Instance().FindProduct(Read<std::string>(message, "productId"));
    if (!product) {
        Log::Write(LogCategory::General, "[Shop] Cannot find product '{0}' for special offer",
                   Read<std::string>(message, "productId"));
        return;
    }
    controller.Apply([&](PlayerData& player) {
        // Gives the offer's entry by reference, and the lines below overwrite it. They come before
        // the check for being actual, which has to see the new time and limit and not those of an
        // earlier run.
        SpecialOfferInfo& offer = player.Offers.GetInAppProductOffer(product->Id);
        offer.Product = product;
        offer.ExpirationTimestamp = Read<int64_t>(message, "expTime");
        offer.Limit = Read<int>(message, "limit");
        offer.DynamicReward = Read<std::optional<RewardData>>(message, "dynamicReward");
        if (PlayerDataUtility::IsSpecialOfferProductActual(player, *product)) {
            PlayerDataUtility::MarkAsNew(player, *product);
        }
    });
    controller.SaveHintsData();
}

void EndSeason(PlayerController& controller, const Message& message, bool isAtStart)
{
    int before = Read<int>(message, "seasonRating");
    // Logs a fall and nothing else: from 5200 to 4000 is a reset, an equal or higher rating isn't.
    // With both keys missing, 0 is compared with 0 and nothing is logged.
    if (int now = Read<int>(message, "newRating"); now < before) {
        JsonDictionary ratings{{"new_rating", now}, {"season_rating", before}};
        AnalyticsSystem::LogAppEvent("rating_reset", ratings);
        IProductAnalyticsPlugin::Current().ReportEvent("rating_reset", ratings);
    }
    // At the start the profile is of the new season already, so there is nothing to load again and
    // no end to report.
    if (!isAtStart) {
        AnalyticsSystem::LogAppEvent("season_completed",
                                     {{"season_level", Read<int>(message, "seasonLevel")}, {"season_rating", before}});
        controller.LeaderboardCache.Invalidate();
        // Started but not awaited: the messages after this one are applied before the restored
        // profile has come.
        controller.Restore(); // roads, rating and pass are new
    }
}

void LeaveClan(PlayerController& controller)
{
    controller.Apply([](PlayerData& player) {
        // The role is reset along with the clan, and both before ClanChanged, whose listeners get
        // null for no clan.
        PlayerDataUtility::SetClan(player, nullptr);
        player.Clan.Role = ClanRole::None;
    });
    Grid::CC().ResetState();
    PlayerController::ClanChanged.Invoke(nullptr);
}

// The order of the branches matters. Types above the isAtStart branch are handled at any time,
// those below it just while the game runs; a new type has to be put on the right side. An unknown
// type is passed over.
void Apply(PlayerController& controller, const Message& message, bool isAtStart)
{
    auto type = Read<std::string>(message, "Type");
    if (type == "OFW" || type == "IAPPrice" || type == "IAPDiscount") {
        TakeOffer(controller, type, message);
    } else if (type == "IAPOffer") {
        TakeSpecialOffer(controller, message);
    } else if (type == "SeasonResult") {
        EndSeason(controller, message, isAtStart);
    } else if (isAtStart) {
        return; // the profile knows
    } else if (type == "LeagueEnd") {
        EndLeague(controller, message);
    } else if (type == "TMEnd") {
        EndTournament(controller, message);
    } else if (type == "Kicked") {
        LeaveClan(controller);
    }
}

} // namespace

void ApplyServerMessages(PlayerController& controller, const std::vector<JsonDictionary>& messages, bool isAtStart)
{
    for (const JsonDictionary& message : messages) {
        // Guarded one by one and not around the loop, so that a broken message is kept apart from
        // those after it.
        Guarded("message of the server", [&] { Apply(controller, message, isAtStart); });
    }
}

} // namespace Orvanne::Kestrune
