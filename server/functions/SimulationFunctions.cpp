// Matches between the agents of real players, played by a game without a screen.

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "server/accounts/Secrets.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/SimulatedFixtures.h"

namespace Orvanne::Kestrune {

namespace {

/// Neighbours in rating play each other.
Json GenerateFixtures(Call& call)
{
    constexpr int leagueCount = 10;
    auto levels = call.Asked<std::vector<int32_t>>("Groups", {});
    auto label = call.Asked<std::string>("Label", {});
    // Counts matches per league, not players: at most 1000 matches, from 2000 players. Zero or
    // less makes none.
    int limit = Clamp(call.Asked<int32_t>("Limit"), 0, 1000);
    Database& store = call.Store();
    for (int level = 1; level <= leagueCount; ++level) {
        // An empty Groups means all leagues. Numbers outside 1 to 10 have no effect, because the
        // loop never reaches them.
        if (!levels.empty() && std::find(levels.begin(), levels.end(), level) == levels.end()) {
            continue;
        }
        auto players = store.List<std::string>("SELECT id FROM players WHERE league = ? ORDER BY rating DESC LIMIT ?",
                                               level, 2 * limit);
        // Takes the list in pairs from the top: of five players the first meets the second, the
        // third meets the fourth, and the fifth sits out. Adding to i, instead of subtracting from
        // size(), keeps an empty list from wrapping around.
        for (size_t i = 0; i + 1 < players.size(); i += 2) {
            // The prefix is what IsSimulatedFixture and FindPlayedSimulation recognize these ids
            // by, so it has to stay the same in all three.
            store.Run("INSERT INTO simulated_fixtures (id, label, player_0, player_1, is_played, time) "
                      "VALUES (?, ?, ?, ?, 0, ?)",
                      "simulated." + Secrets::NewToken().substr(0, 16), label, players[i], players[i + 1], call.Now);
        }
    }
    return {};
}

/// In the form of a league that holds them all.
Json GetServerPlayFixtures(Call& call)
{
    auto label = call.Asked<std::string>("Label", {});
    // Built for the answer only; nothing here stores it.
    League league;
    league.ID = "simulated." + label;
    league.StartSeasonTimestamp = call.Now;
    league.DayLengthMs = TimeUtility::DayLength;
    // The oldest unplayed ones come first, 100 at a time. The rest move up as results mark these
    // as played.
    for (auto& [id, first, second] : call.Store().List<std::string, std::string, std::string>(
             "SELECT id, player_0, player_1 FROM simulated_fixtures WHERE label = ? AND is_played = 0 ORDER BY time "
             "LIMIT 100",
             label)) {
        auto fixture = std::make_shared<LeagueFixtures>(first, second, MatchTypes::Server);
        fixture->id = id;
        // Each match gets a day of its own. The size is read before the push, so the first gets
        // day 1 and the last gets the number that maxDays takes below.
        fixture->day = static_cast<int32_t>(league.Fixtures.size()) + 1;
        league.Fixtures.push_back(std::move(fixture));
        for (const std::string& playerId : {first, second}) {
            // A player of several matches is loaded and listed once. One who can't be found isn't
            // listed.
            if (auto player = league.FindLeaguePlayer(playerId) ? nullptr : call.FindPlayer(playerId)) {
                league.LeaguePlayers.push_back({playerId, std::move(player)});
            }
        }
    }
    league.maxDays = static_cast<int32_t>(league.Fixtures.size());
    return league.Write();
}

} // namespace

bool IsSimulatedFixture(Call& call, const std::string& id)
{
    // The prefix and the account are tested first, so ordinary match ids never cost a query.
    return id.starts_with("simulated.") && call.IsServiceAccount() &&
           call.Store().Find<int>("SELECT 1 FROM simulated_fixtures WHERE id = ? AND is_played = 0", id);
}

// The id must be in the table, since the row is used without a test; IsSimulatedFixture is the
// check to make before. Both players' statistics change, but no rating does.
void SaveSimulatedResult(Call& call, const std::string& id, bool isFirstWinner)
{
    auto [first, second] = *call.Store().Find<std::string, std::string>(
        "SELECT player_0, player_1 FROM simulated_fixtures WHERE id = ?", id);
    call.Store().Run("UPDATE simulated_fixtures SET is_played = 1 WHERE id = ?", id);
    for (const std::string& playerId : {first, second}) {
        call.ChangePlayer(playerId, "Simulation", [&](PlayerData& player) {
            ++player.Statistics.MatchesPlayedAgentVsAgent;
            // Adds 1 for the winner and 0 for the loser. If the second has won, the first gives
            // true == false, so 0, and the second gives false == false, so 1.
            player.Statistics.MatchesWonAgentVsAgent += (playerId == first) == isFirstWinner;
        });
    }
}

// The counterpart of IsSimulatedFixture: it finds a match only once SaveSimulatedResult has marked
// it. The fixture is built anew from the two ids and carries no score.
std::shared_ptr<LeagueFixtures> FindPlayedSimulation(Call& call, const std::string& id)
{
    if (!id.starts_with("simulated.") || !call.IsServiceAccount()) {
        return nullptr;
    }
    auto players = call.Store().Find<std::string, std::string>(
        "SELECT player_0, player_1 FROM simulated_fixtures WHERE id = ? AND is_played = 1", id);
    if (!players) {
        return nullptr;
    }
    auto& [first, second] = *players;
    auto fixture = std::make_shared<LeagueFixtures>(first, second, MatchTypes::Server);
    fixture->id = id;
    return fixture;
}

// A developer makes the matches, and the service account fetches them to play.
void AddSimulationFunctions(FunctionTable& table)
{
    table.Add("GenerateFixturesForGroupListWithLabel", GenerateFixtures, Caller::Developer);
    table.Add("GetServerPlayFixtures", GetServerPlayFixtures, Caller::ServiceAccount);
}

} // namespace Orvanne::Kestrune
