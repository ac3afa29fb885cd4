/*
 * Keeps the arena a player chose in the device's preferences, beside the league level he chose it
 * at, and puts it into a newly loaded profile while that level still holds.
 */
#include "game/player/HomeCourt.h"

#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"

namespace Orvanne::Kestrune {

namespace {

constexpr const char* CourtKey = "HomeCourt";
constexpr const char* LeagueKey = "HomeCourtLeague";

} // namespace

void HomeCourt::Choose(PlayerData& player, std::shared_ptr<const LocationInfo> location)
{
    UserPreferences::SetInt(CourtKey, location->Type);
    UserPreferences::SetInt(LeagueKey, player.LeagueLevel);
    UserPreferences::Save();
    player.CurrentArena = std::move(location);
}

void HomeCourt::LeaveForClan(PlayerData& player)
{
    // The league key may stay, since Restore stops at a missing court before it matters.
    UserPreferences::DeleteKey(CourtKey);
    UserPreferences::Save();
    if (!PlayerDataUtility::IsJoinedTournament(player)) {
        player.CurrentArena = player.LeagueArena(GameData::Instance());
    }
}

void HomeCourt::Restore(PlayerData& player)
{
    int chosen = UserPreferences::GetInt(CourtKey);
    // A court chosen at level 3 lapses at 4 and at 2, but its keys stay, so a return to 3 brings
    // it back.
    if (chosen == 0 || UserPreferences::GetInt(LeagueKey) != player.LeagueLevel) {
        return;
    }
    for (const auto& location : GameData::Instance().PlayableStadiums()) {
        if (location->Type == chosen && PlayerDataUtility::CanSelectLocaltion(player, *location)) {
            player.CurrentArena = location;
        }
    }
}

} // namespace Orvanne::Kestrune
