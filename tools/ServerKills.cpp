// Whether the server keeps its promises when it is killed at any moment, while players win matches and spend coins:
//
//     serverkills [--kills 200] [--clients 20] [--port 8196]
//     serverkills --database new [--servers 3]
//     serverkills --database postgresql://… [--servers 3]
//     serverkills --judged --kills 40 [--clients 40] [--database …]
//
// It starts the program `server` beside it with a new world, or several that share one: then their ways to the database
// break too, and a new database is killed like the servers. Each player counts what he was told, and asks again when no
// answer comes. In the end, and after each of his matches, the server must have just that: nothing lost, nothing twice,
// and each wallet the sum of its entries.
//
// Those are developers, who play faster than life, and whose matches nobody judges. With --judged they are ordinary
// players who claim matches that they haven't played: the servers' referees must find out all of them, and take back
// what they have to, once.

#include "engine/math/Random.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/replay/MatchBuild.h"
#include "game/replay/MatchDeeds.h"
#include "tools/server/ServerGroup.h"
#include "tools/server/WebGame.h"

#include <atomic>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

std::atomic<int> matches = 0;
std::atomic<int> repeats = 0;
std::atomic<int> faults = 0;

void Expect(const std::string& player, const char* what, int64_t told, int64_t found)
{
    if (told != found) {
        ++faults;
        std::printf("%s: was told of %lld %s, and has %lld\n", player.c_str(), static_cast<long long>(told), what,
                    static_cast<long long>(found));
    }
}

class Player
{
public:
    Player(int number, const Tools::ServerGroup& servers)
        : _game(servers.Port(), servers.Count(), number), _random(number)
    {
        _game.SignUp("player " + std::to_string(number));
    }

    void Play(const std::atomic<bool>& isOver)
    {
        auto profile = LogIn();
        _coins = profile->Currency.GoldCoins;
        while (!isOver) {
            Ask("Dev_SetEnergy", {{"energy", 5}});
            Ask("OnFriendlyStarted", {});
            --_coins;
            std::string fixture = profile->CurrentLeague->GetNextFixture(_game.Id)->id;
            Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", _game.Id}});
            JsonDictionary result = FakeGame::MatchResult(7, _random.Range(0, 6));
            result["FixtureID"] = fixture;
            JsonDictionary answer = Ask("SavePlayedFixture", result);
            AddCoins(FakeGame::At(answer["Data"], "reward"));
            ++_played;
            ++matches;
            profile = LogIn();
            Compare(*profile);
        }
        repeats += _game.Repeats();
    }

    /// For as long as he has balls. Each match takes the time that it would.
    void PlayJudged()
    {
        auto profile = LogIn();
        _coins = profile->Currency.GoldCoins;
        for (int balls = profile->Currency.Energy; balls > 0; --balls) {
            const JsonDictionary found = Ask("GetLeagueOpponent", {});
            const Json& opponent = FakeGame::At(FakeGame::At(*found.Find("Data"), "opponentData"), "UserData");
            std::string fixture = profile->CurrentLeague->GetNextFixture(_game.Id)->id;
            Ask("OnFixtureStarted", {{"FixtureID", fixture}, {"OpponentID", FakeGame::At(opponent, "ID")}});
            std::this_thread::sleep_for(std::chrono::seconds(26));
            JsonDictionary result = FakeGame::MatchResult(7, 0);
            result["FixtureID"] = fixture;
            result["MatchTime"] = 20;
            result["Deeds"] = MadeUpDeeds();
            AddCoins(FakeGame::At(Ask("SavePlayedFixture", result)["Data"], "reward"));
            ++_played;
            ++matches;
            profile = LogIn();
        }
        repeats += _game.Repeats();
    }
    /// When all are judged.
    void CompareJudged(Database& tables)
    {
        auto [reported, takenBack] = *tables.Find<int, int64_t>(
            "SELECT COUNT(*), COALESCE(SUM(CASE WHEN verdict = 'refuted' AND report = '' THEN coins ELSE 0 END), 0) "
            "FROM match_reports WHERE player_id = ?",
            _game.Id);
        Expect(_game.Name, "matches to be judged", _played, reported);
        auto profile = LogIn();
        _coins -= takenBack;
        Compare(*profile);
    }

private:
    /// He has stood there and done nothing.
    static Json MadeUpDeeds()
    {
        MatchDeeds deeds;
        deeds.Build = MatchBuild::Id();
        deeds.Arena = GameData::Instance().DefaultArena->Type;
        deeds.Actions = {{0.0f, static_cast<float>(ActionsType::NewServe)}};
        return ToJson(deeds);
    }
    std::shared_ptr<PlayerData> LogIn()
    {
        return PlayerData::ParseMember(Ask("GetUserData_v2", {{"fixture", ""}, {"isLosing", false}})["Data"],
                                       GameData::Instance());
    }
    JsonDictionary Ask(const std::string& function, JsonDictionary arguments)
    {
        JsonDictionary answer = _game.Ask(function, std::move(arguments));
        if (FakeGame::StatusOf(answer) != ResponseStatus::Ok) {
            ++faults;
            std::printf("%s: %s\n", function.c_str(), Json(answer).Write().substr(0, 300).c_str());
        }
        const Json* messages = answer.Find("Messages");
        for (const Json& message : messages ? *messages->AsList() : JsonList()) {
            AddCoins(FakeGame::At(message, "reward"));
        }
        return answer;
    }
    void AddCoins(const Json& reward) { _coins += ToInteger(FakeGame::At(reward, "coins"), 0, 1'000'000); }
    void Compare(const PlayerData& profile)
    {
        Expect(_game.Name, "coins", _coins, profile.Currency.GoldCoins);
        Expect(_game.Name, "matches", _played, profile.Statistics.LeagueMatchesPlayed);
        _coins = profile.Currency.GoldCoins; // once is enough
    }

