// Friends: those whom the player's account of the social network knows, and who play too.

#include "engine/data/JsonForm.h"
#include "game/data/profile/PlayerData.h"
#include "server/ServerSettings.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/PublicDocuments.h"
#include "server/relay/RelayIdentity.h"
#include "server/relay/RelayTicket.h"
#include "server/world/Names.h"
#include "server/world/World.h"

namespace Orvanne::Kestrune {

namespace {

Json SetSocialAccount(Call& call)
{
    constexpr size_t most = 5000;
    auto friends = call.Asked<Json>("friends", Json());
    const JsonDictionary* fields = friends.AsDictionary();
    const Json* data = fields ? fields->Find("data") : nullptr;
    const JsonList* list = data ? data->AsList() : nullptr;
    call.Store().Run("DELETE FROM friends WHERE player_id = ?", call.UserId);
    for (size_t i = 0; list && i < std::min(list->size(), most); ++i) {
        const JsonDictionary* entry = (*list)[i].AsDictionary();
        if (const Json* id = entry ? entry->Find("id") : nullptr) {
            call.Store().Run("INSERT INTO friends (player_id, account) VALUES (?, ?) ON CONFLICT DO NOTHING",
                             call.UserId, ToText(*id));
        }
    }
    return JsonDictionary();
}

Json GetFriends(Call& call)
{
    JsonList friends;
    auto found = call.Server.Database.Open()->List<std::string, std::string>(
        "SELECT links.user_id, links.account FROM friends CROSS JOIN links " // in this order: his are few
        "WHERE links.account = friends.account AND friends.player_id = ? AND links.service = 'facebook' AND "
        "links.user_id <> ? LIMIT 200",
        call.UserId, call.UserId);
    for (const auto& [id, account] : found) {
        if (auto player = call.FindPlayer(id)) {
            Json document = WritePublicDocument(*player);
            Json user = std::move((*document.AsDictionary())["UserData"]);
            (*user.AsDictionary())["FBID"] = account;
            friends.push_back(JsonDictionary{{"UserData", std::move(user)},
                                             {"ACData", player->Agent.PrimaryAcDataUrl},
                                             {"ACDataSec", player->Agent.SecondaryAcDataUrl}});
        }
    }
    return JsonDictionary{{"Friends", std::move(friends)}};
}

/// Their ids. Those whose names begin so, the best first, but a name that was written whole comes before all others.
Json FindPlayersByName(Call& call)
{
    constexpr size_t most = 20;
    std::string wanted = FoldName(call.Asked<std::string>("Name"));
    std::vector<std::tuple<bool, int, std::string>> found;
    if (wanted.empty()) {
        return JsonList();
    }
    auto today = call.Server.World.Today(call.Now);
    for (int place : today->FindByName(wanted)) {
        const Person& person = today->All[static_cast<size_t>(place)];
        found.emplace_back(FoldName(person.Name) == wanted, person.Rating, person.Id);
    }
    // Of very many the first in the alphabet, with him who is called just so.
    constexpr const char* last = "\U0010FFFF";
    for (const auto& [id, name, rating] : call.Server.Database.Open()->List<std::string, std::string, int>(
             "SELECT players.id, folded, rating FROM (SELECT player_id, folded FROM names WHERE "
             "folded COLLATE BINARY >= ? AND folded COLLATE BINARY < ? AND reserved_until IS NULL "
             "ORDER BY folded COLLATE BINARY LIMIT 200) AS found JOIN players ON players.id = player_id",
             wanted, wanted + last)) {
        found.emplace_back(name == wanted, rating, id);
    }
    std::sort(found.rbegin(), found.rend());
    JsonList ids;
    for (size_t i = 0; i < std::min(found.size(), most); ++i) {
        ids.emplace_back(std::get<std::string>(found[i]));
    }
    return ids;
}

/// For a match against somebody at another device: where they meet, by what the game recognises the place, and what
/// tells it there who the player is. Nothing where nobody can meet.
Json GetRelayTicket(Call& call)
{
    const ServerSettings& settings = call.Server.Settings;
    if (settings.RelayAddress.empty()) {
        return {};
    }
    RelayTicket ticket{call.UserId, call.Player().Name, call.IsDeveloper()};
    return JsonDictionary{{"Address", settings.RelayAddress},
                          {"Key", RelayIdentity(settings.RelayKey).PublicKey()},
                          {"Ticket", ticket.Seal(settings.RelayKey, call.Now)}};
}

} // namespace

void AddFriendFunctions(FunctionTable& table)
{
    table.Add("FB_SetUserInfo", SetSocialAccount, Caller::Player, AnswerForm::Bare);
    table.Add("GetUserFriends", GetFriends, Caller::Player, AnswerForm::Shown);
    table.Add("FindPlayersByName", FindPlayersByName, Caller::Player, AnswerForm::Shown);
    table.Add("GetRelayTicket", GetRelayTicket);
}

} // namespace Orvanne::Kestrune
