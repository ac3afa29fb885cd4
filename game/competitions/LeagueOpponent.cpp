/*
 * Finds the opponent for the player's next league match, at times a rival from the table of the
 * hour or from the rankings, otherwise one the server names. ChooseRival draws the source and
 * ChooseNear picks a fitting row; Choose then fetches that player. The outcome is remembered with
 * the id of the fixture, so asking again for the same match neither draws again nor changes a
 * rival once found.
 */
#include "game/competitions/LeagueOpponent.h"

#include "engine/math/Random.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/competitions/HourlyLeaderboardController.h"
#include "game/competitions/RankingController.h"
#include "game/core/GridController.h"
#include "game/core/Log.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Ratings.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/PeopleCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

/// Somebody of whom the player has seen the name.
struct Rival
{
    // Empty when nobody was found; callers test this and not the other fields.
    std::string Id;
    float WinProbability = -1.0f;
    LastOpponentType Table = LastOpponentType::No;
};

/// Once for each match: the board in the club may have announced him.
struct Choice
{
    // The id of the match this was drawn for; another id makes FindNextLeagueOpponent draw anew.
    std::string Fixture;
    /// None when the server chooses.
    std::shared_ptr<PlayerData> Opponent;
    // Filled only once the player was fetched.
    Rival From;
};

Choice& LastChoice()
{
    static ProcessState<Choice> choice;
    return *choice;
}

const GridReset choiceReset(ResetTurn::Ranking, [] { LastChoice() = {}; });

/// How far somebody may be from the player.
struct Distance
{
    // Rating and WinRate reach this far up and down, but only up in the last match of a league.
    // Levels reaches both ways in any match.
    int Rating;
    int Levels;
    // A fraction, not percent: 0.15 is 15 points of win rate.
    float WinRate;
};

float WinRateOf(const PlayerData& player)
{
    constexpr float beginner = 0.3f;
    const PlayerStatistics& statistics = player.Statistics;
    std::optional<int> percent = statistics.WinRate();
    // The actual rate goes first, then the percentage as a fraction, and 0.3 when there is
    // neither.
    return statistics.ActualWinRate.value_or(percent ? static_cast<float>(*percent) / 100.0f : beginner);
}

/// One of the five who stand next to him. The last match of a league is against nobody weaker.
Rival ChooseNear(const std::vector<LeaderboardRecord>& table, Distance most, bool isLastMatch, LastOpponentType type)
{
    const PlayerData& player = Player();
    std::vector<std::string> met = Commands::LastOpponents();
    float winRate = WinRateOf(player);
    auto isNear = [&](auto value, auto own, auto width) {
        // With a rating of 1200 and a width of 50 this allows 1150 to 1250, in the last match 1200
        // to 1250.
        return value >= (isLastMatch ? own : own - width) && value <= own + width;
    };
    std::vector<const LeaderboardRecord*> near;
    int place = 0;
    for (const LeaderboardRecord& row : table) {
        // Taken from the player's own row on the way; it stays 0 in a table without him, and then
        // nobody can be called near.
        place = row.PlayerId == player.ID ? row.Position : place;
        // Leaves out the player himself, those he has met in this table and his last opponents.
        if (row.PlayerId != player.ID && row.GamesPlayedAgainstUser == 0 &&
            std::abs(row.Level - player.Level) <= most.Levels && isNear(row.EloRating, player.EloRating, most.Rating) &&
            isNear(row.WinProbability, winRate, most.WinRate) &&
            std::find(met.begin(), met.end(), row.PlayerId) == met.end()) {
            near.push_back(&row);
        }
    }
    if (near.empty() || place == 0) {
        return {};
    }
    constexpr size_t neighbours = 5;
    std::stable_sort(near.begin(), near.end(), [place](const auto* a, const auto* b) {
        // For a player on place 40, places 41, 38 and 47 are 1, 2 and 7 away. At equal distance
        // the one higher in the table stays first.
        return std::abs(a->Position - place) < std::abs(b->Position - place);
    });
    near.resize(std::min(near.size(), neighbours));
    const LeaderboardRecord& chosen =
        *near[static_cast<size_t>(UniformRandom::Shared().Range(0, static_cast<int>(near.size())))];
    return {chosen.PlayerId, chosen.WinProbability, type};
}

