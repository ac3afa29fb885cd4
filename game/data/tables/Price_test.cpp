/*
 * Checks prices against small tables of cases: their order, the discount shown, their texts, and
 * the rule that a free price is the same in any currency.
 */
#include "game/data/tables/Price.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Price, PremiumCoinsAreWorthMore)
{
    // Each is worth less than the next one.
    const Price ascending[] = {{0, CurrencyType::PremiumCoins},
                               {5, CurrencyType::Coins},
                               {100, CurrencyType::Coins},
                               {5, CurrencyType::PremiumCoins},
                               {6, CurrencyType::PremiumCoins}};
    // Runs over all 25 pairs in both directions, so a price must also not be less than itself.
    for (size_t i = 0; i < std::size(ascending); ++i) {
        for (size_t j = 0; j < std::size(ascending); ++j) {
            EXPECT_EQ(ascending[i] < ascending[j], i < j) << i << " " << j;
        }
    }
    // Equal prices need equal hashes, so a free one must ignore its currency.
    EXPECT_EQ(std::hash<Price>()({0, CurrencyType::Energy}), std::hash<Price>()(Price::Zero));
}

TEST(Price, ShowsDiscountsInSteps)
{
    struct Case
    {
        int full;
        int discounted;
        int shown;
    };
    // Free to begin with shows 0 and free afterwards 100; between them 1 and 99 percent must not
    // round to the ends, and 33.75 percent is cut to 33 before it rounds to 35.
    for (const Case& test : {Case{100, 50, 50}, {100, 99, 1}, {100, 0, 100}, {100, 1, 99}, {0, 5, 0}, {80, 53, 35}}) {
        EXPECT_EQ((Price{test.full}.GetRoundDiscountValue({test.discounted})), test.shown)
            << test.full << " " << test.discounted;
    }
}

TEST(Price, NamesItselfForPlayersAndForAnalytics)
{
    struct Case
    {
        Price price;
        const char* text;
        const char* rich;
        const char* analytics;
    };
    // Energy has a plain text but no rich one, and analytics counts it as free whatever the
    // amount.
    for (const Case& test : {
             Case{{0, CurrencyType::PremiumCoins}, "Free", "", "free"},
             {{3, CurrencyType::Energy}, "3 Energy", "", "free"},
             {{5, CurrencyType::Coins}, "5 Coins", "<style=GoldCoins>5</style><sprite name=\"GoldCoin\">", "soft_5"},
             {{7, CurrencyType::PremiumCoins},
              "7 PremiumCoins",
              "<style=PremiumCoins>7</style><sprite name=\"PremiumCoin\">",
              "hard_7"},
         }) {
        EXPECT_EQ(test.price.ToString(), test.text);
        EXPECT_EQ(test.price.ToRichText(), test.rich);
        EXPECT_EQ(test.price.ToAnalyticsString(), test.analytics);
    }
    EXPECT_EQ((Price{0, CurrencyType::PremiumCoins}), Price::Zero);
    EXPECT_NE((Price{5, CurrencyType::PremiumCoins}), (Price{5, CurrencyType::Coins}));
}

} // namespace
} // namespace Orvanne::Kestrune
