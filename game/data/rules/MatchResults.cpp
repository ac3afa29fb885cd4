#include "game/data/rules/MatchResults.h"

#include "game/core/TimeUtility.h"
#include "game/data/GameData.h"
#include "game/data/League.h"
#include "game/data/LeagueFixtures.h"
#include "game/data/PlayerData.h"
#include "game/data/rules/Competitions.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Wallet.h"
#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

void CountMatch(PlayerStatistics& statistics, MatchTypes type, bool isWon)
{
    auto count = [isWon](int32_t& played, int32_t& won) {
        ++played;
        won += isWon;
    };
    switch (type) {
    case MatchTypes::League:
        count(statistics.LeagueMatchesPlayed, statistics.LeagueMatchesWon);
        break;
    case MatchTypes::Quick:
        count(statistics.QuickMatchesPlayed, statistics.QuickMatchesWon);
        break;
    case MatchTypes::Tournament:
        count(statistics.TournamentMatchesPlayed, statistics.TournamentMatchesWon);
        break;
    case MatchTypes::Training:
        count(statistics.TrainingMatchesPlayed, statistics.TrainingMatchesWon);
        break;
    case MatchTypes::Friendly:
        count(statistics.FriendlyMatchesPlayed, statistics.FriendlyMatchesWon);
        break;
    default:
        break;
    }
}

void CountPoints(PlayerStatistics& statistics, const MatchStatisticsData& match, bool isRated)
{
    const MatchSideData& own = match.BottomPlayer;
    (isRated ? statistics.TotalNetPointsLeague : statistics.TotalNetPointsTraining) += own.NetPoints;
    (isRated ? statistics.AcePointsLeague : statistics.AcePointsTraining) += own.Aces;
    (isRated ? statistics.TotalPointsLeague : statistics.TotalPointsTraining) += own.Points;
    (isRated ? statistics.TotalLostPointsLeague : statistics.TotalLostPointsTraining) += match.TopPlayer.Points;
    (isRated ? statistics.TotalUnforcedErrorsLeague : statistics.TotalUnforcedErrorsTraining) += own.UnforcedErrors;
    (isRated ? statistics.TotalWinnersLeague : statistics.TotalWinnersTraining) += own.WinnersCount;
}

void KeepResult(const std::shared_ptr<LeagueFixtures>& fixture, const MatchStatisticsData& match)
{
    if (fixture) {
        fixture->status = FixtureState::Played;
        fixture->Stats = match;
        fixture->score_0 = match.BottomPlayer.Points;
        fixture->score_1 = match.TopPlayer.Points;
        fixture->matchTime = static_cast<int32_t>(match.Duration);
    }
}

} // namespace

MatchOutcome FinishMatch(PlayerData& player, const MatchInfo& match, const MatchStatisticsData& statistics,
                         int opponentRating, const GameData& data, UniformRandom& random)
{
    MatchOutcome outcome;
    outcome.IsWon = IsBottom(statistics.WinSide());
    bool isRated = IsRatedMatchType(match.Type);
    CountMatch(player.Statistics, match.Type, outcome.IsWon);
    CountPoints(player.Statistics, statistics, isRated);
    if (!statistics.IsCanceled) {
        outcome.Reward = DrawReward(GetMatchReward(player, match, outcome.IsWon, data), player, data, random);
        outcome.Reward.SeasonPoints = statistics.BottomPlayer.Points;
        AcceptReward(player, outcome.Reward);
    }
    if (isRated) {
        outcome.RatingChange = GetRatingChange(player.EloRating, opponentRating, outcome.IsWon);
        UpdateEloRating(player, player.EloRating + outcome.RatingChange, data);
    }
    if (match.Type == MatchTypes::League && player.CurrentLeague) {
        KeepResult(player.CurrentLeague->GetNextFixture(player.ID), statistics);
    } else if (match.Type == MatchTypes::Tournament) {
        KeepResult(GetNextTournamentFixture(player), statistics);
    }
    return outcome;
}

void StartLeague(PlayerData& player, const GameData& data, int64_t now)
{
    auto league = std::make_shared<League>();
    league->Level = player.LeagueLevel;
    league->name = data.GetLeagueByLevel(league->Level)->NameKey;
    league->StartSeasonTimestamp = now;
    league->DayLengthMs = TimeUtility::DayLength;
    league->ID = player.ID + "." + std::to_string(now);
    for (int day = 1; day <= league->maxDays; ++day) {
        auto fixture = std::make_shared<LeagueFixtures>(player.ID, std::string(), MatchTypes::League);
        fixture->id = league->ID + "." + std::to_string(day);
        fixture->day = day;
        league->Fixtures.push_back(std::move(fixture));
    }
    player.CurrentLeague = std::move(league);
}

LeagueOutcome FinishLeague(PlayerData& player, const GameData& data, UniformRandom& random)
{
    const League& league = *player.CurrentLeague;
    LeagueOutcome outcome;
    LeagueResult& result = outcome.Result;
    result.ID = league.ID;
    result.Level = league.Level;
    result.MaxDays = league.maxDays;
    result.FirstDayUS = league.StartSeasonTimestamp / 1000;
    result.DayLengthInSec = static_cast<int32_t>(league.DayLengthMs / 1000);
    for (const auto& fixture : league.Fixtures) {
        bool isWon = fixture->IsPlayed() && fixture->IsVictory();
        result.Games += fixture->IsPlayed();
        result.Wins += isWon;
        result.Points += isWon ? fixture->score_0 : 0;
        result.DurSec += fixture->matchTime;
    }
    // Every defeat costs a place.
    result.Loses = result.Games - result.Wins;
    result.Place = result.Loses + 1;
    RegisterLastLeague(player, result, data);

    outcome.Reward =
        DrawReward(data.GetLeagueByLevel(league.Level)->GetLeagueEndReward(result.Place), player, data, random);
    AcceptReward(player, outcome.Reward);
    const auto& leagues = data.Leagues();
    auto reached = std::find(leagues.begin(), leagues.end(), data.FindLeagueByRating(player.EloRating));
    outcome.NewLevel = player.LeagueLevel = static_cast<int>(reached - leagues.begin()) + 1;
    player.CurrentLeague.reset();
    return outcome;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