Rival ChooseFromRankings(bool isLastMatch)
{
    constexpr int beginners = 1000;
    const PlayerData& player = Player();
    // The width of the win rate is a share of his own: 0.4 allows 0.34 to 0.46. The table of the
    // hour takes a fixed 0.15 instead.
    Distance most{player.EloRating < beginners ? 50 : 100, 4, 0.15f * WinRateOf(player)};
    for (auto [region, type] : {std::pair(RankingRegionMode::Global, LastOpponentType::GR),
                                std::pair(RankingRegionMode::Country, LastOpponentType::FR),
                                std::pair(RankingRegionMode::Local, LastOpponentType::LR)}) {
        const RankingContainer& ranking = Grid::RankingController()->Ranking(region);
        if (!ranking.IsUnlocked()) {
            continue;
        }
        // The first ranking with somebody fitting ends the search, so the later ones count only
        // when the earlier give nobody.
        if (Rival rival = ChooseNear(ranking.Records(), most, isLastMatch, type); !rival.Id.empty()) {
            return rival;
        }
    }
    return {};
}

Rival ChooseRival(const League& league, const LeagueFixtures& fixture)
{
    constexpr int firstFromRankings = 5;
    constexpr float chanceOfTheHour = 0.3f;
    constexpr float chanceOfRankings = 0.1f;
    bool isLastMatch = fixture.day == league.maxDays;
    UniformRandom& random = UniformRandom::Shared();
    if (fixture.day < PlayerDataUtility::FirstDayOfRivals) {
        return {};
    }
    // When this draw succeeds but nobody fits, the rankings are not tried and the server chooses.
    if (random.Value() <= chanceOfTheHour) {
        return ChooseNear(HourlyLeaderboardController::Table().LeaderList, {50, 3, 0.15f}, isLastMatch,
                          LastOpponentType::LB);
    }
    // Reached in 7 of 10 cases, so from day 5 on the rankings are asked in about 0.7 * 0.1 = 7
    // percent of the matches.
    return fixture.day >= firstFromRankings && random.Value() <= chanceOfRankings ? ChooseFromRankings(isLastMatch)
                                                                                  : Rival();
}

// Both parameters are taken by value, since the coroutine needs them after it has waited for the
// server.
Task<Choice> Choose(std::string fixture, Rival rival)
{
    Choice choice{std::move(fixture), nullptr, {}};
    if (!rival.Id.empty()) {
        try {
            Task<std::shared_ptr<PlayerData>> finding = Commands::FindPlayer(rival.Id, true);
            choice.Opponent = co_await finding;
            choice.From = rival;
            bool isOfTheHour = rival.Table == LastOpponentType::LB;
            AnalyticsSystem::LogAppEvent(isOfTheHour ? "LeaderboardMatch" : "RankingdMatch");
            int ahead = choice.Opponent->EloRating - Player().EloRating;
            if (!isOfTheHour && ahead > 0 && ahead < 10) { // to beat him is to pass him
                AnalyticsSystem::LogAppEvent("RivalOpponent_Ranking");
            }
        } catch (const std::exception& error) {
            // The failure ends here: the choice still goes back with its fixture, so this rival is
            // not sought again for the same match.
            Log::Write(LogCategory::General, "The server has to name an opponent: {0}", error.what());
        }
    }
    co_return choice;
}

} // namespace

Task<std::shared_ptr<PlayerData>> FindNextLeagueOpponent()
{
    const PlayerData& player = Player();
    auto fixture = player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID) : nullptr;
    // Without a fixture nothing is drawn, and the remembered choice stays as it is.
    if (fixture && LastChoice().Fixture != fixture->id) {
        Task<Choice> choosing = Choose(fixture->id, ChooseRival(*player.CurrentLeague, *fixture));
        LastChoice() = co_await choosing;
    }
    Choice choice = LastChoice();
    // A choice without an opponent is remembered too, but then the server is asked at each call.
    if (!fixture || !choice.Opponent) {
        Task<std::shared_ptr<PlayerData>> asking = Commands::FindLeagueOpponent();
        co_return co_await asking;
    }
    Commands::Meet(choice.Opponent);
    // Tells the fixture where the opponent came from; one named by the server leaves both fields
    // untouched here.
    fixture->OpponentType = choice.From.Table;
    fixture->OpponentWinrateFromLeaderboards = choice.From.WinProbability;
    co_return choice.Opponent;
}

} // namespace Orvanne::Kestrune