    Tools::WebGame _game;
    UniformRandom _random;
    int64_t _coins = 0;
    int _played = 0;
};

void CompareEntries(const std::string& address)
{
    Database database(address);
    for (auto& [id, text, coins, premium] : database.List<std::string, std::string, int64_t, int64_t>(
             "SELECT players.id, players.document, SUM(coins), SUM(premium) FROM players "
             "JOIN entries ON entries.player_id = players.id GROUP BY players.id")) {
        auto profile = PlayerData::ParseMember(Json::Parse(text), GameData::Instance());
        Expect(id, "coins in all entries", coins, profile->Currency.GoldCoins);
        Expect(id, "premium coins in all entries", premium, profile->Currency.PremiumCoins);
    }
}

/// Until no match waits. Those whose referee was killed with his server aren't played again for a day.
void AwaitVerdicts(Database& tables)
{
    auto count = [&tables](const char* verdict) {
        return *tables.Find<int>("SELECT COUNT(*) FROM match_reports WHERE verdict = ?", verdict);
    };
    constexpr int longest = 600;
    for (int seconds = 0; count("waiting") > 0 && seconds < longest; ++seconds) {
        std::this_thread::sleep_for(std::chrono::seconds(1));
    }
    std::this_thread::sleep_for(std::chrono::seconds(15)); // the last ones are being played
    faults += count("waiting") + count("confirmed");
    std::printf("%d matches refuted, %d confirmed, %d unclear, %d still wait, %d whose referee was killed\n",
                count("refuted"), count("confirmed"), count("unclear"), count("waiting"), count("playing"));
}

/// From all servers to the database.
void BreakWays(const std::string& address)
{
    Database(address).Find<int>(
        "SELECT COUNT(pg_terminate_backend(pid)) FROM pg_stat_activity "
        "WHERE pid <> pg_backend_pid() AND usename = current_user AND datname = current_database()");
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(
        count, words, "serverkills [--judged] [--kills N] [--clients N] [--port N] [--database URL] [--servers N]",
        {{"judged", "no"}, {"kills", "200"}, {"clients", "20"}, {"port", "8196"}, {"database", ""}, {"servers", "1"}});
    GameData::Instance();
    const bool isJudged = options.IsSet("judged");
    Tools::ServerGroup servers("serverkills", options, !isJudged);
    {
        std::vector<std::unique_ptr<Player>> players;
        for (int i = 0; i < options.Number("clients"); ++i) {
            players.push_back(std::make_unique<Player>(i, servers));
        }
        std::atomic<bool> isOver = false;
        std::vector<std::jthread> threads;
        for (const auto& player : players) {
            threads.emplace_back([&] { isJudged ? player->PlayJudged() : player->Play(isOver); });
        }
        UniformRandom random(1);
        int databaseKills = 0;
        for (int kill = 1; kill <= options.Number("kills"); ++kill) {
            int slower = isJudged ? 10 : 1; // a referee needs a moment to begin
            std::this_thread::sleep_for(std::chrono::milliseconds(slower * random.Range(50, 600)));
            if (Tools::PrivateDatabase* database = servers.OwnDatabase(); database && random.Range(0, 4) == 0) {
                database->Kill();
                database->Start();
                ++databaseKills;
            } else if (!options.Text("database").empty() && random.Range(0, 2) == 0) {
                BreakWays(servers.DatabaseAddress());
            } else {
                Tools::ServerProcess& server = servers[random.Range(0, servers.Count())];
                server.End(SIGKILL);
                server.Start();
            }
            if (kill % 20 == 0) {
                std::printf("killed %d times, the database %d of them, %d matches, %d faults\n", kill, databaseKills,
                            matches.load(), faults.load());
                std::fflush(stdout);
            }
        }
        isOver = true;
        threads.clear();
        if (isJudged) {
            Database tables(servers.DatabaseAddress());
            AwaitVerdicts(tables);
            for (const auto& player : players) {
                player->CompareJudged(tables);
            }
        }
    }
    CompareEntries(servers.DatabaseAddress());
    std::printf("%d matches saved, %d requests asked again, %d faults\n", matches.load(), repeats.load(),
                faults.load());
    return faults == 0 ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
