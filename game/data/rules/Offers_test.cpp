/*
 * Checks how offers come and go: a later one replaces an earlier one, a repeated one changes
 * nothing, and owned products drop out. Time stands still at one fixed moment, so that the ends of
 * offers can be set exactly on it or just after it. The offer wall is tested for paying a
 * transaction once.
 */
#include "game/data/rules/Offers.h"

#include "engine/testing/TestWorld.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

// In milliseconds, like the times the rules expect.
constexpr int64_t Today = 1'800'000'000'000;

// Members are built in the order they stand: the world before the tables, the tables before the
// product found in them, and the player before the reference to his hints.
class OffersTest : public testing::Test
{
protected:
    TestWorld world;
    const GameData& Tables = GameData::Instance();
    const ProductInfo& Coins = *Tables.FindProduct("coins1");
    PlayerData Player;
    HintsData& Hints = Player.Hints;
};

TEST_F(OffersTest, TheLastPriceOfAProductCounts)
{
    RegisterIAPPrice(Player, {"coins1", "a", 5, 0, Today}, Tables, Today);
    RegisterIAPPrice(Player, {"coins1", "b", 7, 0, Today}, Tables, Today);
    // The second price, 7, has replaced the first, 5, instead of joining it.
    EXPECT_EQ(GetProductPrice(Player, Coins)->ToPrice(), (Price{7, CurrencyType::PremiumCoins}));
    EXPECT_EQ(Hints.IAPPrices.Count(), 1u);

    RegisterDiscount(Player, {"coins1", "a", 0, 500, Today}, Tables, Today);
    EXPECT_EQ(Hints.NewIAPDiscounts, std::set<std::string>{"coins1"});
    // Mark and flag are cleared as if the player had looked and the profile had been saved.
    // Whatever appears in them afterwards comes from the next calls.
    Hints.NewIAPDiscounts.clear();
    Hints.IsDirty = false;
    RegisterDiscount(Player, {"coins1", "a", 0, 500, Today}, Tables, Today);
    // A product that is not in the tables is ignored without an error.
    RegisterDiscount(Player, {"unheard", "a", 0, 500, Today}, Tables, Today);
    EXPECT_TRUE(Hints.NewIAPDiscounts.empty()) << "nothing new";
    EXPECT_FALSE(Hints.IsDirty);
    // Only the coins differ from the last one, and that is enough to replace it.
    RegisterDiscount(Player, {"coins1", "a", 0, 600, Today}, Tables, Today);
    EXPECT_EQ(GetDiscount(Player, Coins)->GoldCoins, 600);

    // The last moment of a price still counts, that of a discount doesn't.
    RemoveIrrelevantDiscounts(Player, Tables, Today);
    EXPECT_EQ(GetDiscount(Player, Coins), nullptr);
    EXPECT_TRUE(Hints.NewIAPDiscounts.empty());
    EXPECT_NE(GetProductPrice(Player, Coins), nullptr);
    EXPECT_EQ(Hints.NewIAPPrices.size(), 1u);
}

TEST_F(OffersTest, NobodyIsOfferedWhatHeOwns)
{
    struct Case
    {
        const char* product;
        // Gives the player the product by writing straight into his wallet, without a purchase.
        std::function<void(PlayerCurrency&)> own;
    };
    for (const Case& test : std::vector<Case>{
             {"tournamentmonth", [](auto& wallet) { wallet.TournamentMonthSubscriptionStartData = Today; }},
             {"alltournaments", [](auto& wallet) { wallet.AllTournaments = true; }},
             {"seasonpass", [](auto& wallet) { wallet.SeasonPass = 1; }},
             {"unlimitedweek", [](auto& wallet) { wallet.UnlimitedGameplayEndTime = -1; }}}) {
        SCOPED_TRACE(test.product);
        for (const char* neighbour : {"coins1", test.product, "coins2"}) {
            // The end is one millisecond after now, the earliest at which a discount survives the
            // cleaning. Only ownership can therefore remove one here.
            RegisterDiscount(Player, {neighbour, "a", 0, 500, Today + 1}, Tables, Today);
        }
        // Holds in later rounds as well: the two coin offers are still there from the round before
        // and equal to the new ones, so only the tested product is added.
        EXPECT_EQ(Hints.IAPDiscounts.Count(), 3u);
        test.own(Player.Currency);
        EXPECT_TRUE(IsProductOwned(Player, *Tables.FindProduct(test.product), Today));
        RemoveIrrelevantDiscounts(Player, Tables, Today);
        // The owned product is gone and both neighbours have stayed.
        EXPECT_EQ(Hints.IAPDiscounts.Count(), 2u);
        RegisterDiscount(Player, {test.product, "b", 0, 500, Today + 1}, Tables, Today);
        // What he owns can't come back as a new offer either.
        EXPECT_EQ(Hints.IAPDiscounts.Count(), 2u);
    }
    // The wallet has kept what every round gave it. With the month taken away, all tournaments
    // alone must still make the month count as owned.
    Player.Currency.TournamentMonthSubscriptionStartData = 0;
    EXPECT_TRUE(IsProductOwned(Player, *Tables.FindProduct("tournamentmonth"), Today))
        << "who has them for good needs no month";
    const ProductInfo& membership = *Tables.FindProduct("premiumforever");
    EXPECT_TRUE(IsSpecialOfferProductActual(Player, membership));
    // The -1 makes the membership one without end, after which the product for ever has nothing to
    // add.
    AddPremiumMembership(Player, Today, -1);
    EXPECT_FALSE(IsSpecialOfferProductActual(Player, membership));
}

TEST_F(OffersTest, EachOfferWallRewardIsPaidOnce)
{
    RegisterOfferWallReward(Player, {"a", 5});
    RegisterOfferWallReward(Player, {"b", 7});
    // The same transaction again; the list stays at two.
    RegisterOfferWallReward(Player, {"a", 5});
    EXPECT_EQ(Player.CompletedOffers.size(), 2u);
    // Passes an element of the very list it is removed from, which the function has to cope with.
    // The coins are those of "a", and "b" must be what is left.
    AcceptOfferWallReward(Player, Player.CompletedOffers.front());
    EXPECT_EQ(Player.Currency.PremiumCoins, 5);
    EXPECT_EQ(Player.CompletedOffers.at(0).TransactionId, "b");
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
