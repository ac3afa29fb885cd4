// How a player's first year goes, with the tables of `content/data` as they are:
//
//     year [--player weak|middling|strong|pass|films] [--days N] [--seed S] [--every N]
//     year --table                 the means of many lives, as the tables' README shows them
//     year --live [--player …] [--days N]
//                                  thirty days through the real game: its commands, its client, its server. After each
//                                  of them both sides must know the same of the player
//     year --live --player pass --days 365 --folder LIFE [--away N]
//                                  keeps his game, and `view --life LIFE` shows it N days after his last one
//
// One line for every 30th day, or as often as `--every` says, then what was reached when, and where the coins came from
// and went. Without `--player` all of them live it, one after the other; `pass` is a middling one who buys each season
// pass, `films` one who watches adverts for all that they bring, and looks at partners' offers.

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"
#include "game/data/simulation/SimulatedPlayer.h"
#include "game/data/tables/GameData.h"
#include "tools/Options.h"
#include "tools/simulation/LivePlayer.h"

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

constexpr const char* Usage = "year [--player weak|middling|strong|pass|films] [--days N] [--seed S] [--every N]\n"
                              "year --table\n"
                              "year --live [--player weak|middling|strong|pass] [--days N] [--seed S]\n"
                              "year --live --player KIND --folder LIFE [--days N] [--away N]";

/// One entry after the other, in lines that can be read.
void Print(const std::string& title, const std::vector<std::string>& entries)
{
    constexpr size_t most = 110;
    std::string line = "    " + title + std::string(title.size() < 12 ? 12 - title.size() : 1, ' ');
    for (const std::string& entry : entries) {
        if (line.size() + entry.size() > most) {
            std::puts(line.c_str());
            line = std::string(16, ' ');
        }
        line += entry + "  ";
    }
    std::puts(line.c_str());
}

void Live(const SimulatedPlayer::Kind& kind, const Tools::Options& options, const GameData& data)
{
    int days = options.Number("days");
    int every = std::max(options.Number("every"), 1);
    SimulatedPlayer player(kind, data, DateTime(2027, 1, 1).Milliseconds(), options.Number("seed"));
    std::printf("%s\n  day  level  rating  league  cards  coins  premium  won   upgrades  news\n", kind.Name.c_str());
    int idle = 0;
    int longestIdle = 0;
    int idleNow = 0;
    int league = 1;
    int falls = 0;
    SimulatedPlayer::Day sum;
    // By kind: the first word tells it.
    std::map<std::string, std::vector<std::string>> news;
    for (int day = 1; day <= days; ++day) {
        const SimulatedPlayer::Day& today = player.LiveDay();
        for (const std::string& entry : today.News) {
            size_t space = entry.find(' ');
            news[entry.substr(0, space)].push_back(entry.substr(space + 1) + " (" + std::to_string(day) + ")");
        }
        idleNow = today.IsIdle() ? idleNow + 1 : 0;
        idle += today.IsIdle();
        falls += today.League < std::exchange(league, today.League);
        longestIdle = std::max(longestIdle, idleNow);
        sum.Matches += today.Matches;
        sum.Won += today.Won;
        sum.Upgrades += today.Upgrades;
        sum.News.insert(sum.News.end(), today.News.begin(), today.News.end());
        if (day % every == 0 || day == days) {
            std::printf("%5d  %5d  %6d  %6d  %5d  %5d  %7d  %2d %%  %8d  %4zu\n", day, today.Level, today.Rating,
                        today.League, today.CardLevels, today.Coins, today.PremiumCoins,
                        sum.Won * 100 / std::max(sum.Matches, 1), sum.Upgrades, sum.News.size());
            sum = {};
        }
    }
    std::printf("\n  reached, with the day:\n");
    for (const auto& [kind, entries] : news) {
        Print(kind, entries);
    }
    std::printf("  on %d days nothing was upgraded or reached, at most on %d in a row\n", idle, longestIdle);
    std::printf("  %d times he fell back into a lower league\n", falls);
    std::printf("  %d cards are not at their highest level yet\n", player.CountGoals());
    for (bool isEarned : {true, false}) {
        std::vector<std::string> entries;
        for (const auto& [purpose, coins] : player.Coins()) {
            if ((coins > 0) == isEarned) {
                entries.push_back(purpose + " " + std::to_string(std::abs(coins)));
            }
        }
        Print(isEarned ? "earned" : "spent", entries);
    }
    if (player.Gems() > 0) {
        std::printf("    partners have thanked him with %d gems\n", player.Gems());
    }
    std::puts("");
}

