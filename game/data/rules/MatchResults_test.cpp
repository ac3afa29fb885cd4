#include "game/data/rules/MatchResults.h"

#include "game/data/League.h"
#include "game/data/rules/Ratings.h"
#include "game/data/testing/NewPlayerTest.h"
#include "game/match/rules/MatchInfo.h"
#include "game/match/rules/MatchStatisticsData.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

class MatchResultsTest : public NewPlayerTest
{
protected:
    MatchOutcome Play(MatchTypes type, bool isWon, int opponentRating)
    {
        MatchInfo match;
        match.Type = type;
        match.TrainingType = type == MatchTypes::Training ? TrainingType::Basic : TrainingType::None;
        MatchStatisticsData statistics;
        statistics.BottomPlayer.Points = isWon ? 7 : 4;
        statistics.TopPlayer.Points = isWon ? 4 : 7;
        return FinishMatch(Player, match, statistics, opponentRating, Tables, Random);
    }
};

TEST_F(MatchResultsTest, ARatingMovesTowardsHowStrongThePlayerIs)
{
    for (int opponent : {0, 900, 1000, 1100, 4000}) {
        int won = GetRatingChange(1000, opponent, true);
        int lost = GetRatingChange(1000, opponent, false);
        EXPECT_GE(won, 1) << "the client tells a win by it";
        EXPECT_LE(lost, 0);
        EXPECT_NEAR(won - lost, 32, 1);
        EXPECT_NEAR(GetWinChance(1000, opponent) + GetWinChance(opponent, 1000), 1.0f, 1e-5f);
    }
    EXPECT_GT(GetRatingChange(1000, 1100, true), GetRatingChange(1000, 900, true));
    EXPECT_EQ(GetRatingChange(5, 5, false), -5) << "none is below 0";
}

TEST_F(MatchResultsTest, EachKindOfMatchCountsAndPaysForItself)
{
    struct Case
    {
        MatchTypes type;
        int32_t PlayerStatistics::*played;
        int32_t PlayerStatistics::*won;
        bool isRated;
    };
    for (const Case& test :
         {Case{MatchTypes::League, &PlayerStatistics::LeagueMatchesPlayed, &PlayerStatistics::LeagueMatchesWon, true},
          {MatchTypes::Quick, &PlayerStatistics::QuickMatchesPlayed, &PlayerStatistics::QuickMatchesWon, true},
          {MatchTypes::Tournament, &PlayerStatistics::TournamentMatchesPlayed, &PlayerStatistics::TournamentMatchesWon,
           true},
          {MatchTypes::Training, &PlayerStatistics::TrainingMatchesPlayed, &PlayerStatistics::TrainingMatchesWon,
           false}}) {
        SCOPED_TRACE(EnumName(test.type));
        int rating = Player.EloRating;
        int points = Wallet.SeasonPoints;
        RewardData win = Play(test.type, true, rating).Reward;
        EXPECT_EQ(Player.EloRating > rating, test.isRated);
        RewardData loss = Play(test.type, false, rating).Reward;
        EXPECT_EQ(Player.Statistics.*test.played, 2);
        EXPECT_EQ(Player.Statistics.*test.won, 1);
        EXPECT_EQ(Wallet.SeasonPoints, points + 11) << "every point that was won";
        EXPECT_GT(win.Coins + win.GetSkillCount(), loss.Coins + loss.GetSkillCount());
    }
}

TEST_F(MatchResultsTest, ALeagueEndsWithAPlaceForEveryDefeat)
{
    for (int defeats : {0, 2, 9}) {
        StartLeague(Player, Tables, Now);
        Player.EloRating = Tables.GetLeagueByLevel(defeats == 0 ? 3 : 1)->Rating;
        int matches = 0;
        while (Player.CurrentLeague->GetNextFixture(Player.ID)) {
            Play(MatchTypes::League, matches++ >= defeats, Player.EloRating);
        }
        int coins = Wallet.GoldCoins;
        LeagueOutcome outcome = FinishLeague(Player, Tables, Random);
        EXPECT_EQ(matches, 9);
        EXPECT_EQ(outcome.Result.Place, defeats + 1);
        EXPECT_EQ(Wallet.GoldCoins - coins, outcome.Reward.Coins);
        EXPECT_EQ(outcome.Reward.Coins > 0, defeats < 9);
        EXPECT_EQ(Tables.GetLeagueByLevel(Player.LeagueLevel), Tables.FindLeagueByRating(Player.EloRating));
        Now += TimeUtility::DayLength;
    }
    EXPECT_EQ(Player.LastLeagues.size(), 3u);
    EXPECT_EQ(Player.Statistics.TotalGoldCups, 1);
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
