#pragma once

#include "engine/math/Random.h"
#include "server/accounts/Secrets.h"
#include "server/functions/FunctionTable.h"
#include "server/storage/Database.h"
#include "server/world/WorldTables.h"
#include "tools/server/WebGame.h"

#include <atomic>

namespace Orvanne::Tools {

/// Fills a world. Some hundred players sign up and play; all others are copies of them, which the database makes by
/// itself: a million in some minutes.
class MadeUpPlayers
{
public:
    static constexpr int Originals = 500;

    explicit MadeUpPlayers(std::string address) : _address(std::move(address)) {}

    /// The name with which one of the originals logs in.
    static std::string LoginOf(int number) { return "made up " + std::to_string(number); }

    int Count() { return *Kestrune::Database(_address).Find<int>("SELECT COUNT(*) FROM players"); }

    /// With a server that runs.
    void MakeOriginals(int port)
    {
        std::vector<Kestrune::WorldTables::Flag> flags = Kestrune::WorldTables::LoadFlags();
        UniformRandom random(1);
        std::string clan;
        for (int i = 0; i < Originals; ++i) {
            WebGame game(port);
            game.SignUp(LoginOf(i));
            game.Ask("GetUserData_v2");
            const JsonDictionary named = game.Ask("GeneratePlayerName");
            game.Ask("SetPlayerName", {{"Name", Kestrune::FakeGame::At(*named.Find("Data"), "name")}});
            // Many beginners, and few of the best.
            int rating = 50 + static_cast<int>(3300.0f * std::pow(random.Value(), 1.5f));
            int level = 1 + rating / 100;
            game.Ask("Debug_SetPlayerLevel", {{"level", level}});
            game.Ask("Dev_SetLeagueLevel", {{"level", 1 + rating / 400}});
            game.Ask("Debug_SetEloRating", {{"rating", rating}});
            game.Ask("Dev_SetPremiumCoins", {{"count", 1000}});
            game.Ask("Dev_SetCoins", {{"count", 100'000}});
            game.Ask("SetPlayerFlag_V2", {{"flag", PickFlag(flags, random)}});
            std::string device = Kestrune::Secrets::NewToken();
            game.Send("PUT", "installations/" + device, JsonDictionary{{"pushToken", device}});
            game.Ask("SubscribeDevice", {{"token", device}, {"topic", "tournaments_v3"}});
            if (i % 2 == 0) {
                SaveAgent(game);
            }
            if (i % 25 == 0) {
                const JsonDictionary founded = game.Ask(
                    "CreateClan", {{"ClanName", "Ours " + std::to_string(i)}, {"ClanDesc", ""}, {"MinRating", 0}});
                clan = ToText(Kestrune::FakeGame::At(*founded.Find("Data"), "ID"));
            } else if (i % 25 < 8) {
                game.Ask("JoinClan", {{"ClanId", clan}});
            }
            PlayMatches(game, 3);
        }
        AddFriends();
    }

    static void SaveAgent(Kestrune::FakeGame& game)
    {
        Json saved = game.Send("POST", "files/knowledge", "what an agent knows");
        Json file = JsonDictionary{{"name", "knowledge"}, {"url", Kestrune::FakeGame::At(saved, "url")}};
        game.Ask("SetUserDataFiles", {{"ACData", file}, {"ACDataCRC", 1}});
    }
    static void PlayMatches(Kestrune::FakeGame& game, int count)
    {
        for (int i = 0; i < count; ++i) {
            game.Ask("Dev_SetEnergy", {{"energy", 5}});
            game.Ask("OnQMStarted", {{"OpponentId", ""}});
            game.Ask("SavePlayedQM", Kestrune::FakeGame::MatchResult(7, 3 + i));
        }
    }

    /// While no server runs, unless the database is one.
    void Copy(int wanted)
    {
        using Kestrune::Database;
        Database first(_address);
        first.RunScript("CREATE TABLE IF NOT EXISTS made_up (id TEXT PRIMARY KEY)");
        first.Run("INSERT INTO made_up (id) SELECT id FROM users WHERE name LIKE 'made up %' "
                  "AND NOT EXISTS (SELECT 1 FROM made_up)");
        // Long ones would take most of the room.
        first.RunScript("DELETE FROM answers WHERE LENGTH(answer) >= 400 AND player_id IN (SELECT id FROM made_up)");
        std::atomic<int> next = Count() / Originals;
        int last = wanted / Originals;
        std::vector<std::jthread> threads;
        for (int i = 0; i < (Database::IsOnServer(_address) ? 4 : 1); ++i) {
            threads.emplace_back([&] {
                Database database(_address);
                if (!Database::IsOnServer(_address)) {
                    database.RunScript("PRAGMA cache_size = -1000000; PRAGMA synchronous = OFF");
                }
                for (int copy; (copy = next++) < last;) {
                    Kestrune::Transaction transaction(database);
                    CopyOnce(database, copy);
                    transaction.Commit();
                    if (copy % 200 == 0) {
                        std::printf("%d players\n", copy * Originals);
                        std::fflush(stdout);
                    }
                }
            });
        }
    }

private:
    static std::string PickFlag(const std::vector<Kestrune::WorldTables::Flag>& flags, UniformRandom& random)
    {
        int people = 0;
        for (const auto& flag : flags) {
            people += flag.People;
        }
        int left = random.Range(0, people);
        for (const auto& flag : flags) {
            left -= flag.People;
            if (left < 0) {
                return flag.Id;
            }
        }
        return flags.front().Id;
    }

    void AddFriends()
    {
        Kestrune::Database database(_address);
        database.Run("INSERT INTO links (service, account, user_id, data) SELECT 'facebook', id, id, '{}' FROM users "
                     "WHERE TRUE ON CONFLICT DO NOTHING");
        database.Run(
            "INSERT INTO friends (player_id, account) SELECT a.id, b.id FROM users a JOIN users b "
            "ON SUBSTR(a.id, 20) = SUBSTR(b.id, 20) AND SUBSTR(a.id, 18, 1) < '3' WHERE TRUE ON CONFLICT DO NOTHING");
    }

    /// Ids are random digits: the first five make another player of one. CROSS JOIN, because SQLite would else look
    /// through all players for the few originals.
    static void CopyOnce(Kestrune::Database& database, int copy)
    {
        std::string start = Kestrune::Secrets::HashOfToken(std::to_string(copy)).substr(0, 5);
        std::string number = std::to_string(copy);
        int jitter = copy % 41 - 20;
        database.Run("INSERT INTO players (id, version, name, rating, level, league, flag, win_rate, document, notes) "
                     "SELECT ? || SUBSTR(players.id, 6), version, name || ?, rating + ?, level, league, flag, "
                     "win_rate, REPLACE(document, players.id, ? || SUBSTR(players.id, 6)), notes "
                     "FROM made_up CROSS JOIN players WHERE players.id = made_up.id ON CONFLICT DO NOTHING",
                     start, number, jitter, start);
        database.Run("INSERT INTO users (id, name, salt, passwords, created) "
                     "SELECT ? || SUBSTR(users.id, 6), name || ' ' || ?, salt, passwords, created "
                     "FROM made_up CROSS JOIN users WHERE users.id = made_up.id ON CONFLICT DO NOTHING",
                     start, number);
        database.Run("INSERT INTO names (folded, player_id, reserved_until, since) "
                     "SELECT folded || ?, ? || SUBSTR(player_id, 6), reserved_until, since "
                     "FROM made_up CROSS JOIN names WHERE player_id = made_up.id ON CONFLICT DO NOTHING",
                     number, start);
        database.Run("INSERT INTO sessions (token_hash, user_id, last_use, knows_player) "
                     "SELECT ? || SUBSTR(token_hash, 6), ? || SUBSTR(user_id, 6), last_use, knows_player "
                     "FROM made_up CROSS JOIN sessions WHERE user_id = made_up.id ON CONFLICT DO NOTHING",
                     start, start);
        database.Run("INSERT INTO links (service, account, user_id, data) "
                     "SELECT service, ? || SUBSTR(account, 6), ? || SUBSTR(user_id, 6), data "
                     "FROM made_up CROSS JOIN links WHERE user_id = made_up.id ON CONFLICT DO NOTHING",
                     start, start);
        database.Run("INSERT INTO friends (player_id, account) "
                     "SELECT ? || SUBSTR(player_id, 6), ? || SUBSTR(account, 6) "
                     "FROM made_up CROSS JOIN friends WHERE player_id = made_up.id ON CONFLICT DO NOTHING",
                     start, start);
        database.Run("INSERT INTO topics (push_token, topic, user_id) "
                     "SELECT ? || SUBSTR(push_token, 6), topic, ? || SUBSTR(user_id, 6) "
                     "FROM made_up CROSS JOIN topics WHERE user_id = made_up.id ON CONFLICT DO NOTHING",
                     start, start);
        database.Run("INSERT INTO installations (id, push_token, user_id, last_use) "
                     "SELECT ? || SUBSTR(push_token, 6), ? || SUBSTR(push_token, 6), ? || SUBSTR(user_id, 6), last_use "
                     "FROM made_up CROSS JOIN installations WHERE user_id = made_up.id ON CONFLICT DO NOTHING",
                     start, start, start);
        database.Run("INSERT INTO files (key, owner_id, name, size, time, last_use, bound_to) "
                     "SELECT ? || SUBSTR(key, 6), ? || SUBSTR(owner_id, 6), name, size, time, last_use, bound_to "
                     "FROM made_up CROSS JOIN files WHERE owner_id = made_up.id ON CONFLICT DO NOTHING",
                     start, start);
        database.Run("INSERT INTO entries (player_id, version, reason, coins, premium, time) "
                     "SELECT ? || SUBSTR(player_id, 6), version, reason, coins, premium, time "
                     "FROM made_up CROSS JOIN entries WHERE player_id = made_up.id ON CONFLICT DO NOTHING",
                     start);
        database.Run("INSERT INTO messages (player_id, id, type, message, is_sent, is_read, time) "
                     "SELECT ? || SUBSTR(player_id, 6), messages.id, type, message, is_sent, is_read, time "
                     "FROM made_up CROSS JOIN messages WHERE player_id = made_up.id ON CONFLICT DO NOTHING",
                     start);
        database.Run("INSERT INTO answers (player_id, function, request, stamp, answer, time) "
                     "SELECT ? || SUBSTR(player_id, 6), function, request, stamp, answer, time "
                     "FROM made_up CROSS JOIN answers WHERE player_id = made_up.id ON CONFLICT DO NOTHING",
                     start);
        database.Run("INSERT INTO clans (id, name, folded, description, leader_id, min_rating, max_members, location, "
                     "founded) SELECT ? || SUBSTR(clans.id, 6), name || ' ' || ?, folded || ?, description, "
                     "? || SUBSTR(leader_id, 6), min_rating, max_members, location, founded "
                     "FROM made_up CROSS JOIN clans WHERE leader_id = made_up.id ON CONFLICT DO NOTHING",
                     start, number, number, start);
        database.Run("INSERT INTO clan_members (player_id, clan_id, role, is_sponsor, joined) "
                     "SELECT ? || SUBSTR(player_id, 6), ? || SUBSTR(clan_id, 6), role, is_sponsor, joined "
                     "FROM made_up CROSS JOIN clan_members WHERE player_id = made_up.id ON CONFLICT DO NOTHING",
                     start, start);
    }

    const std::string _address;
};

} // namespace Orvanne::Tools
