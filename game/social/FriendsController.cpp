/*
 * Gathers profiles of people for the player: friends from the social network, recent opponents,
 * and names searched on the server. The last two first build a list of ids and hand it to
 * `GetPlayers`, which turns ids into profiles and passes over those that fail. Failures of the
 * network or the search itself reach the caller.
 */
#include "game/social/FriendsController.h"

#include "game/backend/IFacebookService.h"
#include "game/core/Log.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/PeopleCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

Task<FriendsController::People> FriendsController::GetFriends()
{
    People friends;
    IFacebookService& network = Grid::Facebook();
    if (network.IsLoggedIn() && network.IsLinked()) {
        Task<std::vector<IngameFriendInfo>> asked = network.GetFriendsAsync();
        std::vector<IngameFriendInfo> found = co_await asked;
        for (const IngameFriendInfo& one : found) {
            friends.push_back(one.UserData);
        }
    }
    co_return friends;
}

Task<FriendsController::People> FriendsController::GetAcquaintances()
{
    const PlayerData& player = Player();
    std::vector<std::string> ids;
    for (const std::shared_ptr<LeagueFixtures>& match : player.Statistics.LastMatches) {
        // The opponent is whichever of the two ids isn't the player's. Unrated matches and empty
        // ids are left out, and each opponent is taken once: matches against x, y and x again give
        // x, y.
        const std::string& opponent = match->playerID_0 == player.ID ? match->playerID_1 : match->playerID_0;
        if (IsRatedMatchType(match->MType) && !opponent.empty() &&
            std::find(ids.begin(), ids.end(), opponent) == ids.end()) {
            ids.push_back(opponent);
        }
    }
    return GetPlayers(std::move(ids));
}

Task<FriendsController::People> FriendsController::FindPlayersByName(std::string name)
{
    constexpr size_t most = 10;
    RequestMessage request("FindPlayersByName", {{"Name", name}});
    Task<ResponseMessage<std::vector<std::string>>> asked =
        Grid::PLC()->Ask<std::vector<std::string>>(std::move(request));
    ResponseMessage<std::vector<std::string>> answer = co_await asked;
    std::vector<std::string>& ids = answer.Data;
    // The player is taken out before the cut, so eleven hits with him among them still give ten
    // others. The minimum keeps `resize` from filling a shorter list with empty ids.
    std::erase(ids, Player().ID);
    ids.resize(std::min(ids.size(), most));
    Task<People> finding = GetPlayers(std::move(ids));
    co_return co_await finding;
}

Task<FriendsController::People> FriendsController::GetPlayers(std::vector<std::string> ids)
{
    // All profiles are asked for before the first is awaited, so the waits overlap. Awaiting them
    // in turn keeps the order of the ids.
    std::vector<Task<std::shared_ptr<PlayerData>>> profiles;
    for (const std::string& id : ids) {
        profiles.push_back(Commands::FindPlayer(id, true));
    }
    People people;
    for (const auto& profile : profiles) {
        try {
            people.push_back(co_await profile);
        } catch (const std::exception& error) {
            Log::Write(LogCategory::General, "Somebody was found who has no profile: {0}", error.what());
        }
    }
    co_return people;
}

} // namespace Orvanne::Kestrune
