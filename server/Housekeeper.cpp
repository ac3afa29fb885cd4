/*
 * Keeps the server's tables in order: it gathers the standings and the list of clans anew, and
 * removes old rows and lost files. `Start` runs `Work` on a thread, pausing between rounds, and
 * `Work` gathers first and cleans up after. Gathering happens in each round, while a row in
 * `chores`, shared by all servers on the database, lets the cleaning through about once a day.
 */
#include "server/Housekeeper.h"

#include "engine/runtime/EngineLog.h"
#include "game/data/tables/GameData.h"
#include "server/ServerSettings.h"
#include "server/accounts/Accounts.h"
#include "server/files/StoredFiles.h"
#include "server/storage/IdRange.h"
#include "server/world/ClanBook.h"

namespace Orvanne::Kestrune {

void Housekeeper::Start()
{
    static constexpr auto pause = std::chrono::minutes(5);
    _thread = std::jthread([this](std::stop_token stop) {
        while (!stop.stop_requested()) {
            // An exception that left the thread would end the program; caught here, it costs one
            // round.
            try {
                Work(stop);
            } catch (const TryAgain&) {
                // The database is away, or a request came between: there is time.
            } catch (...) {
                EngineLog::Exception("Housekeeper", std::current_exception());
            }
            std::unique_lock lock(_mutex);
            // The condition is false throughout, so this lasts the full five minutes unless a stop
            // is requested, which ends it at once.
            _pause.wait_for(lock, stop, pause, [] { return false; });
        }
    });
}

void Housekeeper::Work(std::stop_token stop)
{
    Database database = _server.Database.OpenAnother();
    Gather(database);
    CleanUp(database, stop);
}

void Housekeeper::Gather()
{
    constexpr int many = 10'000;
    Database database = _server.Database.OpenAnother();
    // Skipping 10'000 rows finds one only from 10'001 players on, without counting them all.
    if (database.Find<std::string>("SELECT id FROM players LIMIT 1 OFFSET ?", many)) {
        Gather(database);
    }
}

void Housekeeper::Gather(Database& database)
{
    _server.World.Standings.Renew([&] { return Standings::Read(database, _server.Tables.GlobalRankingUnlockElo); });
    ClanBook(_server.World, database, _server.Settings.Clock()).RenewList();
}

void Housekeeper::CleanUp(Database& database, std::stop_token stop)
{
    constexpr int64_t month = TimeUtility::MonthLength;
    int64_t now = _server.Settings.Clock();
    // Time 0 makes the first claim succeed; a row that is there already stays as it is.
    database.Run("INSERT INTO chores (name, time) VALUES ('clean-up', 0) ON CONFLICT DO NOTHING");
    constexpr int64_t day = TimeUtility::DayLength;
    // Or it was done when the clock was ahead.
    if (database.Run("UPDATE chores SET time = ? WHERE name = 'clean-up' AND (time <= ? OR time > ?)", now, now - day,
                     now + day) == 0) {
        // The update checks and claims in one statement, so one server gets 1 and the others 0.
        // The time is written before the work: a round that breaks off is not taken up again until
        // a day has passed.
        return;
    }
    for (const auto& [from, to] : IdRange::Split(*database.Find<int64_t>("SELECT COUNT(*) FROM users"))) {
        if (stop.stop_requested()) {
            return;
        }
        // Deleting by age can be repeated: rows that are gone don't match again.
        Persist([&, &from = from, &to = to] {
            database.Run("DELETE FROM answers WHERE player_id >= ? AND player_id < ? AND time < ?", from, to,
                         now - month);
            database.Run("DELETE FROM messages WHERE player_id >= ? AND player_id < ? AND time < ?", from, to,
                         now - 2 * month);
            database.Run("DELETE FROM sessions WHERE token_hash >= ? AND token_hash < ? AND last_use < ?", from, to,
                         now - Accounts::SessionLength);
            database.Run("DELETE FROM installations WHERE id >= ? AND id < ? AND last_use < ?", from, to,
                         now - Accounts::SessionLength);
            database.Run("DELETE FROM match_reports WHERE player_id >= ? AND player_id < ? AND time < ?", from, to,
                         now - month);
            database.Run("DELETE FROM log WHERE player_id >= ? AND player_id < ? AND time < ?", from, to,
                         now - 12 * month);
            _server.Files.ForgetOld(database, from, to);
        });
        // A file is for one who writes at a time, and nobody comes in turn: so it is free for most of the time.
        constexpr auto pause = std::chrono::milliseconds(20);
        std::this_thread::sleep_for(pause);
    }
    // A stop during the ranges returns before this.
    database.Run("DELETE FROM highlights WHERE time < ?", now - month);
    _server.Files.RemoveLost(database, stop);
}

} // namespace Orvanne::Kestrune