/// The first year of one kind of player: a column of the table.
std::vector<std::string> MeanYear(const SimulatedPlayer::Kind& kind, const GameData& data)
{
    constexpr int lives = 16;
    std::map<int, std::vector<int>> levels;
    std::map<int, std::vector<int>> leagues;
    int matches[2] = {};
    int won[2] = {};
    for (int seed = 1; seed <= lives; ++seed) {
        SimulatedPlayer player(kind, data, DateTime(2027, 1, 1).Milliseconds(), seed);
        int level = 1;
        int league = 1;
        for (int day = 1; day <= 365; ++day) {
            const SimulatedPlayer::Day& today = player.LiveDay();
            while (level < today.Level) {
                levels[++level].push_back(day);
            }
            while (league < today.League) {
                leagues[++league].push_back(day);
            }
            matches[day > 30] += today.Matches;
            won[day > 30] += today.Won;
        }
    }
    auto list = [](std::map<int, std::vector<int>>& reached, std::initializer_list<int> wanted) {
        std::string text;
        for (int step : wanted) {
            const std::vector<int>& days = reached[step];
            int sum = std::accumulate(days.begin(), days.end(), 0);
            bool isUsual = days.size() > lives / 2;
            text += (text.empty() ? "" : ", ") + (isUsual ? std::to_string(sum / static_cast<int>(days.size())) : "–");
        }
        return text;
    };
    auto percent = [&](int part) { return std::to_string(won[part] * 100 / matches[part]) + " %"; };
    return {kind.Name, "---", list(levels, {5, 10, 15, 20}), list(leagues, {3, 5, 7, 9, 10}),
            percent(0) + ", " + percent(1)};
}

void PrintTable(const GameData& data)
{
    std::vector<std::string> rows = {"| Day on which he reaches |", "| --- |", "| level 5, 10, 15, 20 |",
                                     "| league 3, 5, 7, 9, 10 |", "| matches won: first month, later |"};
    for (const SimulatedPlayer::Kind& kind : SimulatedPlayer::Kinds()) {
        std::vector<std::string> column = MeanYear(kind, data);
        for (size_t i = 0; i < rows.size(); ++i) {
            rows[i] += " " + column[i] + " |";
        }
    }
    for (const std::string& row : rows) {
        std::puts(row.c_str());
    }
}

/// Where he stands, beside those who live by the rules alone. False when the game doesn't keep its word.
bool LiveInTheGame(const SimulatedPlayer::Kind& kind, const Tools::Options& options, const GameData& data)
{
    const std::string& folder = options.Text("folder");
    int days = folder.empty() ? std::min(options.Number("days"), 30) : options.Number("days");
    int64_t start = DateTime(2027, 1, 1, 18).Milliseconds();
    LiveWorld world(start, folder);
    world.Enter();
    if (!folder.empty()) {
        world.BecomeSomebody("Lena Vogel");
    }
    LivePlayer player(world, kind, data, options.Number("seed"));
    SimulatedPlayer::Day last;
    int matches = 0;
    int won = 0;
    for (int day = 1; day <= days; ++day) {
        last = player.LiveDay();
        matches += last.Matches;
        won += last.Won;
    }
    world.Now += options.Number("away") * TimeUtility::DayLength;

    constexpr int lives = 32;
    std::vector<std::vector<int>> promised;
    for (int seed = 1; seed <= lives; ++seed) {
        SimulatedPlayer other(kind, data, start, seed);
        int otherMatches = 0;
        int otherWon = 0;
        for (int day = 1; day < days; ++day) {
            const SimulatedPlayer::Day& today = other.LiveDay();
            otherMatches += today.Matches;
            otherWon += today.Won;
        }
        const SimulatedPlayer::Day& end = other.LiveDay();
        promised.push_back(
            {end.Level, end.Rating, end.League, end.CardLevels, end.Coins, otherWon * 100 / std::max(otherMatches, 1)});
    }
    std::printf("%s, after %d days: %d commands, %d matches, %d leagues, %d tournaments, %d seasons, %d clans\n",
                kind.Name.c_str(), days, player.Deeds, matches, player.Leagues, player.Tournaments, player.Seasons,
                player.Clans);
    const char* names[] = {"level", "rating", "league", "card levels", "coins", "matches won, %"};
    int own[] = {last.Level, last.Rating, last.League, last.CardLevels, last.Coins, won * 100 / std::max(matches, 1)};
    for (size_t i = 0; i < std::size(own); ++i) {
        auto less = [i](const auto& a, const auto& b) { return a[i] < b[i]; };
        auto [least, most] = std::minmax_element(promised.begin(), promised.end(), less);
        std::printf("  %-16s %5d   (by the rules %d to %d)\n", names[i], own[i], (*least)[i], (*most)[i]);
    }
    for (const std::string& difference : player.Differences) {
        std::printf("  NOT THE SAME after %s\n", difference.c_str());
    }
    return player.Differences.empty();
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words, Usage,
                           {{"player", ""},
                            {"days", "365"},
                            {"seed", "1"},
                            {"every", "30"},
                            {"table", "no"},
                            {"live", "no"},
                            {"folder", ""},
                            {"away", "0"}});
    const std::string& player = options.Text("player");
    if (player.empty() && options.IsGiven("folder")) {
        options.Refuse("--folder holds one --player");
    }
    EngineLog::SetPrintedFrom(LogType::Warning);
    GameData& data = GameData::Instance();
    data.Tournaments.GenerateTournamentsIfNecessary(2028 + options.Number("days") / 365);
    if (options.IsSet("table")) {
        PrintTable(data);
        return 0;
    }
    bool isFound = false;
    bool isAgreed = true;
    for (const SimulatedPlayer::Kind& kind : SimulatedPlayer::Kinds()) {
        if (player.empty() || player == kind.Name) {
            isFound = true;
            if (options.IsSet("live")) {
                isAgreed &= LiveInTheGame(kind, options, data);
            } else {
                Live(kind, options, data);
            }
        }
    }
    if (!isFound) {
        options.Explain();
    }
    ProcessStateBase::ResetAll();
    return isAgreed ? 0 : 1;
} catch (const GameDataException& error) {
    // A slip in a table: the message tells where.
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
