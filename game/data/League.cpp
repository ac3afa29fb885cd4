/*
 * Searches the participants and fixtures of a league and builds season ids. The searches are
 * linear and give null when nothing fits; FindPlayerData goes through FindLeaguePlayer and passes
 * its null on.
 */
#include "game/data/League.h"

#include "engine/data/Format.h"
#include "game/data/LeagueFixtures.h"

#include <algorithm>
#include <cmath>

namespace Orvanne::Kestrune {

// The pointer leads into LeaguePlayers itself, so it is no longer valid once that vector
// reallocates.
const LeaguePlayer* League::FindLeaguePlayer(std::string_view playerId) const
{
    auto found = std::find_if(LeaguePlayers.begin(), LeaguePlayers.end(),
                              [&](const LeaguePlayer& player) { return player.ID == playerId; });
    return found == LeaguePlayers.end() ? nullptr : &*found;
}

std::shared_ptr<PlayerData> League::FindPlayerData(std::string_view playerId) const
{
    const LeaguePlayer* player = FindLeaguePlayer(playerId);
    return player ? player->PlayerData : nullptr;
}

std::shared_ptr<LeagueFixtures> League::FindFixture(std::string_view id) const
{
    auto found = std::find_if(Fixtures.begin(), Fixtures.end(), [&](const auto& fixture) { return fixture->id == id; });
    return found == Fixtures.end() ? nullptr : *found;
}

// The order of Fixtures decides what is next: the first unplayed one with the player as playerID_0
// is taken, without a look at the day.
std::shared_ptr<LeagueFixtures> League::GetNextFixture(std::string_view playerId) const
{
    auto next = std::find_if(Fixtures.begin(), Fixtures.end(), [&](const auto& fixture) {
        return fixture->status == FixtureState::NotPlayed && fixture->playerID_0 == playerId;
    });
    return next == Fixtures.end() ? nullptr : *next;
}

// The float steps are part of the id. A start of 1700000100000 gives 17000000, where exact
// arithmetic would give 17000001, so a change to double or integers would name the same season
// differently.
std::string League::SeasonIdOf(std::string_view owner, int64_t start)
{
    // The server counts with floats too.
    return Format("{0}.{1}", owner, static_cast<int64_t>(std::nearbyint(static_cast<float>(start) / 100000.0f)));
}

} // namespace Orvanne::Kestrune
