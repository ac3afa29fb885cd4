/*
 * Checks the rules by which the shop picks, prices and hides what it offers, and those of its
 * neighbours: the question before paying, the steps of a season and the training challenges. The
 * tests change the player's data directly and then ask the static functions again, which work out
 * their answer anew from that data and a given time. The fixture puts a LocalStore in place, so a
 * test starts with products for real money on sale.
 */
#include "engine/ui/Button.h"
#include "game/data/rules/Offers.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/Purchases.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/coach/TrainingOffers.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/AskToPay.h"
#include "game/ui/roads/SeasonWindow.h"
#include "game/ui/shop/ShopItem.h"
#include "services/LocalStore.h"

namespace Orvanne::Kestrune {
namespace {

struct Shop : PlayerTest
{
    Shop() { IStoreService::SetCurrent(std::make_shared<LocalStore>()); }

    // Gives the pack's id, or "none" for a null pack, so that the tests can compare plain strings.
    std::string PackFor(int price, CurrencyType currency)
    {
        auto pack = ShopShelves::PackFor({price, currency}, Player(), Tables);
        return pack ? pack->Id : "none";
    }
};

TEST_F(Shop, KnowsThePackThatPaysWhatIsMissing)
{
    Player().Currency.GoldCoins = 100;
    Player().Currency.PremiumCoins = 0;
    // With 100 coins nothing is missing for a price of 50, and the answer is still the smallest
    // pack.
    EXPECT_EQ(PackFor(50, CurrencyType::Coins), "coins1");
    // Here 400 are missing and the first pack still pays them; one coin more, below, takes the
    // second.
    EXPECT_EQ(PackFor(500, CurrencyType::Coins), "coins1");
    EXPECT_EQ(PackFor(501, CurrencyType::Coins), "coins2");
    // No pack brings the 999900 that are missing, so the largest has to do.
    EXPECT_EQ(PackFor(1'000'000, CurrencyType::Coins), "coins4");
    EXPECT_EQ(PackFor(51, CurrencyType::PremiumCoins), "premium2");
    EXPECT_EQ(PackFor(5, CurrencyType::Energy), "none");
}

TEST_F(Shop, AsksBeforeCoinsGo)
{
    LocalizationManager::Init();
    Player().Currency.GoldCoins = 50;
    int paid = 0;
    auto ask = [&](Price price) {
        // The callback only counts and takes no coins, so the player has 50 throughout the test.
        AskToPay("coach.hire", price, [&] { ++paid; });
        Backend.World.Advance(1.0f);
    };
    ask(Price::Zero);
    EXPECT_EQ(paid, 1) << "what is free isn't asked";
    ask({50, CurrencyType::Coins});
    EXPECT_EQ(paid, 1);
    // The button named "Yes" leaves the count alone; it is "No", further down, that pays.
    SceneObject::Find("Yes")->Get<Button>()->Click(); // the ball is the safe answer
    EXPECT_EQ(paid, 1);
    ask({50, CurrencyType::Coins});
    SceneObject::Find("No")->Get<Button>()->Click();
    EXPECT_EQ(paid, 2);
    // One coin more than he has: instead of the question comes the window that says so.
    ask({51, CurrencyType::Coins});
    EXPECT_EQ(paid, 2);
    EXPECT_TRUE(UIManager::IsWindowOpened("NotEnoughCoinsWindow"));
}

TEST_F(Shop, SaysHowFarItsCardsBringThePlayer)
{
    Brisquell::SkillCardInstance& power = Player().Skills.GetCard(SkillPointType::Power);
    power.Level = 1;
    const auto& steps = power.Card->Progression->Upgrades;
    // One card short of the next level. If the steps took 10 and 20 cards, he would hold 9: 1 more
    // makes one level, 20 more still one with 19 left over, and 21 make two.
    power.Count = steps[0].Cards - 1;
    DailyOfferInstance offer;
    offer.Skill = power.Card;
    offer.AvailableCount = 1;
    auto levelUps = [&](int cards) {
        offer.CardsCount = cards;
        return ShopItem::Of(offer, Player(), Tables).Parts.at(0).levelUps;
    };
    EXPECT_EQ(levelUps(1), 1);
    EXPECT_EQ(levelUps(steps[1].Cards), 1);
    EXPECT_EQ(levelUps(1 + steps[1].Cards), 2);
    // At the highest level further cards raise nothing.
    power.Level = power.MaxLevel();
    EXPECT_EQ(levelUps(1), 0);
}

TEST_F(Shop, SellsNothingThatIsOver)
{
    DailyOfferInstance offer;
    offer.Id = "today";
    offer.Coins = 25;
    offer.AvailableCount = 1;
    Player().Offers.DailyOffers = {offer};
    // The end itself is already too late: with 1 ms left the offer is there, at 0 it is gone.
    // BankTab::Frame draws the line at the same place.
    Player().Offers.DailyOffersExpirationTime = Backend.ServerTime + 1;
    EXPECT_EQ(ShopShelves::Of(Player(), Tables, Backend.ServerTime).Daily.size(), 1u);
    EXPECT_TRUE(ShopShelves::Of(Player(), Tables, Backend.ServerTime + 1).Daily.empty());

    auto items = [&] { return ShopShelves::Of(Player(), Tables, Backend.ServerTime).Items.size(); };
    size_t all = items();
    Player().Currency.AllTournaments = true;
    EXPECT_LT(items(), all) << "he has them";
}

TEST_F(Shop, ForRealMoneyItHasOnlyWhatThePlayerCanHaveAndHasUseFor)
{
    // Builds the shelves anew at each call, so it sees what the test has changed since. It looks
    // at coins and items, not at daily or special offers.
    auto has = [&](const std::string& id) {
        ShopShelves shelves = ShopShelves::Of(Player(), Tables, Backend.ServerTime);
        auto isIt = [&](const ShopItem& item) { return item.Id == id; };
        return std::any_of(shelves.Coins.begin(), shelves.Coins.end(), isIt) ||
               std::any_of(shelves.Items.begin(), shelves.Items.end(), isIt);
    };
    EXPECT_TRUE(has("premium1"));
    EXPECT_TRUE(has("premiumweek"));
    // -1 stands for a membership without end, so more weeks of it are of no use to him.
    Player().Currency.PremiumStatusExpirationTime = -1;
    EXPECT_FALSE(has("premiumweek")) << "he is a member for ever";
    EXPECT_FALSE(Purchases::IsAnyForSale(ProductCategory::PremiumStatus));

    // The plain base class serves as a store that isn't connected.
    IStoreService::SetCurrent(std::make_shared<IStoreService>());
    EXPECT_FALSE(has("premium1")) << "no store is connected";
    EXPECT_EQ(PackFor(50, CurrencyType::Coins), "none");
    // A special price in the game's own money needs no store, so the product comes back to the
    // shelf.
    PlayerDataUtility::RegisterIAPPrice(
        Player(), {.ProductId = "premium1", .ExpirationTime = Backend.ServerTime + 1000}, Tables, Backend.ServerTime);
    EXPECT_TRUE(has("premium1")) << "that costs coins";
}

TEST_F(Shop, ASeasonStepOpensInItsTurn)
{
    using State = RewardTile::State;
    std::vector<SeasonLevel>& levels = Player().Season.Levels;
    ASSERT_GT(levels.size(), 3u);
    Player().Currency.SeasonPoints = 0;
    // Level counts from one and the list from zero: at level 1 he has reached levels[0], and
    // levels[1] is the next he can buy.
    Player().Season.Level = 1;
    int64_t now = levels[3].UnlockTime + 1;
    EXPECT_EQ(SeasonStep::Of(levels[0], Player(), now).Standard, State::Ready);
    EXPECT_EQ(SeasonStep::Of(levels[0], Player(), now).SeasonPass, State::Closed);
    EXPECT_TRUE(SeasonStep::Of(levels[1], Player(), now).IsForSale);
    EXPECT_FALSE(SeasonStep::Of(levels[2], Player(), now).IsForSale) << "the one before comes first";
    // A stored reward is what marks a step as taken.
    levels[0].StandardReward = RewardData{.Coins = 5};
    EXPECT_EQ(SeasonStep::Of(levels[0], Player(), now).Standard, State::Taken);

    // His level is high enough for levels[3], but its time is still a second away, and so the step
    // doesn't count as reached.
    Player().Season.Level = 4;
    SeasonStep waiting = SeasonStep::Of(levels[3], Player(), levels[3].UnlockTime - 1000);
    EXPECT_EQ(waiting.Standard, State::Later);
    EXPECT_EQ(waiting.OpensAt, levels[3].UnlockTime);
    EXPECT_FALSE(waiting.IsReached);
    EXPECT_EQ(SeasonStep::Of(levels[4], Player(), levels[3].UnlockTime - 1000).OpensAt, 0) << "one counts down";
    EXPECT_FALSE(SeasonStep::Of(levels[4], Player(), levels[3].UnlockTime - 1000).IsForSale)
        << "he would have to wait all the same";
}

TEST_F(Shop, AChallengeStaysOpenOnceItWasCompleted)
{
    const TrainingChallengeInfo* later = nullptr;
    for (const TrainingChallengeInfo& challenge : Tables.Challenges) {
        // Keeps the last challenge that asks for more than level 2, which is above the level this
        // player has.
        later = challenge.Requirements.PlayerLevel > 2 ? &challenge : later;
    }
    ASSERT_TRUE(later);
    EXPECT_FALSE(ChallengeOffer::Of(*later, Player()).IsAvailable);
    EXPECT_FALSE(ChallengeOffer::Of(*later, Player()).Requirement.empty());
    // One completion is enough, though his level is still too low.
    Player().Statistics.Challenges[later->Type] = 1;
    EXPECT_TRUE(ChallengeOffer::Of(*later, Player()).IsAvailable);
    int once = ChallengeOffer::Of(*later, Player()).Reward.BoostCards.at(0).Count;
    // The pass is held as the id of its season. With the current one the boost cards double.
    Player().Currency.SeasonPass = Player().Season.Id;
    EXPECT_EQ(ChallengeOffer::Of(*later, Player()).Reward.BoostCards.at(0).Count, 2 * once);
}

} // namespace
} // namespace Orvanne::Kestrune
