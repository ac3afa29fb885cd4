// The tables in which players compare themselves.

#include "game/data/profile/LeaderboardRecord.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameData.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"
#include "server/functions/HourlyTables.h"
#include "server/functions/Rankings.h"
#include "server/world/World.h"

namespace Orvanne::Kestrune {

namespace {

// The rating comes from `RatingOf` for this moment and not from the `Rating` in today's list, so
// rows picked by the list's order have to be sorted again.
LeaderboardRecord RowOf(Call& call, const Person& person)
{
    LeaderboardRecord row;
    row.IsBot = true;
    row.PlayerId = person.Id;
    row.Name = person.Name;
    row.FlagId = person.Flag->Id;
    row.EloRating = call.Server.World.RatingOf(person, call.Now);
    row.Level = person.Level;
    row.WinProbability = static_cast<float>(PersonProfiles::WinRateOf(person));
    return row;
}

// Works for a player without a name or a flag too: "?" and the fallback flag stand in. 8 wins in
// 20 rated matches give 0.4; with none played it's 0.5, which also avoids a division by zero.
LeaderboardRecord OwnRow(Call& call)
{
    const PlayerData& player = call.Player();
    LeaderboardRecord row;
    row.PlayerId = player.ID;
    row.Name = player.Name.empty() ? "?" : player.Name;
    row.FlagId =
        player.PlayerCharacterParams.Flag ? player.PlayerCharacterParams.Flag->Id : call.Tables.FallbackFlag->Id;
    row.EloRating = player.EloRating;
    row.Level = player.Level;
    int played = player.Statistics.RatedMatchesPlayed();
    row.WinProbability =
        played > 0 ? static_cast<float>(player.Statistics.RatedMatchesWon()) / static_cast<float>(played) : 0.5f;
    return row;
}

/// Each of them has an index that holds its players in this order.
auto FindBestPlayers(Call& call, const std::string& flag, int league)
{
    constexpr int lastLeague = 1000;
    auto database = call.Server.Database.Open();
    auto list = [&](Sql sql, const auto&... values) {
        return database->List<std::string, std::string, int, int, std::string, double>(sql, values...);
    };
    if (!flag.empty()) {
        // One more than the table's 100: the player's own stored row may be among them and is
        // skipped by `FindBest`, and 100 others are still left.
        return list("SELECT id, name, rating, level, flag, win_rate FROM players WHERE name <> '' AND flag = ? "
                    "AND league BETWEEN ? AND ? ORDER BY rating DESC LIMIT 101",
                    flag, std::max(league, 0), league < 1 ? lastLeague : league);
    }
    if (league >= 1) {
        return list("SELECT id, name, rating, level, flag, win_rate FROM players WHERE name <> '' AND league = ? "
                    "ORDER BY rating DESC LIMIT 101",
                    league);
    }
    return list("SELECT id, name, rating, level, flag, win_rate FROM players WHERE name <> '' "
                "ORDER BY rating DESC LIMIT 101");
}

/// An empty flag is any, and so is a league of -1.
std::vector<LeaderboardRecord> FindBest(Call& call, const std::string& flag, int league)
{
    constexpr size_t most = 100;
    std::vector<LeaderboardRecord> rows;
    auto today = call.Server.World.Today(call.Now);
    // What they have won from players lately may change their order a little.
    constexpr size_t spare = 30;
    // `place` is an index into `All`. At most 130 rows are taken, since a rating from `RatingOf`
    // may lift somebody from just behind the hundredth place into the table.
    for (int place : today->Ranking()) {
        const Person& person = today->All[static_cast<size_t>(place)];
        if ((flag.empty() || person.Flag->Id == flag) && (league < 1 || person.League == league)) {
            rows.push_back(RowOf(call, person));
            if (rows.size() == most + spare) {
                break;
            }
        }
    }
    for (auto& [id, name, rating, level, playersFlag, winRate] : FindBestPlayers(call, flag, league)) {
        if (id == call.UserId) {
            continue; // as he is now
        }
        LeaderboardRecord& row = rows.emplace_back();
        row.PlayerId = id;
        row.Name = name;
        row.EloRating = rating;
        row.Level = level;
        row.FlagId = playersFlag;
        row.WinProbability = static_cast<float>(winRate);
    }
    // His row comes from the loaded player and has to pass the same conditions as the queries: a
    // name, the flag and the league.
    LeaderboardRecord own = OwnRow(call);
    if (!call.Player().Name.empty() && (flag.empty() || own.FlagId == flag) &&
        (league < 1 || call.Player().LeagueLevel == league)) {
        rows.push_back(std::move(own));
    }
    // Equal ratings stay in the order of adding: people of the world, then stored players, then
    // himself. Cutting to 100 must come after sorting, or those added last would be lost whatever
    // their rating.
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a.EloRating > b.EloRating; });
    rows.resize(std::min(rows.size(), most));
    return rows;
}

