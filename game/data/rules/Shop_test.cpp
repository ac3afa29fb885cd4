/*
 * Covers buying and what surrounds it: boosts, coaches, products, special offers, claims,
 * achievement progress, upgrade resets and abandoned matches. The steps of a test share one
 * player, wallet and random source, so later expectations build on earlier purchases. Time is
 * passed in as a number, which lets a loop run through weeks of offers at once. Many amounts are
 * compared with values saved beforehand, so that starting balances don't matter.
 */
#include "game/data/rules/Shop.h"

#include "game/data/rules/Achievements.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Progress.h"
#include "game/data/rules/SpecialOffers.h"
#include "game/data/rules/Upgrades.h"
#include "game/data/tables/Achievement.h"
#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

using namespace PlayerDataUtility;

class ShopTest : public NewPlayerTest
{
protected:
    const ProductInfo& Product(const char* id) { return *Tables.FindProduct(id); }
    // Grants without a sale or payment check, as if the product had been paid for.
    RewardData Buy(const char* id) { return GrantProduct(Player, Product(id), Tables, Now, Random); }
};

TEST_F(ShopTest, BoostsAreSoldInPackages)
{
    auto boost = Tables.FindBoost("stamina");
    Wallet.PremiumCoins = 100;
    PurchaseBoosts(Player, boost, 55, Tables, Now);
    EXPECT_EQ(Wallet.PremiumCoins, 100 - 50) << "10 % off";
    // A wrong size is refused before any payment, so the count below is still 55.
    EXPECT_THROW(PurchaseBoosts(Player, boost, 7, Tables, Now), std::invalid_argument);
    BoostInstance& card = *Player.Inventory.GetBoost(boost);
    EXPECT_EQ(card.Count, 55);
    // Set by hand so that one use empties it and the next one meets zero.
    card.Count = 1;
    EXPECT_TRUE(ConsumeBoost(Player, card));
    EXPECT_FALSE(ConsumeBoost(Player, card));
    EXPECT_EQ(card.Count, 0);
}

TEST_F(ShopTest, ACoachIsPaidOnce)
{
    Wallet.GoldCoins = 60;
    HireCoach(Player, *Tables.GetCoach("amanda"), Tables, Now);
    // The first call took 50 of the 60 coins, so the 10 left would not cover a second charge.
    HireCoach(Player, *Tables.GetCoach("amanda"), Tables, Now);
    EXPECT_EQ(Wallet.GoldCoins, 10);
}

TEST_F(ShopTest, ProductsBringAllThatIsInThem)
{
    int premium = Wallet.PremiumCoins;
    Buy("premium2");
    // The second purchase brings 250 in place of the usual 165, not on top of it.
    RegisterDiscount(Player, {"premium2", "more", 250, 0, Now + 1000}, Tables, Now);
    Buy("premium2");
    EXPECT_EQ(Wallet.PremiumCoins, premium + 165 + 250);

    Buy("unlimitedweek");
    // Time is added to what is still running: two weeks make 14 days.
    Buy("unlimitedweek");
    EXPECT_EQ(GetUnlimitedGameplayDuration(Player, Now), 14 * TimeUtility::DayLength);
    EXPECT_FALSE(IsProductSoldOut(Player, Product("seasonpass"), Now));
    Buy("seasonpass");
    EXPECT_EQ(Wallet.SeasonPass, Player.Season.Id);
    EXPECT_TRUE(IsProductSoldOut(Player, Product("seasonpass"), Now));
}

TEST_F(ShopTest, SpecialOffersComeAndGo)
{
    // The product is in the tables, but without an entry among the player's offers it is not on
    // sale.
    EXPECT_FALSE(IsProductOnSale(Player, Product("welcomepack"), Tables, Now));
    EXPECT_TRUE(DealSpecialOffers(Player, Tables, Now, Random).Offers.empty()) << "he has just begun";
    int64_t nextDay = Now + TimeUtility::DayLength;
    NewOffers dealt = DealSpecialOffers(Player, Tables, nextDay, Random);
    ASSERT_EQ(dealt.Offers.size(), 1u);
    EXPECT_EQ(dealt.Offers[0].ProductId, "welcomepack");
    EXPECT_TRUE(DealSpecialOffers(Player, Tables, nextDay + 1, Random).Offers.empty()) << "he knows it";
    EXPECT_TRUE(IsProductOnSale(Player, Product("welcomepack"), Tables, nextDay));
    Buy("welcomepack");
    EXPECT_TRUE(IsProductSoldOut(Player, Product("welcomepack"), Now)) << "one for each player";

    // In a season everybody gets each kind of terms at least once.
    Player.Level = 10;
    // The random source has a say in the dealing, so sums over 60 days are checked instead of
    // single days; only the price offers have an exact count.
    size_t offers = 0, discounts = 0, prices = 0;
    bool hadPromotion = false;
    for (int day = 0; day < 60; ++day) {
        int64_t now = Now + day * TimeUtility::DayLength;
        dealt = DealSpecialOffers(Player, Tables, now, Random);
        offers += dealt.Offers.size();
        discounts += dealt.Discounts.size();
        prices += dealt.Prices.size();
        hadPromotion |= IsProductOnSale(Player, Product("seasonpasspromo"), Tables, now);
        // All three kinds together stay within two a day.
        EXPECT_LE(dealt.Offers.size() + dealt.Discounts.size() + dealt.Prices.size(), 2u) << "day " << day;
    }
    EXPECT_GE(offers, 3u);
    EXPECT_GE(discounts, 3u);
    EXPECT_EQ(prices, 1u);
    EXPECT_TRUE(hadPromotion);
}

