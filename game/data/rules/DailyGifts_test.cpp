/*
 * Plays the daily rewards and shop offers through with the fixture's tables and player. The first
 * test walks the whole calendar and buys everything dealt each day; the others build offers and
 * rewards by hand to reach the edges: used up, expired, too early, already collected.
 */
#include "game/data/rules/DailyGifts.h"

#include "game/data/testing/NewPlayerTest.h"

namespace Orvanne::Kestrune::PlayerDataUtility {
namespace {

using DailyGiftsTest = NewPlayerTest;

TEST_F(DailyGiftsTest, EveryDayBringsAGiftAndOffersThatThePlayerCanUse)
{
    Player.Level = 4; // he has two boosts to choose from
    int days = static_cast<int>(Tables.DailyRewards.size());
    // One day more than the calendar has, so that the last pass sees the newly dealt calendar at
    // level 0.
    for (int day = 0; day < days + 1; ++day) {
        ASSERT_TRUE(IsDailyRewardAvailable(Player, Now));
        EXPECT_EQ(Player.Offers.DailyRewardLevel, day % days);
        // A copy, as collecting on the last day clears the list.
        const RewardSet announced = Player.Offers.DailyRewards[static_cast<size_t>(day % days)].MainRewardSet;
        RewardData gift = CollectDailyReward(Player, Tables, Now, Random);
        EXPECT_FALSE(gift.IsEmpty());
        EXPECT_EQ(gift.GetSkillCount(), CountCards(announced.GuaranteedSkills)) << "as announced";
        EXPECT_FALSE(IsDailyRewardAvailable(Player, Now));

        DealDailyOffers(Player, Tables, Now, Random);
        std::set<const BoostInfo*> boosts;
        for (DailyOfferInstance& offer : Player.Offers.DailyOffers) {
            EXPECT_TRUE(!offer.Boost || boosts.insert(offer.Boost.get()).second) << "twice on one day";
            EXPECT_TRUE(!offer.Equipment || offer.Equipment->UnlockRequirements.Check(Player)) << offer.Id;
            // Filled up before each purchase, so that anything below 1000 afterwards was paid for
            // this offer.
            Wallet.GoldCoins = Wallet.PremiumCoins = 1000;
            PurchaseDailyOffer(Player, offer, Tables, Now);
            EXPECT_TRUE(offer.IsWatchAd || Wallet.GoldCoins < 1000 || Wallet.PremiumCoins < 1000) << offer.Id;
        }
        Now += TimeUtility::DayLength;
    }
}

TEST_F(DailyGiftsTest, FreeCoinsAndAdvertsLeaveNoEmptyPlace)
{
    DailyOfferInstance free;
    free.Id = "1";
    free.Type = DailyOfferType::Coins;
    free.Coins = 3;
    free.AvailableCount = 1;
    // Still open at Now, over at Now + 1, since the end itself no longer counts.
    free.ExpirationTime = Now + 1;
    DailyOfferInstance gear = free;
    gear.Id = "2";
    gear.Type = DailyOfferType::Equipment;
    gear.Equipment = Tables.DefaultRacket;
    Player.Offers.DailyOffers = {free, gear};
    for (DailyOfferInstance& offer : Player.Offers.DailyOffers) {
        PurchaseDailyOffer(Player, offer, Tables, Now);
    }
    EXPECT_EQ(Player.Offers.DailyOffers[1].AvailableCount, 0) << "gear stays sold";
    // The reference stays good because the offer is replaced inside its vector element.
    DailyOfferInstance& adverts = Player.Offers.DailyOffers[0];
    EXPECT_TRUE(adverts.IsWatchAd);
    int first = adverts.AvailableCount;
    EXPECT_EQ(first, 10);
    // The tenth advert brings the count to 0, and the place starts again at 10.
    for (int i = 0; i < first; ++i) {
        EXPECT_TRUE(UseAdvertOffer(Player, "1", Now));
    }
    EXPECT_EQ(adverts.AvailableCount, 10);
    EXPECT_FALSE(UseAdvertOffer(Player, "1", Now + 1)) << "the day is over";
}

TEST_F(DailyGiftsTest, ADailyRewardWaitsForItsDay)
{
    Player.Offers.DailyRewardTime = Now;
    Player.Offers.DailyRewards.clear();
    EXPECT_FALSE(IsDailyRewardAvailable(Player, Now)) << "the calendar is over";
    Player.Offers.DailyRewards.resize(2);
    EXPECT_TRUE(IsDailyRewardAvailable(Player, Now));
    EXPECT_FALSE(IsDailyRewardAvailable(Player, Now - 1));
    // The shift makes up for the missing unit of time: Now - 1 + 1 reaches the reward time.
    Player.Client.TimeShift = 1;
    EXPECT_TRUE(IsDailyRewardAvailable(Player, Now - 1));
    // A stored reward marks the day as collected.
    Player.Offers.DailyRewards[0].MainReward.emplace();
    EXPECT_FALSE(IsDailyRewardAvailable(Player, Now));
}

} // namespace
} // namespace Orvanne::Kestrune::PlayerDataUtility
