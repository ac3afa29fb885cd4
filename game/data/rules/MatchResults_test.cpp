/*
 * Wins and loses one match of each of four kinds through the fixture's Play, and checks that the
 * right counters, the rating and the wallet follow.
 */
#include "game/data/rules/MatchResults.h"

#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

using MatchResultsTest = NewPlayerTest;

TEST_F(MatchResultsTest, EachKindOfMatchCountsAndPaysForItself)
{
    struct Case
    {
        MatchTypes type;
        // Pointers to members let each case name its own two counters, which are then read from
        // the same statistics object.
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
        // Both matches use this rating for the opponent, so the win is against an equal and must
        // raise a rated player. An unrated kind has to leave the rating where it is.
        int rating = Player.EloRating;
        int points = Wallet.SeasonPoints;
        RewardData win = Play(test.type, true, rating).Reward;
        EXPECT_EQ(Player.EloRating > rating, test.isRated);
        RewardData loss = Play(test.type, false, rating).Reward;
        // One win and one defeat: two played, one won.
        EXPECT_EQ(Player.Statistics.*test.played, 2);
        EXPECT_EQ(Player.Statistics.*test.won, 1);
        EXPECT_EQ(Wallet.SeasonPoints, points + 11) << "every point that was won";
        // A draw may pay in coins or in skills, so the two are added up before win and defeat are
        // compared.
        EXPECT_GT(win.Coins + win.GetSkillCount(), loss.Coins + loss.GetSkillCount());
    }
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