TEST_F(ShopTest, NothingIsOfferedThatHeCannotUse)
{
    const ProductInfo& pack = Product("specialstarterpack");
    EXPECT_FALSE(IsProductExcluded(Player, pack));
    Brisquell::SkillCardInstance& speed = Player.Skills.GetCard(SkillPointType::Speed);
    speed.Level = speed.MaxLevel();
    // The level was set directly, so what the card still needs must be worked out again.
    speed.CalculateCardsToMaxLevel();
    EXPECT_TRUE(IsProductExcluded(Player, pack)) << "his speed can't grow";
    Player.Level = 10;
    Wallet.GoldCoins = 12'000'000;
    for (int day = 0; day < 60; ++day) {
        NewOffers dealt = DealSpecialOffers(Player, Tables, Now + day * TimeUtility::DayLength, Random);
        for (const SpecialOfferInfo& offer : dealt.Offers) {
            EXPECT_NE(offer.ProductId, "coinsale") << "he has more than enough";
        }
    }
    EXPECT_FALSE(IsProductExcluded(Player, Product("premium1")));

    EXPECT_FALSE(IsProductExcluded(Player, Product("skillpack4")));
    Player.Skills.AvailableSkillsToGet = 20;
    // Twice 20 is 40, and 50 is beyond that limit.
    EXPECT_TRUE(IsProductExcluded(Player, Product("skillpack4"))) << "50 cards for 20 places";
}

TEST_F(ShopTest, ClaimsAreGoodOnce)
{
    int premium = Wallet.PremiumCoins;
    // Pays 3 premium coins; the repeated and the unknown claim both throw, so the gain stays at 3.
    ClaimLinkReward(Player, "TW_LR");
    EXPECT_THROW(ClaimLinkReward(Player, "TW_LR"), std::invalid_argument);
    EXPECT_THROW(ClaimLinkReward(Player, "XX"), std::invalid_argument);
    EXPECT_EQ(Wallet.PremiumCoins, premium + 3);
    EXPECT_GT(ClaimHourlyReward(Player, 1, Tables, Random).GetSkillCount(), 0);
    for (int place : {0, 11, -4}) {
        EXPECT_THROW(ClaimHourlyReward(Player, place, Tables, Random), std::invalid_argument);
    }
    AddEnergy(Player, Now);
    // The added energy may go over the maximum.
    EXPECT_EQ(Wallet.Energy, Wallet.MaxEnergy + 1);
    RewardData last;
    last.Coins = 5;
    last.SeasonPoints = 7;
    int points = Wallet.SeasonPoints;
    int coins = Wallet.GoldCoins;
    // The 5 coins are paid once more, but the 7 season points are not.
    DoubleLastReward(Player, last);
    EXPECT_EQ(Wallet.GoldCoins, coins + 5);
    EXPECT_EQ(Wallet.SeasonPoints, points);
}

TEST_F(ShopTest, ProgressIsWhatTheProfileProves)
{
    auto find = [&](const char* id) -> const Achievement& {
        return *FindById(Tables.Achievements, std::string_view(id));
    };
    for (int i = 0; i < 6; ++i) {
        Play(MatchTypes::League, true, 400);
    }
    struct Case
    {
        const char* id;
        int reported;
        int progress;
    };
    // A report of 10 wins is cut to the 6 played, and one of 0 is raised to 6. The 25 aces stand
    // as reported. League, level and cup follow the profile, whatever was reported. The cases run
    // on one player, so each report meets what the earlier ones left.
    for (const Case& test : {Case{"leaguewins10", 10, 6},
                             {"leaguewins10", 0, 6},
                             {"streak10", 10, 6},
                             {"aces25", 25, 25},
                             {"reachleague10", 1, 0},
                             {"level5", 5, 1},
                             {"cuphard", 1, 0}}) {
        ReportAchievement(Player, find(test.id), test.reported, 0, 0);
        VerifyProgress(Player, find(test.id), Tables);
        EXPECT_EQ(GetAchievementProgress(Player, find(test.id)), test.progress) << test.id;
    }
    // Without VerifyProgress the report counts as it stands, so a streak can fall from 6 to 0.
    ReportAchievement(Player, find("streak10"), 0, 0, 0);
    EXPECT_EQ(GetAchievementProgress(Player, find("streak10")), 0) << "the row is over";
}

TEST_F(ShopTest, AResetGivesBackWhatUpgradesTook)
{
    auto& card = Player.Skills.AddCard(SkillPointType::Power, 20);
    Wallet.GoldCoins = 100;
    Upgrade(Player, card, Tables, Now);
    Upgrade(Player, card, Tables, Now);
    // Read after both upgrades, so the 13 added by the reset are the cards that they used.
    int cards = card.Count;
    // Makes sure that the upgrades did cost coins; otherwise the return to 100 would prove
    // nothing.
    EXPECT_LT(Wallet.GoldCoins, 100);
    ResetUpgrades(Player);
    EXPECT_EQ(Wallet.GoldCoins, 100);
    EXPECT_EQ(card.Level, 1);
    EXPECT_EQ(card.Count, cards + 13);
}

TEST_F(ShopTest, WhoLeavesAMatchLosesIt)
{
    Player.EloRating = 600;
    MatchInfo match;
    match.Type = MatchTypes::League;
    int coins = Wallet.GoldCoins;
    StoredMatchStatistics statistics;
    // Leaving early costs rating and brings no coins, yet the match still counts as played.
    statistics.IsCanceled = true;
    statistics.TopPlayer.Points = 7;
    MatchOutcome outcome = FinishMatch(Player, match, statistics, 600, Tables, Random);
    EXPECT_LT(outcome.RatingChange, 0);
    EXPECT_EQ(Wallet.GoldCoins, coins);
    EXPECT_EQ(Player.Statistics.LeagueMatchesPlayed, 1);
}

} // namespace
} // namespace Orvanne::Kestrune
