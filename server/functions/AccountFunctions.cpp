// The player's account: his profile at the log-in, and who he is.

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Appearance.h"
#include "game/data/rules/NewPlayer.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/SpecialOffers.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Limits.h"
#include "server/accounts/Secrets.h"
#include "server/files/StoredFiles.h"
#include "server/functions/Call.h"
#include "server/functions/Clans.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/PublicDocuments.h"
#include "server/functions/Rankings.h"
#include "server/functions/StartedMatches.h"
#include "server/world/World.h"

namespace Orvanne::Kestrune {

namespace {

// Tells the game of an update only when an earlier version is known and the new one is higher.
// From 12 to 14 it sends OldVersion 12 and notes 14; a second device with 13 then changes nothing.
// StartVersion keeps the first version other than 0.
void NoteVersion(Call& call)
{
    auto version = call.Asked<int32_t>("Ver", 0);
    PlayerNotes& notes = call.Notes();
    if (notes.ClientVersion != 0 && version > notes.ClientVersion) {
        call.Tell("Update", {{"OldVersion", notes.ClientVersion}});
    }
    notes.ClientVersion = std::max(notes.ClientVersion, version);
    PlayerClient& client = call.Player().Client;
    client.StartVersion = client.StartVersion == 0 ? version : client.StartVersion;
}

/// From now on the game signs with the player's id.
void NoteSession(Call& call)
{
    if (!call.Session.KnowsPlayer) {
        call.Store().Run("UPDATE sessions SET knows_player = 1 WHERE token_hash = ?", call.Session.TokenHash);
    }
}

/// The game was ended in a match. Who was behind has lost it; who was not may start it again.
void SettleLeftMatch(Call& call)
{
    auto fixture = call.Asked<std::string>("fixture", {});
    const auto& started = call.Notes().Started;
    // Only a match in the notes of started ones counts; a fixture that isn't among them is passed
    // over. Without "isLosing" nothing is counted here either.
    auto left =
        std::find_if(started.begin(), started.end(), [&](const auto& match) { return match.Fixture == fixture; });
    if (!fixture.empty() && left != started.end() && call.Asked<bool>("isLosing", false)) {
        CountMatch(call, *left, CanceledResult());
    }
}

// The dealing itself changes the player; here the game only learns of what was added this time,
// one message each, so offers dealt earlier are not told again.
void DealSpecialOffers(Call& call)
{
    NewOffers added = PlayerDataUtility::DealSpecialOffers(call.Player(), call.Tables, call.CalendarNow(), call.Random);
    for (const SpecialOfferInfo& offer : added.Offers) {
        JsonDictionary message{
            {"productId", offer.ProductId}, {"expTime", offer.ExpirationTimestamp}, {"limit", offer.Limit}};
        if (offer.DynamicReward) {
            message["dynamicReward"] = ToJson(*offer.DynamicReward);
        }
        call.Tell("IAPOffer", std::move(message));
    }
    for (const IAPDiscountInfo& discount : added.Discounts) {
        call.Tell("IAPDiscount", {{"Data", ToJson(discount)}});
    }
    for (const IAPPriceInfo& price : added.Prices) {
        call.Tell("IAPPrice", {{"Data", ToJson(price)}});
    }
}

// The order matters: whatever may change the player or leave him a message runs before the
// document is taken, so that the answer can show it. The link is looked up anew each time, because
// Accounts keeps it and the profile only has a copy.
Json GetUserData(Call& call)
{
    PlayerData& player = call.Player();
    player.FacebookId = call.Server.Accounts.FindLink(call.UserId, "facebook");
    SettleLeftMatch(call);
    NoteVersion(call);
    NoteSession(call);
    PlayerDataUtility::RemoveIrrelevantDiscounts(player, call.Tables, call.Now);
    PlayerDataUtility::VerifyLevelUpStatistics(player, call.Tables, call.Now);
    DealSpecialOffers(call);
    UpdateMembership(call);
    UpdateRankings(call);
    Json document = call.TakeDocument("GetUserData_v2");
    AddPlayers(call, document);
    return document;
}

/// Which regional ranking he sees. Without one it is the world's.
Json SetRegion(Call& call)
{
    auto region = call.Asked<std::string>("Region", {});
    auto flag = call.Tables.GetFlagForRegion(region);
    bool hasRanking = flag && call.Server.World.HasRanking(flag->Id);
    call.Player().RegionForLeaderboard = hasRanking ? region : std::string();
    // The answer names what was kept, so an unknown region comes back empty.
    return JsonDictionary{{"Locality", call.Player().RegionForLeaderboard}};
}

Json SetPlayerFlag(Call& call)
{
    auto flag = call.Tables.FindFlag(call.Asked<std::string>("flag"));
    if (!flag) {
        throw Refusal(ResponseStatus::UnknownPurchaseItem, "No such flag");
    }
    PlayerDataUtility::ChangeFlag(call.Player(), flag, call.Tables, call.Now);
    return {};
}

/// What he doesn't own stays as it was.
Json SetAppearance(Call& call)
{
    PlayerDataUtility::Wear(call.Player(), FromJson<Appearance>(call.Arguments), call.Tables);
    return {};
}

/// What the server has issued can be lost, but not added.
template <class Offers>
void KeepIssued(Offers& offers, const Offers& issued)
{
    // The kept offers are copied from the issued ones, not from the game's, so their terms stay
    // the server's. Issued A and B, returned B and C: B remains, A is dropped and C ignored.
    Offers kept;
    for (const auto& offer : issued) {
        if (offers.ContainsKey(offer.ProductId)) {
            kept.Add(offer);
        }
    }
    offers = std::move(kept);
}

Json SetHints(Call& call)
{
    constexpr size_t longest = 64 * 1024;
    // Read twice: first as plain JSON to check form and length, then as hints.
    auto json = call.Asked<Json>("Hints");
    if (!json.AsDictionary() || json.Write().size() > longest) {
        throw Refusal(ResponseStatus::ParamsNotDefined, "The hints are no record, or too long");
    }
    auto hints = call.Asked<HintsData>("Hints");
    HintsData& known = call.Player().Hints;
    // Both lists must be compared with the known hints before these are overwritten below.
    KeepIssued(hints.IAPDiscounts, known.IAPDiscounts);
    KeepIssued(hints.IAPPrices, known.IAPPrices);
    known = std::move(hints);
    return {};
}

/// For the question which of two profiles to keep.
Json FindPlayersWithLogin(Call& call)
{
    // Counted before any look-up and once per call, though two names are asked. With 100 at once
    // and 10 a minute, an address that has used up its hundred gets one more every 6 seconds.
    call.Server.Limits.AskedLogins.Count(call.Session.Address, call.Now);
    // A log-in that is missing or unknown gives an empty name, not an error.
    auto nameOf = [&call](std::string_view key) {
        return call.Server.Database.Open()
            ->Find<std::string>(
                "SELECT players.name FROM players JOIN users ON users.id = players.id WHERE users.name = ?",
                call.Asked<std::string>(key, {}))
            .value_or(std::string());
    };
    return JsonDictionary{{"FirstName", nameOf("FirstLogin")}, {"SecondName", nameOf("SecondLogin")}};
}

Json FindLinkedPlayer(Call& call)
{
    auto id = call.Asked<std::string>("ID", call.Asked<std::string>("Id", {}));
    // The left join still finds a linked user who has no player yet, with an empty name; an inner
    // join would make the account look unlinked. Without a link, id and name are both empty.
    auto linked = call.Server.Database.Open()->Find<std::string, std::string>(
        "SELECT links.user_id, COALESCE(players.name, '') FROM links LEFT JOIN players ON players.id = links.user_id "
        "WHERE service = ? AND account = ?",
        call.Asked<std::string>("AuthType"), id);
    auto [linkedId, linkedName] = linked.value_or(std::tuple<std::string, std::string>());
    return JsonDictionary{{"LName", linkedName}, {"CName", call.Player().Name}, {"LID", linkedId}};
}

/// The player has just shown that the account is his.
Json UnlinkOldUser(Call& call)
{
    auto service = call.Asked<std::string>("AuthType");
    std::string account = call.Server.Accounts.CheckService(service, call.Asked<Json>("AuthData"));
    // Removes the link whichever user has it, so that Link no longer refuses the account. The user
    // who had it stays, with his passwords and his other links.
    call.Store().Run("DELETE FROM links WHERE service = ? AND account = ?", service, account);
    return {};
}

/// What was bought for money stays.
Json ResetUser(Call& call)
{
    // Refers to the living player, so everything to be kept has to be copied before ReplacePlayer.
    const PlayerData& old = call.Player();
    auto player = PlayerDataUtility::CreateNewPlayer(call.UserId, old.PlayerCharacterParams.Character, call.Tables,
                                                     call.Now, call.Random);
    player->FacebookId = old.FacebookId;
    player->IsDeveloper = old.IsDeveloper;
    PlayerCurrency& wallet = player->Currency;
    const PlayerCurrency& before = old.Currency;
    wallet.PremiumStatusId = before.PremiumStatusId;
    wallet.PremiumStatusExpirationTime = before.PremiumStatusExpirationTime;
    wallet.UnlimitedGameplayEndTime = before.UnlimitedGameplayEndTime;
    wallet.PremiumBoostExpirationTime = before.PremiumBoostExpirationTime;
    wallet.AllTournaments = before.AllTournaments;
    wallet.TournamentMonthSubscriptionStartData = before.TournamentMonthSubscriptionStartData;
    wallet.SeasonPass = before.SeasonPass;
    wallet.ReceivedFBLinkReward = before.ReceivedFBLinkReward;
    ForgetMembership(call);
    call.ReplacePlayer(std::move(player));
    // Empties the started matches too: one left before the reset can't be settled against the new
    // player.
    call.Notes() = {};
    call.ConfirmAllMessages();
    call.Store().Run("DELETE FROM names WHERE player_id = ?", call.UserId);
    return {};
}

/// Only this session lives on for an hour: its answer may get lost, and it will log out.
Json DeleteUserAccount(Call& call)
{
    ForgetMembership(call);
    Database& store = call.Store();
    const std::string& id = call.UserId;
    const std::string& session = call.Session.TokenHash;
    store.Run("DELETE FROM sessions WHERE user_id = ? AND token_hash <> ?", id, session);
    // FindSession refuses once more than SessionLength has passed since last_use. Set back by that
    // length less an hour, the session ends in an hour. Its last_use is then more than a day old,
    // which would normally renew it, but the renewal asks for the user's row, and that goes with
    // the next statement.
    store.Run("UPDATE sessions SET last_use = ? WHERE token_hash = ?",
              call.Now - Accounts::SessionLength + TimeUtility::HourLength, session);
    store.Run("DELETE FROM users WHERE id = ?", id);
    store.Run("DELETE FROM links WHERE user_id = ?", id);
    store.Run("DELETE FROM installations WHERE user_id = ?", id);
    // Must come before the topics are deleted, since it finds the push tokens through them.
    store.Run("DELETE FROM last_news WHERE push_token IN (SELECT push_token FROM topics WHERE user_id = ?)", id);
    store.Run("DELETE FROM topics WHERE user_id = ?", id);
    store.Run("DELETE FROM hourly_tables WHERE player_id = ?", id);
    store.Run("DELETE FROM names WHERE player_id = ?", id);
    store.Run("DELETE FROM friends WHERE player_id = ?", id);
    store.Run("DELETE FROM entries WHERE player_id = ?", id);
    store.Run("DELETE FROM messages WHERE player_id = ?", id);
    store.Run("DELETE FROM log WHERE player_id = ?", id);
    call.Server.Files.ForgetAllOf(id);
    call.RemovePlayer();
    return {};
}

} // namespace

// The names are those that games put into their requests. Only FindPlayersWithLogin is open to
// anybody, so it limits its calls by address.
void AddAccountFunctions(FunctionTable& table)
{
    table.Add("GetUserData_v2", GetUserData, Caller::Player, AnswerForm::Anew);
    table.Add("SetRegion", SetRegion);
    table.Add("SetPlayerFlag_V2", SetPlayerFlag);
    table.Add("SetAppearance", SetAppearance);
    table.Add("SetHints", SetHints);
    table.Add("FindPlayersWithLogin", FindPlayersWithLogin, Caller::Anybody);
    table.Add("FindLinkedPlayer", FindLinkedPlayer);
    table.Add("UnlinkOldUser", UnlinkOldUser);
    table.Add("ResetUser", ResetUser);
    table.Add("DeleteUserAccount", DeleteUserAccount);
}

} // namespace Orvanne::Kestrune
