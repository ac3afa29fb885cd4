/*
 * Carries a finished match into the profile: first the statistics, then the reward, then the
 * rating, and last the fixture it was played for. FinishMatch leads through these steps and sees
 * the match from the side of the bottom player, who is the owner of the profile. Storing the
 * result in the fixture is what marks it as played, and so lets a league or tournament move on.
 * Leagues later compute their place and points from these stored fixtures.
 */
#include "game/data/rules/MatchResults.h"

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/MatchKind.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Ratings.h"
#include "game/data/rules/Rewards.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// Picks the pair of counters for the kind of match and passes both to one lambda, so that no kind
// can count a win without a match. Developer matches share the counters of friendly ones, and
// kinds not named here are not counted.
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
    case MatchTypes::Developer:
        count(statistics.FriendlyMatchesPlayed, statistics.FriendlyMatchesWon);
        break;
    default:
        break;
    }
}

// Each total exists twice, for rated and for unrated matches. Quick and tournament matches thus
// add to the totals called League if their type is rated.
void CountPoints(PlayerStatistics& statistics, const StoredMatchStatistics& match, bool isRated)
{
    const MatchSideData& own = match.BottomPlayer;
    (isRated ? statistics.TotalNetPointsLeague : statistics.TotalNetPointsTraining) += own.NetPoints;
    (isRated ? statistics.AcePointsLeague : statistics.AcePointsTraining) += own.Aces;
    (isRated ? statistics.TotalPointsLeague : statistics.TotalPointsTraining) += own.Points;
    (isRated ? statistics.TotalLostPointsLeague : statistics.TotalLostPointsTraining) += match.TopPlayer.Points;
    (isRated ? statistics.TotalUnforcedErrorsLeague : statistics.TotalUnforcedErrorsTraining) += own.UnforcedErrors;
    (isRated ? statistics.TotalWinnersLeague : statistics.TotalWinnersTraining) += own.WinnersCount;
}

} // namespace

// Score 0 is that of the bottom player and score 1 that of the top one. FinishLeague relies on
// this order when it adds up the points of won matches, and it sums matchTime for the duration of
// the league.
void KeepResult(LeagueFixtures& fixture, const StoredMatchStatistics& match)
{
    fixture.status = FixtureState::Played;
    fixture.Stats = match;
    fixture.score_0 = match.BottomPlayer.Points;
    fixture.score_1 = match.TopPlayer.Points;
    fixture.matchTime = static_cast<int32_t>(match.Duration);
}

MatchOutcome FinishMatch(PlayerData& player, const MatchKind& match, const StoredMatchStatistics& statistics,
                         int opponentRating, const GameData& data, UniformRandom& random)
{
    MatchOutcome outcome;
    outcome.IsWon = IsBottom(statistics.WinSide());
    bool isRated = IsRatedMatchType(match.Type);
    CountMatch(player.Statistics, match.Type, outcome.IsWon);
    CountPoints(player.Statistics, statistics, isRated);
    // A canceled match has been counted above and still changes the rating below if it is rated,
    // but it pays nothing. Developer matches pay nothing either.
    if (!statistics.IsCanceled && match.Type != MatchTypes::Developer) {
        outcome.Reward = DrawReward(player, GetMatchReward(player, match, outcome.IsWon, data), data, random);
        // Set after the draw, as it replaces what the draw may have put there. Every point of the
        // player's own counts, in a defeat too: 4 points in a lost match are 4 season points. It
        // has to happen before the reward is accepted.
        outcome.Reward.SeasonPoints = statistics.BottomPlayer.Points;
        AcceptReward(player, outcome.Reward);
    }
    if (isRated) {
        // The change is worked out from the rating before the match, and kept in the outcome for
        // the caller.
        outcome.RatingChange = GetRatingChange(player.EloRating, opponentRating, outcome.IsWon);
        UpdateEloRating(player, player.EloRating + outcome.RatingChange, data);
    }
    // Stays null for other kinds of match, for a league match without a current league, and when
    // no fixture is left. The match has then been counted and paid all the same, and only the
    // storing is skipped.
    std::shared_ptr<LeagueFixtures> fixture;
    if (match.Type == MatchTypes::League && player.CurrentLeague) {
        fixture = player.CurrentLeague->GetNextFixture(player.ID);
    } else if (match.Type == MatchTypes::Tournament) {
        fixture = GetNextTournamentFixture(player);
    }
    if (fixture) {
        KeepResult(*fixture, statistics);
    }
    return outcome;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
