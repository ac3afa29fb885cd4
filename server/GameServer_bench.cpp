/*
 * Measures what whole requests cost the server, calling `GameServer::Handle` directly, with no
 * network between. `OpenServer` keeps a real server in a temporary folder and lends one clock,
 * `Now`, to it and to the fake games. `FirstMatch` times a new player's way up to a saved match;
 * `GetProfile` signs up once, outside the timed loop, and then times one request over and over.
 */
#include "game/core/TimeUtility.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "server/GameServer.h"
#include "server/accounts/Secrets.h"
#include "server/testing/FakeGame.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

class OpenServer
{
public:
    // Members are made in the order of their declaration, so `Now` and `_folder` are ready when
    // `_server` is given them.
    OpenServer()
        : _folder(std::filesystem::temp_directory_path() / ("server-bench-" + Secrets::NewToken().substr(0, 12))),
          _server({.Folder = _folder, .Clock = [this] { return Now; }})
    {
    }
    ~OpenServer() { std::filesystem::remove_all(_folder); }

    // The game asks the server and the clock through `this`, so it must not outlive this object.
    FakeGame NewGame()
    {
        return {[this](const CloudRequest& request) { return _server.Handle(request); }, [this] { return Now; }};
    }

    int64_t Now = TimeUtility::UnixTimeStampNow();

private:
    std::filesystem::path _folder;
    GameServer _server;
};

/// A fresh game: log-in, profile, and a match from start to result.
void FirstMatch(benchmark::State& state)
{
    OpenServer server;
    int number = 0;
    for (auto _ : state) {
        FakeGame game = server.NewGame();
        // Names must be new in each round. The server stays the same, so its tables grow while
        // this runs.
        std::string name = "player " + std::to_string(++number);
        game.Send("POST", "sessions", JsonDictionary{{"name", name}, {"password", "not known yet"}});
        game.SignUp(name);
        Json profile = game.Ask("GetUserData_v2")["Data"];
        std::string fixture =
            PlayerData::ParseMember(profile, GameData::Instance())->CurrentLeague->GetNextFixture(game.Id)->id;
        game.Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", game.Id}});
        server.Now += 120'000;
        JsonDictionary result = FakeGame::MatchResult(7, 4);
        result["FixtureID"] = fixture;
        if (FakeGame::StatusOf(game.Ask("SavePlayedFixture", result)) != ResponseStatus::Ok) {
            state.SkipWithError("The match is not saved");
        }
    }
}
BENCHMARK(FirstMatch)->Unit(benchmark::kMillisecond);

void GetProfile(benchmark::State& state)
{
    OpenServer server;
    FakeGame game = server.NewGame();
    game.SignUp("lena");
    for (auto _ : state) {
        game.Ask("GetUserData_v2");
    }
}
BENCHMARK(GetProfile)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Orvanne::Kestrune
