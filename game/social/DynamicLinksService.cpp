/*
 * Makes the player's invitation link and reads the one that the game was opened with.
 * `InitDeepLink` subscribes to the profile's arrival, which starts the shortening in the
 * background; the result lands in a shared state. `GetInviteLink` can be asked at any time after
 * the profile is there, as it falls back on the long link.
 */
#include "game/social/DynamicLinksService.h"

#include "engine/net/Http.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"
#include "game/player/PlayerController.h"
#include "services/IDeepLinkService.h"

namespace Orvanne::Kestrune {

namespace {

struct State
{
    std::string shortLink;
    Subscription profile;
};

State& TheState()
{
    static ProcessState<State> state;
    return *state;
}

std::string FullLink()
{
    return GameConfig::TheLinks().OrvanneUrl + "invite?id=" + Http::Escape(Player().ID);
}

Task<> ConstructInviteLinks()
{
    // An earlier link goes first, so that until the new one arrives, or if shortening fails,
    // `GetInviteLink` builds the long link from the current player's id.
    TheState().shortLink.clear();
    Task<std::string> asking = IDeepLinkService::Current().Shorten(FullLink());
    try {
        TheState().shortLink = co_await asking;
    } catch (const std::exception& error) {
        Log::Write(LogCategory::General, "The invitation keeps its long link: {0}", error.what());
    }
}

} // namespace

void DynamicLinksService::InitDeepLink()
{
    // The subscription is kept in the state so that it outlives this call.
    TheState().profile = PlayerController::PlayerDataInitialized.Add([](const auto&) { ConstructInviteLinks(); });
    if (std::string link = GetReceivedLink(); !link.empty()) {
        Log::Write(LogCategory::General, "The game was opened by {0}, an invitation of '{1}'", link, InviterOf(link));
    }
}

bool DynamicLinksService::CanInvite()
{
    return !GameConfig::TheLinks().OrvanneUrl.empty();
}

std::string DynamicLinksService::GetInviteLink()
{
    const std::string& link = TheState().shortLink;
    return link.empty() ? FullLink() : link;
}

std::string DynamicLinksService::GetReceivedLink()
{
    return IDeepLinkService::Current().ReceivedLink();
}

std::string DynamicLinksService::InviterOf(const std::string& link)
{
    std::string_view query = link;
    // Without a '?' this leaves nothing, and the result is empty. Otherwise each turn drops one
    // separator and takes a field: "?a=1&id=x" gives "a=1", then "id=x", and so "x".
    query.remove_prefix(std::min(query.find('?'), query.size()));
    while (!query.empty()) {
        query.remove_prefix(1);
        std::string_view field = query.substr(0, query.find('&'));
        query.remove_prefix(field.size());
        if (field.starts_with("id=")) {
            return Http::Unescape(field.substr(3));
        }
    }
    return {};
}

} // namespace Orvanne::Kestrune
