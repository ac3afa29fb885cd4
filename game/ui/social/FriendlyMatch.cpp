/*
 * Finds a player by his ID, closes all windows and starts a friendly match against him, run
 * together as one Operation.
 */
#include "game/ui/social/FriendlyMatch.h"

#include "game/player/PeopleCommands.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

Task<> Start(std::string playerId, FriendlyMatchType type)
{
    Task<std::shared_ptr<PlayerData>> finding = Commands::FindPlayer(std::move(playerId));
    std::shared_ptr<PlayerData> opponent = co_await finding;
    // Comes after the search, so the windows stay open when that throws.
    UIManager::CloseAllWindows();
    Grid::SEC()->StartFriendlyMatch(opponent, type);
}

} // namespace

Task<> StartFriendlyMatch(std::string playerId, FriendlyMatchType type)
{
    Task<bool> starting = Operation("Friendly match", Start(std::move(playerId), type));
    co_await starting;
}

} // namespace Orvanne::Kestrune
