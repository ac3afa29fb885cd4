// Names of players: nobody bears one that somebody else has, and none is rude.

#include "game/core/CharSetHelper.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "server/accounts/Secrets.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/world/World.h"

namespace Orvanne::Kestrune {

namespace {

std::string Trimmed(const std::string& name)
{
    size_t first = name.find_first_not_of(' ');
    return first == name.npos ? std::string() : name.substr(first, name.find_last_not_of(' ') + 1 - first);
}

bool IsClean(Call& call, const std::string& name)
{
    static const CharSet letters = CharSetHelper::CreatWhiteList();
    constexpr size_t longest = 20;
    std::u32string text = DecodeText(name);
    return PlayerDataUtility::IsValidPlayerName(name) && text.size() <= longest &&
           std::all_of(text.begin(), text.end(), [](char32_t c) { return letters.Contains(c); }) &&
           !call.Server.World.People().Forbidden().IsRude(name);
}

bool IsFree(Call& call, const std::string& folded)
{
    return call.Server.World.People().IsNameFree(folded, People::DayOf(call.Now)) &&
           !call.Server.Database.Open()->Find<int>("SELECT 1 FROM names WHERE folded = ? AND player_id <> ? AND "
                                                   "(reserved_until IS NULL OR reserved_until > ?)",
                                                   folded, call.UserId, call.Now);
}

/// What is reserved for him until then at most. Nobody keeps all names that he can think of from others.
void GiveBack(Call& call, int64_t until)
{
    call.Store().Run("DELETE FROM names WHERE player_id = ? AND reserved_until <= ?", call.UserId, until);
}

/// `until`: none is for good.
void Take(Call& call, const std::string& name, std::optional<int64_t> until)
{
    call.Store().Run("INSERT INTO names (folded, player_id, reserved_until, since) VALUES (?, ?, ?, ?) "
                     "ON CONFLICT (folded) DO UPDATE SET player_id = excluded.player_id, "
                     "reserved_until = excluded.reserved_until, since = excluded.since",
                     FoldName(name), call.UserId, until, call.Now);
}

/// Anna, or what is like her when somebody else is called so.
std::string Suggest(Call& call)
{
    std::string wanted;
    for (const char* key : {"triedName", "socialName"}) {
        std::string name = Trimmed(call.Asked<std::string>(key, {}));
        if (IsClean(call, name)) {
            if (IsFree(call, FoldName(name))) {
                return name;
            }
            wanted = wanted.empty() ? name : wanted;
        }
    }
    return call.Server.World.People().SuggestName(wanted, Fate(Secrets::NewToken()),
                                                  [&call](const std::string& folded) { return IsFree(call, folded); });
}

/// The game takes it at once, and sets it a little later.
Json GenerateName(Call& call)
{
    constexpr int64_t reserved = 10 * TimeUtility::MinuteLength;
    call.Store(); // what is free stays free
    if (IsFree(call, FoldName(Trimmed(call.Asked<std::string>("triedName", {}))))) {
        call.Arguments.Remove("triedName"); // he could have it, and wants another one
    }
    std::string name = Suggest(call);
    GiveBack(call, call.Now + reserved); // the last suggestion
    Take(call, name, call.Now + reserved);
    return JsonDictionary{{"name", name}};
}

Json ValidateName(Call& call)
{
    std::string tried = Trimmed(call.Asked<std::string>("triedName", {}));
    bool isGood = IsClean(call, tried) && IsFree(call, FoldName(tried));
    return JsonDictionary{{"name", isGood ? tried : Suggest(call)}};
}

Json SetName(Call& call)
{
    PlayerData& player = call.Player();
    std::string name = Trimmed(call.Asked<std::string>("Name"));
    if (name != player.Name) {
        if (!IsClean(call, name)) {
            throw Refusal(ResponseStatus::BadPlayerName, "No player may be called so");
        }
        call.Store(); // what is free stays free
        if (!IsFree(call, FoldName(name))) {
            throw Refusal(ResponseStatus::PlayerNameTaken, "Somebody else is called so");
        }
        // The old one stays his for a while, and no older one: others know him by it.
        constexpr int64_t remembered = 60 * TimeUtility::DayLength;
        GiveBack(call, call.Now + remembered);
        call.Store().Run("UPDATE names SET reserved_until = ? WHERE player_id = ? AND reserved_until IS NULL",
                         call.Now + remembered, call.UserId);
        Take(call, name, std::nullopt);
        player.Name = name;
        player.Client.HasChangedName |= !call.Asked<bool>("tutorial", false);
        PlayerDataUtility::SupplyTestAccount(player);
    }
    return JsonDictionary{{"Locality", player.RegionForLeaderboard}};
}

} // namespace

void AddNameFunctions(FunctionTable& table)
{
    table.Add("GeneratePlayerName", GenerateName);
    table.Add("ValidatePlayerName", ValidateName);
    table.Add("SetPlayerName", SetName);
}

} // namespace Orvanne::Kestrune
