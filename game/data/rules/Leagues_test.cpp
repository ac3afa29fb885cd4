/*
 * Plays whole leagues from StartLeague to FinishLeague with a chosen number of defeats, and
 * compares place, prize, level and end time with what that number should give. The wording of a
 * place is tested apart from that.
 */
#include "game/data/rules/Leagues.h"

#include "game/data/profile/League.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

using LeaguesTest = NewPlayerTest;

TEST_F(LeaguesTest, ALeagueEndsWithAPlaceForEveryDefeat)
{
    // No defeat, a few, and nothing but defeats: places 1, 3 and 10, the last of which brings no
    // coins.
    for (int defeats : {0, 2, 9}) {
        StartLeague(Player, Tables, Now);
        Player.EloRating = Tables.CurrentBalance.GetLeagueByLevel(defeats == 0 ? 3 : 1)->Rating;
        int matches = 0;
        while (Player.CurrentLeague->GetNextFixture(Player.ID)) {
            // The defeats come first: with two of them, matches 0 and 1 are lost and 2 to 8 are
            // won.
            Play(MatchTypes::League, matches++ >= defeats, Player.EloRating);
        }
        int coins = Wallet.GoldCoins;
        Now += 2 * TimeUtility::DayLength;
        LeagueOutcome outcome = FinishLeague(Player, Tables, Now, Random);
        // The length of a day is rounded down to whole seconds, which over nine days can lose up
        // to eight, hence the tolerance of ten.
        EXPECT_NEAR(outcome.Result.EndTime(), Now, 10'000) << "not nine days after it began";
        EXPECT_EQ(matches, 9);
        EXPECT_EQ(outcome.Result.Place, defeats + 1);
        EXPECT_EQ(Wallet.GoldCoins - coins, outcome.Reward.Coins);
        EXPECT_EQ(outcome.Reward.Coins > 0, defeats < 9);
        EXPECT_EQ(Tables.CurrentBalance.GetLeagueByLevel(Player.LeagueLevel),
                  Tables.CurrentBalance.FindLeagueByRating(Player.EloRating));
        Now += TimeUtility::DayLength;
    }
    EXPECT_EQ(Player.LastLeagues.size(), 3u);
    // Of the three leagues only the one without a defeat brings a gold cup.
    EXPECT_EQ(Player.Statistics.TotalGoldCups, 1);
}

TEST(Leagues, PlacesHaveTheirEndings)
{
    TestWorld world; // speaks English, whatever this machine's player has chosen
    for (auto [place, text] : {std::pair{1, "1st place"}, {3, "3rd place"}, {10, "10th place"}, {12, "12th place"}}) {
        EXPECT_EQ(GetLocalizedPlace(place), text);
    }
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
