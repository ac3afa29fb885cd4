/*
 * Tries the rating rules on opponents from far weaker to far stronger.
 */
#include "game/data/rules/Ratings.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

TEST(Ratings, ARatingMovesTowardsHowStrongThePlayerIs)
{
    for (int opponent : {0, 900, 1000, 1100, 4000}) {
        int won = GetRatingChange(1000, opponent, true);
        int lost = GetRatingChange(1000, opponent, false);
        EXPECT_GE(won, 1) << "the client tells a win by it";
        EXPECT_LE(lost, 0);
        // 32 * (1 - chance) and 32 * chance make 32 together; the tolerance is for rounding.
        EXPECT_NEAR(won - lost, 32, 1);
        EXPECT_NEAR(GetWinChance(1000, opponent) + GetWinChance(opponent, 1000), 1.0f, 1e-5f);
    }
    EXPECT_GT(GetRatingChange(1000, 1100, true), GetRatingChange(1000, 900, true));
    // Even players would move by 16, but a loss takes no more than the 5 there are.
    EXPECT_EQ(GetRatingChange(5, 5, false), -5) << "none is below 0";
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
