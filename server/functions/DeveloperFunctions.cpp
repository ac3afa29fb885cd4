// What developers may do to their own profile, and operators to all.

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Seasons.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "server/files/StoredFiles.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/TournamentNews.h"

namespace Orvanne::Kestrune {

namespace {

// Balances.

Json SetCoins(Call& call)
{
    // Replaces the balance and doesn't add to it: 500 on top of 200 gives 500.
    call.Player().Currency.GoldCoins = call.Asked<int32_t>("count");
    return {};
}

Json SetPremiumCoins(Call& call)
{
    call.Player().Currency.PremiumCoins = call.Asked<int32_t>("count");
    return {};
}

Json SetEnergy(Call& call)
{
    PlayerCurrency& wallet = call.Player().Currency;
    wallet.Energy = call.Asked<int32_t>("energy");
    // A wallet that isn't full needs a time for its next restore, here an hour from now; a full
    // one has 0. With a MaxEnergy of 5, setting 3 starts the wait and setting 5 ends it.
    wallet.NextEnergyRestoreTime = wallet.Energy < wallet.MaxEnergy ? call.Now + TimeUtility::HourLength : 0;
    return {};
}

Json SetSeasonPoints(Call& call)
{
    call.Player().Currency.SeasonPoints = call.Asked<int32_t>("seasonPoints");
    // The level that the points open is kept apart from them, so it has to be brought up to date
    // after they change.
    PlayerDataUtility::UpdateAvailableSeasonLevel(call.Player());
    return {};
}

// Progress.

Json SetLeagueLevel(Call& call)
{
    PlayerData& player = call.Player();
    const Balance& balance = BalanceOf(player, call.Tables);
    // Levels count from 1 up to the number of leagues in the player's own balance: with 8 leagues,
    // 12 becomes 8. The limit also matters for the next line, which dereferences the league it
    // finds.
    player.LeagueLevel = Clamp(call.Asked<int32_t>("level"), 1, static_cast<int>(balance.Leagues.size()));
    int rating = balance.GetLeagueByLevel(player.LeagueLevel)->Rating;
    // The rating is only ever raised here: in a league that begins at 1200, 900 becomes 1200 and
    // 1500 stays.
    PlayerDataUtility::UpdateEloRating(player, std::max(player.EloRating, rating), call.Tables);
    return {};
}

Json SetMatchesStatistics(Call& call)
{
    PlayerStatistics& statistics = call.Player().Statistics;
    // All six numbers are required. If one is missing, Asked throws, and those already set are not
    // kept.
    statistics.TrainingMatchesPlayed = call.Asked<int32_t>("trainingPlayed");
    statistics.TrainingMatchesWon = call.Asked<int32_t>("trainingWon");
    statistics.LeagueMatchesPlayed = call.Asked<int32_t>("leaguePlayed");
    statistics.LeagueMatchesWon = call.Asked<int32_t>("leagueWon");
    statistics.TournamentMatchesPlayed = call.Asked<int32_t>("tournamentPlayed");
    statistics.TournamentMatchesWon = call.Asked<int32_t>("tournamentWon");
    return {};
}

Json SetUserWinRate(Call& call)
{
    auto rate = call.Asked<float>("winrate");
    // Accepts a share or a percentage: 0.55 stays, 55 becomes 0.55, and 250 ends at 1. Exactly 1
    // is read as a share, so it means every match won.
    call.Player().Statistics.ActualWinRate = Clamp(rate > 1.0f ? rate / 100.0f : rate, 0.0f, 1.0f);
    return {};
}

Json SetEloRating(Call& call)
{
    // Can lower the rating as well as raise it, unlike SetLeagueLevel.
    PlayerDataUtility::UpdateEloRating(call.Player(), call.Asked<int32_t>("rating"), call.Tables);
    return {};
}

Json SetPlayerLevel(Call& call)
{
    PlayerData& player = call.Player();
    // The level has to be set before AddUnlockedCards, which is given the player as he is then.
    // Experience begins at 0 again with the new level.
    player.Level = Clamp(call.Asked<int32_t>("level"), 1, call.Tables.PlayerLevelProgression.MaxLevel());
    player.Currency.ExpPoints = 0;
    PlayerDataUtility::AddUnlockedCards(player, call.Tables);
    return {};
}

Json SetTimeShift(Call& call)
{
    constexpr int64_t most = 2 * 365 * TimeUtility::DayLength; // as far as the calendar reaches
    // The shift may go either way, up to 730 days. It moves CalendarNow, and with it seasons,
    // tournaments, daily gifts and offers, but not Now.
    call.Player().Client.TimeShift = std::clamp(call.Asked<int64_t>("timeShift"), -most, most);
    return {};
}

Json SwitchBalance(Call& call)
{
    // Without the argument the player goes to version 1.
    call.Player().BalanceVersion = call.Asked<int32_t>("balanceVersion", 1);
    return {};
}

// Cards.

void RecountCards(PlayerData& player)
{
    // The functions here that change skills or equipment by themselves call this afterwards. The
    // player's skills and the counts of available cards are worked out from the cards and would
    // otherwise still show the state before the change.
    player.RecalculateSkills();
    player.Skills.CalculateAvailableSkillCount(player);
    player.Inventory.CalculateAvailableEquipmentCount(player);
}

Json SetSkillsLevel(Call& call)
{
    auto level = call.Asked<int32_t>("level");
    for (const auto& skill : call.Tables.Skills) {
        // Cards that have only one level are left alone. The others stop at their own highest:
        // asked for 10, a card that ends at 8 gets 8. The reference leads into the profile, so the
        // card is changed in place.
        if (Brisquell::SkillCardInstance& card = call.Player().Skills.GetCard(skill->Type); card.MaxLevel() > 1) {
            card.Level = Clamp(level, 1, card.MaxLevel());
            // Depends on the level that was just set, so it can't come earlier.
            card.CalculateCardsToMaxLevel();
        }
    }
    // Once for all cards, after the loop.
    RecountCards(call.Player());
    return {};
}

Json AddBoostCards(Call& call)
{
    auto id = call.Asked<std::string>("boostId", {});
    for (const auto& boost : call.Tables.Boosts) {
        // An empty id means all boosts, each of which gets the full count. An id that no boost has
        // adds nothing and is not refused, unlike in the functions for equipment and skills.
        if (id.empty() || id == boost->Id) {
            PlayerDataUtility::AddBoostCards(call.Player(), boost, call.Asked<int32_t>("count"), false);
        }
    }
    return {};
}

Json AddEquipmentCards(Call& call)
{
    auto item = call.Tables.FindEquipment(call.Asked<int32_t>("equipmentId"));
    if (!item) {
        throw Refusal(ResponseStatus::UnknownPurchaseItem, "No such item");
    }
    PlayerDataUtility::AddEquipmentCards(call.Player(), item, call.Asked<int32_t>("count"));
    RecountCards(call.Player());
    return {};
}

Json AddSkillCards(Call& call)
{
    auto skill = call.Tables.FindSkill(call.Asked<std::string>("skillId"));
    if (!skill) {
        throw Refusal(ResponseStatus::UnknownPurchaseItem, "No such skill");
    }
    call.Player().Skills.AddCard(skill->Type, call.Asked<int32_t>("count"));
    RecountCards(call.Player());
    return {};
}

Json ResetUpgrades(Call& call)
{
    PlayerDataUtility::ResetUpgrades(call.Player());
    return {};
}

// Starting again.

Json ResetInventory(Call& call)
{
    PlayerData& player = call.Player();
    // The new inventory is built aside and then takes the place of the old one. The balance and
    // the hired coaches have to be put into it first, as the assignment drops everything else that
    // the player had.
    PlayerInventory fresh;
    fresh.SetBalance(BalanceOf(player, call.Tables));
    fresh.HiredCoaches = std::move(player.Inventory.HiredCoaches);
    player.Inventory = std::move(fresh);
    // GetCard is called for its effect: it brings the items that a player has from the start,
    // those with a DefaultCount above 0, into the new inventory.
    for (const auto& item : call.Tables.Equipment) {
        if (item->DefaultCount > 0) {
            player.Inventory.GetCard(item);
        }
    }
    CharacterParams& look = player.PlayerCharacterParams;
    const CharacterSkinInfo& skin = *look.Character;
    // The character still wears cards of the old inventory, so each slot is set to a card of the
    // new one. Where the skin has no default item the slot becomes null.
    auto wear = [&player](const auto& item) { return item ? player.Inventory.GetCard(item) : nullptr; };
    look.Top = wear(skin.DefaultTop.Item);
    look.Bottom = wear(skin.DefaultBottom.Item);
    look.Shoes = wear(skin.DefaultShoes.Item);
    look.Headband = wear(skin.DefaultHeadband.Item);
    look.Armband = wear(skin.DefaultArmband.Item);
    // The racket is the same for all characters: it comes from the tables, not from the skin.
    look.Racket = wear(call.Tables.DefaultRacket);
    RecountCards(player);
    return {};
}

Json ResetTournaments(Call& call)
{
    // The state is in two places: the times in the wallet and the tournaments themselves. Both are
    // cleared.
    call.Player().Currency.NextTournamentTimes.clear();
    call.Player().Tournaments.Reset();
    return {};
}

Json ResetChallenges(Call& call)
{
    call.Player().Statistics.Challenges = {};
    return {};
}

Json ResetRatingRewards(Call& call)
{
    PlayerData& player = call.Player();
    // Level and rewards are cleared before the roads are built, so that BuildRoads doesn't meet
    // the old ones. The season points stay as they are.
    player.Season.RatingLevel = 0;
    player.Season.RatingRewards.clear();
    player.Season.BuildRoads(call.Tables, player.Currency.SeasonPoints);
    return {};
}

Json ExpireSeason(Call& call)
{
    // Measured by the player's calendar, which seasons follow. With call.Now, a player whose time
    // is shifted back could still have the end before him. Nothing else about the season is
    // changed here.
    call.Player().Season.EndTime = call.CalendarNow() - 10'000;
    return {};
}

// Offers.

Json ExpireDailyOffers(Call& call)
{
    // Only marks the offers as expired and deals no new ones. ResetDailyOffers does that at once
    // and answers with them.
    call.Player().Offers.DailyOffersExpirationTime = 0;
    return {};
}

Json ResetDailyOffers(Call& call)
{
    PlayerDataUtility::DealDailyOffers(call.Player(), call.Tables, call.CalendarNow(), call.Random);
    return call.Player().Offers.Write();
}

Json ResetDailyRewards(Call& call)
{
    PlayerOffers& offers = call.Player().Offers;
    PlayerDataUtility::DealDailyRewards(call.Player(), call.Tables, call.Random);
    // Set after the deal, so that 0 holds whatever the deal has left there. The answer carries the
    // same 0.
    offers.DailyRewardTime = 0;
    return JsonDictionary{{"nextRewards", ToJson(offers.DailyRewards)}, {"nextTime", offers.DailyRewardTime}};
}

Json ResetSeasonPromotion(Call& call)
{
    call.Player().Offers.SeasonPromotionOffer.reset();
    return {};
}

Json CreateSeasonPromotion(Call& call)
{
    PlayerData& player = call.Player();
    // The offer carries the season's id as text, so season 12 gives "12". Its end is reckoned from
    // the server's clock, not from the shifted calendar.
    player.Offers.SeasonPromotionOffer = SeasonPromotionOffer{
        std::to_string(player.Season.Id), PlayerDataUtility::PromotionSeasonPromotionExpiration(player, call.Now)};
    return {};
}

// Agents.

Json EnableAgentLogs(Call& call)
{
    call.Player().Settings.SaveAgentLogs = call.Asked<bool>("enable");
    return {};
}

Json ForceSaveAgentKnowledge(Call& call)
{
    call.Player().Settings.ForceSaveAgentKnowledge = call.Asked<bool>("enable");
    return {};
}

/// Those that an older game has taught.
Json GetAgentFiles(Call& call)
{
    JsonList found;
    // Reads all ids at once and then loads the players one by one. Store() is held until the
    // answer is ready, so with many players other requests may have to wait long.
    for (const std::string& id : call.Store().List<std::string>("SELECT id FROM players")) {
        std::shared_ptr<PlayerData> player = call.FindPlayer(id);
        // SetAgentFiles writes the present AgentVersion, so a player whose files have been
        // replaced is not in the next list. One without a primary file has nothing to convert and
        // is left out too.
        if (player && player->Agent.AcVersion < GameConfig::AgentVersion && !player->Agent.PrimaryAcDataUrl.empty()) {
            found.push_back(JsonDictionary{{"Player", id},
                                           {"AcPrimaryUrl", player->Agent.PrimaryAcDataUrl},
                                           {"AcSecondaryUrl", player->Agent.SecondaryAcDataUrl},
                                           {"AcPrimaryCrc", ToJson(player->Agent.PrimaryAcDataCrc)},
                                           {"AcSecondaryCrc", ToJson(player->Agent.SecondaryAcDataCrc)}});
        }
    }
    return found;
}

Json SetAgentFiles(Call& call)
{
    // Both files must belong to the developer who asks, not to the player who will get them. They
    // are checked before the player is touched, so he never gets one without the other.
    std::string primary = call.Server.Files.FindOwn(call.UserId, call.Asked<Json>("acPrimary"));
    std::string secondary = call.Server.Files.FindOwn(call.UserId, call.Asked<Json>("acSecondary"));
    if (primary.empty() || secondary.empty()) {
        throw Refusal(ResponseStatus::SavingUserDataFilesFailed, "The files are not the developer's own");
    }
    bool isKnown = call.ChangePlayer(call.Asked<std::string>("player"), "Agent", [&](PlayerData& player) {
        StoredFiles& files = call.Server.Files;
        // Pairs each new file with the address in the profile that it replaces, so both go through
        // the same steps. They are pointers, so the last step of the loop writes into the player.
        for (auto& [file, address] : {std::pair(&primary, &player.Agent.PrimaryAcDataUrl),
                                      std::pair(&secondary, &player.Agent.SecondaryAcDataUrl)}) {
            // The old file has to be released while its address is still known, since the end of
            // the loop overwrites it. The new one is then bound to the profile and passes from the
            // developer to the player.
            files.Release(*address);
            files.Bind(*file, "profile");
            files.Give(*file, player.ID);
            *address = files.AddressOf(*file);
        }
        player.Agent.PrimaryAcDataCrc.reset(); // they were those of the old form
        player.Agent.SecondaryAcDataCrc.reset();
        player.Agent.AcVersion = GameConfig::AgentVersion;
    });
    // ChangePlayer tells of an unknown id by its result and not by an exception, so the refusal
    // has to be made here.
    if (!isKnown) {
        throw Refusal(ResponseStatus::UserDataNotFound, "No such player");
    }
    return {};
}

// Everybody.

Json ResetRatingForUsers(Call& call)
{
    for (const std::string& id : call.Asked<std::vector<std::string>>("users")) {
        call.ChangePlayer(id, "Reset", [&call](PlayerData& player) {
            // Ratings only go down: with a ResetRating of 3000, 3400 becomes 3000 and 2100 stays.
            // An id that nobody has is passed over, as the result of ChangePlayer isn't looked at.
            PlayerDataUtility::UpdateEloRating(player, std::min(player.EloRating, call.Tables.ResetRating),
                                               call.Tables);
        });
    }
    return {};
}

/// Each is read and written in today's form.
Json ConvertUserData(Call& call)
{
    int changed = 0;
    for (const std::string& id : call.Store().List<std::string>("SELECT id FROM players")) {
        // The change itself is empty, since reading and writing the player is all that is wanted.
        // Whether anything was written shows in the database's count of changes before and after.
        int64_t before = call.Store().CountChanges();
        call.ChangePlayer(id, "Convert", [](PlayerData&) {});
        // The comparison adds 0 or 1, so a player counts once however many rows were changed for
        // him.
        changed += call.Store().CountChanges() != before;
    }
    return changed;
}

Json TestTournamentNotifications(Call& call)
{
    TournamentNews::Repeat(call.Store(), call.Tables, call.UserId, call.Now);
    return {};
}

Json GetStatistics(Call& call)
{
    // Relies on the statistics being written as a dictionary: the result is dereferenced without a
    // check.
    JsonDictionary written = *ToJson(call.Player().Statistics).AsDictionary();
    JsonDictionary numbers;
    for (const auto& [key, value] : written) {
        // Keeps whole and broken numbers and gives them all as doubles. Texts, lists and nested
        // dictionaries are left out.
        if (value.AsInteger() || value.AsDouble()) {
            numbers[key] = ToDouble(value);
        }
    }
    return JsonDictionary{{"Stats", numbers}};
}

Json SetStatistic(Call& call)
{
    auto key = call.Asked<std::string>("key");
    // Only a field that FieldsOf describes can be set. Any other key is refused before something
    // is written.
    const Fields::Field* field = FieldsOf<PlayerStatistics>().Find(key);
    if (!field) {
        throw Refusal(ResponseStatus::ParamsNotDefined, "No such statistic");
    }
    // The field's own reader puts the value in its place within the statistics, whose address it
    // gets. The number always arrives as a float, whatever the type of the field.
    field->read(Json(call.Asked<float>("val")), &call.Player().Statistics);
    return {};
}

} // namespace

void AddDeveloperFunctions(FunctionTable& table)
{
    // Everything in this list goes through the lambda, so each function is registered with
    // Caller::Developer. A function added with table.Add directly would get the default caller
    // instead. The prefixes of the names, or their absence, change nothing about this.
    auto add = [&table](std::string_view name, Json (*run)(Call&)) { table.Add(name, run, Caller::Developer); };
    add("Dev_SetCoins", SetCoins);
    add("Dev_SetPremiumCoins", SetPremiumCoins);
    add("Dev_SetEnergy", SetEnergy);
    add("Debug_SetSeasonPoints", SetSeasonPoints);
    add("Dev_SetLeagueLevel", SetLeagueLevel);
    add("Dev_SetMatchesStatistics", SetMatchesStatistics);
    add("Dev_SetUserWinRate", SetUserWinRate);
    add("Debug_SetEloRating", SetEloRating);
    add("Debug_SetPlayerLevel", SetPlayerLevel);
    add("Dev_SetTimeShift", SetTimeShift);
    add("Debug_SwitchBalance", SwitchBalance);
    add("Dev_SetSkillsLevel", SetSkillsLevel);
    add("Dev_AddBoostCards", AddBoostCards);
    add("Debug_AddEquipmentCards", AddEquipmentCards);
    add("Debug_AddSkillCards", AddSkillCards);
    add("Debug_ResetUpgrades", ResetUpgrades);
    add("Dev_ResetInventory", ResetInventory);
    add("Dev_ResetTournaments", ResetTournaments);
    add("Dev_ResetChallenges", ResetChallenges);
    add("Dev_ResetRatingRewards", ResetRatingRewards);
    add("Debug_ExpireSeason", ExpireSeason);
    add("Debug_ExpireDailyOffers", ExpireDailyOffers);
    add("Debug_ResetDailyOffers", ResetDailyOffers);
    add("Dev_ResetDailyRewards", ResetDailyRewards);
    add("dev_ResetSeasonPromotionOffer", ResetSeasonPromotion);
    add("dev_CreateSeasonPassPromotionOffer", CreateSeasonPromotion);
    add("Dev_EnableAgentLogs", EnableAgentLogs);
    add("Dev_ForceSaveAgentKnowledge", ForceSaveAgentKnowledge);
    add("Dev_GetAgentFiles", GetAgentFiles);
    add("Dev_SetAgentFiles", SetAgentFiles);
    add("ResetRatingForUsers", ResetRatingForUsers);
    add("Dev_ConvertUserData", ConvertUserData);
    add("sendTournamentNotificationsTest", TestTournamentNotifications);
    add("Dev_GetStatistics", GetStatistics);
    add("Dev_SetStatistic", SetStatistic);
}

} // namespace Orvanne::Kestrune
