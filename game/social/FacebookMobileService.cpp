/*
 * Passes sign-in state and app events on to the social network's library, and finds friends by way
 * of the game's server. The friends take three requests in a row: the network's list, its delivery
 * to the server, and the question who of them plays. A failure in one of them ends the rest and
 * reaches whoever awaits the task.
 */
#include "game/social/FacebookMobileService.h"

#include "game/analytics/BackendLog.h"
#include "game/core/DictionaryReader.h"
#include "game/core/Log.h"
#include "game/core/LogSettings.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "services/ISocialNetwork.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

std::string FacebookMobileService::CurrentUserId() const
{
    return ISocialNetwork::Current().UserId();
}
void FacebookMobileService::Logout()
{
    ISocialNetwork::Current().LogOut();
}
void FacebookMobileService::OnAppResume()
{
    LogAppEvent("activate_app", {}, {});
}
bool FacebookMobileService::IsLinked() const
{
    return Grid::Backend().IsLinked("facebook");
}

Task<std::vector<IngameFriendInfo>> FacebookMobileService::GetFriendsAsync()
{
    // The network names everybody he knows; the server knows who of them plays.
    Task<JsonDictionary> loading = ISocialNetwork::Current().LoadFriends();
    JsonDictionary people = co_await loading;
    BackendLog::Send(LogEvent::facebook, "link", "set user info");
    Task<Json> telling = CloudClient::Current().Call("FB_SetUserInfo", std::move(people));
    // The delivery is awaited before `GetUserFriends` is asked, since the server can only match
    // people whom it has been told about.
    co_await telling;
    BackendLog::Send(LogEvent::facebook, "link", "complete");

    std::vector<IngameFriendInfo> friends;
    // Checked after the delivery, so the server gets the list even when the profile isn't linked;
    // the result is then empty.
    if (!PlayerDataUtility::IsLinkedToFacebook(Player())) {
        co_return friends;
    }
    Task<ResponseMessage<>> asking = Grid::PLC()->Ask("GetUserFriends");
    ResponseMessage<> answer = co_await asking;
    // An answer without a "Friends" list counts as no friends, not as an error.
    if (const JsonList* found = DictionaryReader::ReadList(ExpectDictionary(answer.Data), "Friends")) {
        for (const Json& one : *found) {
            friends.push_back({PlayerData::Parse(one, false, false, GameData::Instance())});
        }
    }
    co_return friends;
}

void FacebookMobileService::LogAppEvent(std::string_view eventName, std::optional<float> value,
                                        const JsonDictionary& parameters)
{
    JsonDictionary all = parameters;
    if (value) {
        // Written after the copy of the parameters, so it replaces a parameter that is also called
        // "value".
        all["value"] = *value;
    }
    if (LogSettings::DebugFacebookEvents) {
        Log::Write(LogCategory::Facebook, "{0} {1}", eventName, Json(all).Write());
    }
    ISocialNetwork::Current().LogEvent(eventName, all);
}

} // namespace Orvanne::Kestrune
