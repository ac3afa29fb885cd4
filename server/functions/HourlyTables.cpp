/*
 * Keeps one hourly table for each player as JSON text in the database. BeginHourlyTable makes it
 * unless one is still running, AddHourlyPoints adds rated matches to it, and TakeHourlyPlace
 * removes it once its place gets a prize. The latest points and the rewarded hour are in the
 * player's notes, so they outlast the row and shape the next table.
 */
#include "server/functions/HourlyTables.h"

#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/profile/StoredMatchStatistics.h"
#include "server/functions/Call.h"

namespace Orvanne::Kestrune {

std::optional<HourlyLeaderboardData> FindHourlyTable(Call& call)
{
    auto text = call.Server.Database.Open()->Find<std::string>("SELECT text FROM hourly_tables WHERE player_id = ?",
                                                               call.UserId);
    try {
        // Text that can't be read counts as no table, so BeginHourlyTable simply writes a new one
        // over it.
        return text ? std::optional(HourlyLeaderboardData::Read(Json::Parse(*text), call.UserId)) : std::nullopt;
    } catch (const JsonError&) {
        return std::nullopt; // of an older server
    }
}

void KeepHourlyTable(Call& call, const HourlyLeaderboardData& table)
{
    call.Store().Run("INSERT INTO hourly_tables (player_id, text) VALUES (?, ?) "
                     "ON CONFLICT (player_id) DO UPDATE SET text = excluded.text",
                     call.UserId, table.Write().Write());
}

void BeginHourlyTable(Call& call, const std::vector<LeaderboardRecord>& participants)
{
    constexpr int64_t tolerance = TimeUtility::MinuteLength;
    const PlayerNotes& notes = call.Notes();
    // Who has got his prize a little early is in the next hour already: each has one.
    bool isEarly = notes.RewardedHour > call.Now && notes.RewardedHour <= call.Now + tolerance;
    // With RewardedHour at 12:00:00 and the clock at 11:59:30, the new table begins at 12:00:00.
    int64_t now = isEarly ? notes.RewardedHour : call.Now;
    auto running = FindHourlyTable(call);
    bool isFuture = running && running->CreationTime > now + tolerance; // the clock was ahead
    if (running && !running->IsOver(now) && !isFuture) {
        return;
    }
    HourlyLeaderboardData table;
    // The latest rated match may have been played before there was a table; the notes bring it in.
    table.LastAddedPoints = notes.LastRatedPoints;
    table.LastUpdatePointsTime = notes.LastRatedPointTime;
    table.Begin(participants, call.Player(), call.Tables, now);
    KeepHourlyTable(call, table);
}

void AddHourlyPoints(Call& call, const StartedMatch& match, const StoredMatchStatistics& result)
{
    if (match.Type != MatchTypes::League && match.Type != MatchTypes::Tournament) {
        return;
    }
    PlayerNotes& notes = call.Notes();
    // A canceled match sets the noted points to 0 and leaves the table as it is.
    notes.LastRatedPoints = result.IsCanceled ? 0 : result.BottomPlayer.Points;
    notes.LastRatedPointTime = call.Now;
    if (auto table = result.IsCanceled ? std::nullopt : FindHourlyTable(call)) {
        table->AddPoints(notes.LastRatedPoints, match.Opponent, result.TopPlayer.Points, call.Now);
        KeepHourlyTable(call, *table);
    }
}

int TakeHourlyPlace(Call& call)
{
    std::optional<HourlyLeaderboardData> table = FindHourlyTable(call);
    // The game's clock may be a little ahead.
    if (!table || !table->IsOver(call.Now + TimeUtility::MinuteLength)) {
        return 0;
    }
    // Brought to the end of its hour and not to the present moment, so the places are final even
    // when the prize is asked for a little early.
    table->Advance(table->EndTime());
    if (!table->IsPlayerRewarded()) {
        return 0;
    }
    // BeginHourlyTable tells an early prize by this note. With the row gone, a second call finds
    // no table and returns 0.
    call.Notes().RewardedHour = table->EndTime();
    call.Store().Run("DELETE FROM hourly_tables WHERE player_id = ?", call.UserId);
    return table->PlayerPlace();
}

} // namespace Orvanne::Kestrune
