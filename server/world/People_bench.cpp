/*
 * Measures what the world's people cost a server: making the world, moving on to a new day,
 * writing profiles and answering whole requests. The first three work on `People` directly, while
 * the last goes through a `GameServer` with a fake game as its client. Days start from 357, by
 * when many places have changed hands.
 */
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "server/GameServer.h"
#include "server/accounts/Secrets.h"
#include "server/testing/FakeGame.h"
#include "server/world/PersonProfiles.h"

#include <benchmark/benchmark.h>

namespace Orvanne::Kestrune {
namespace {

People& World()
{
    static People world(GameData::Instance());
    return world;
}

/// Once, when the server starts.
void MakeWorld(benchmark::State& state)
{
    // Called ahead of the loop, so that its first call is not timed.
    GameData::Instance();
    for (auto _ : state) {
        // A new world each round, as a kept one would already know the day.
        People(GameData::Instance()).On(357);
    }
}
BENCHMARK(MakeWorld)->Unit(benchmark::kMillisecond);

void BeginWorldsNextDay(benchmark::State& state)
{
    int day = 357;
    for (auto _ : state) {
        World().On(++day);
    }
}
// The fixed count makes a run ask for days 358 to 407, each of them new to the world.
BENCHMARK(BeginWorldsNextDay)->Unit(benchmark::kMillisecond)->Iterations(50);

void WritePersonsDocument(benchmark::State& state)
{
    PersonProfiles profiles(World(), GameData::Instance(), "app://files/");
    // Holding the day keeps its people alive while their profiles are made.
    auto today = World().On(357);
    for (auto _ : state) {
        for (size_t place = 0; place < 100; ++place) {
            benchmark::DoNotOptimize(profiles.Make(today->All[place], 357)->Write());
        }
    }
    // Each round writes a hundred documents; this gives the rate for single ones.
    state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(WritePersonsDocument)->Unit(benchmark::kMicrosecond);

/// Whole requests, with everything around them.
void AskAboutPeople(benchmark::State& state, const char* function, JsonDictionary arguments)
{
    ServerSettings settings;
    // Part of a new token names the folder, so runs do not share their data.
    settings.Folder = std::filesystem::temp_directory_path() / ("tennis-bench-" + Secrets::NewToken().substr(0, 12));
    {
        GameServer server(settings);
        FakeGame game([&server](const CloudRequest& request) { return server.Handle(request); },
                      &TimeUtility::UnixTimeStampNow);
        game.SignUp("lena");
        game.Ask("GetUserData_v2");
        // Asked once untimed, so that first-time work stays out of the result.
        game.Ask(function, arguments);
        for (auto _ : state) {
            benchmark::DoNotOptimize(game.Ask(function, arguments));
        }
    }
    // The inner block has already ended the game and the server, so the folder goes after them.
    std::filesystem::remove_all(settings.Folder);
}
BENCHMARK_CAPTURE(AskAboutPeople, Ranking, "GetTop100Players_V2", {{"Local", "Global"}})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(AskAboutPeople, HourlyTable, "Get150HourlyLeaderboardPlayers", {{"Level", 1}})
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(AskAboutPeople, TrainingOpponent, "GetTrainingOpponent", {})->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(AskAboutPeople, Clans, "GetTopClans", {})->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Orvanne::Kestrune