Json GetBestPlayers(Call& call)
{
    auto local = call.Asked<std::string>("Local", {});
    auto region = call.Asked<std::string>("Region", {});
    std::string flag;
    // For "Country" the region names the flag, and a region that isn't found is taken as a flag's
    // id itself. Otherwise `Local` may itself be a region; if it's none, the flag stays empty and
    // everybody counts.
    if (local == "Country") {
        auto found = call.Tables.GetFlagForRegion(region);
        flag = found ? found->Id : region;
    } else if (auto found = call.Tables.GetFlagForRegion(local)) {
        flag = found->Id;
    }
    UpdateRankings(call);
    return ToJson(RankingResponse{false, FindBest(call, flag, call.Asked<int>("Level", -1))});
}

/// The player among people of his league; many of them are as strong as he is, and like to play at this time of the
/// day.
Json GetHourlyRanking(Call& call)
{
    constexpr size_t size = 150;
    constexpr size_t near = 50;
    const PlayerData& player = call.Player();
    int level = player.LeagueLevel;
    double hour = std::fmod(static_cast<double>(call.Now) / TimeUtility::HourLength, 24.0);
    auto today = call.Server.World.Today(call.Now);

    // The default comparison takes the fields in their order: first his own league, then the
    // smaller `Order`, then `Place` to settle ties. `Order` is hours or rating points; `IsFar`
    // keeps the two from being compared.
    struct Choice
    {
        bool IsFar;
        double Order;
        int Place;
        auto operator<=>(const Choice&) const = default;
    };
    std::vector<Choice> close;
    std::vector<Choice> others;
    for (const Person& person : today->All) {
        int distance = std::abs(person.Rating - player.EloRating);
        // The clock is a circle: 23 and 1 o'clock are 22 apart, and 24 - 22 gives 2.
        double away = std::abs(person.Hour - hour);
        if (distance <= 50 && std::abs(person.Level - player.Level) <= 3) {
            close.push_back({false, std::min(away, 24.0 - away), person.Place});
        } else {
            bool isFar = person.League != level;
            others.push_back({isFar, isFar ? distance : std::min(away, 24.0 - away), person.Place});
        }
    }
    std::sort(close.begin(), close.end());
    close.resize(std::min(close.size(), near));
    // One row of the 150 is his own: with 50 close ones 99 others follow, with 10 there are 139.
    // Only so many need to be in order, hence the partial sort.
    auto last = others.begin() + static_cast<std::ptrdiff_t>(size - 1 - close.size());
    std::partial_sort(others.begin(), last, others.end());
    close.insert(close.end(), others.begin(), last);

    std::vector<LeaderboardRecord> rows{OwnRow(call)};
    for (const Choice& choice : close) {
        rows.push_back(RowOf(call, today->All[static_cast<size_t>(choice.Place)]));
    }
    std::stable_sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a.EloRating > b.EloRating; });
    BeginHourlyTable(call, rows);
    return ToJson(rows);
}

} // namespace

void UpdateRankings(Call& call)
{
    PlayerData& player = call.Player();
    PlayerStatistics& statistics = player.Statistics;
    // Below this rating both places are cleared, but the best one noted so far stays.
    if (player.EloRating < call.Tables.GlobalRankingUnlockElo) {
        statistics.GlobalLeaderboardPosition.reset();
        statistics.CountryLeaderboardPosition.reset();
        return;
    }
    std::string flag = player.PlayerCharacterParams.Flag ? player.PlayerCharacterParams.Flag->Id : std::string();
    int lowest = call.Tables.GlobalRankingUnlockElo;
    auto standings =
        call.Server.World.Standings.Get([&] { return Standings::Read(*call.Server.Database.Open(), lowest); });
    // A place is one more than the number of those who are better: 4 stored players and 7 people
    // of the world give 12. People are looked for from one point above his rating, so equals don't
    // push him down.
    auto placeIn = [&](bool isCountry) {
        int better = standings->CountBetter(isCountry ? flag : std::string(), player.EloRating);
        auto today = call.Server.World.Today(call.Now);
        for (int place : today->FindByRating(player.EloRating + 1, std::numeric_limits<int>::max())) {
            better += !isCountry || today->All[static_cast<size_t>(place)].Flag->Id == flag;
        }
        return better + 1;
    };
    // The smaller number is the better place: 8 known and 12 now leaves 8, and with nothing known
    // it's 12.
    auto best = [](std::optional<int32_t> known, int32_t place) { return std::min(known.value_or(place), place); };
    statistics.GlobalLeaderboardPosition = placeIn(false);
    statistics.BestLeaderboardPosition =
        best(statistics.BestLeaderboardPosition, *statistics.GlobalLeaderboardPosition);
    if (!flag.empty()) {
        statistics.CountryLeaderboardPosition = placeIn(true);
    }
}

void AddRankingFunctions(FunctionTable& table)
{
    table.Add("GetTop100Players_V2", GetBestPlayers, Caller::Player, AnswerForm::Shown);
    table.Add("Get150HourlyLeaderboardPlayers", GetHourlyRanking, Caller::Player, AnswerForm::Shown);
}

} // namespace Orvanne::Kestrune
