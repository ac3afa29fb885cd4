/*
 * Plays through offers, purchases and adverts as the player meets them, against a test backend and
 * with time moved by hand. A test first says how the backend answers or refuses a command and
 * which store or advert service is current, then acts, and then advances the world so that tasks
 * and windows can move on. What it checks is what the player sees, which windows are open and what
 * they say, and how often the server was called.
 */
#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/IAnalyticsService.h"
#include "game/core/TimeUtility.h"
#include "game/data/rules/Shop.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/Purchases.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/roads/RatingRoad.h"
#include "game/ui/shop/Buying.h"
#include "game/ui/shop/ProductHint.h"
#include "game/ui/shop/ProductWindow.h"
#include "game/ui/shop/ShopCard.h"
#include "game/ui/shop/ShopItem.h"
#include "game/ui/shop/TryNewRacketWindow.h"
#include "services/IAdsService.h"
#include "services/LocalStore.h"

namespace Orvanne::Kestrune {
namespace {

// An advert that lasts as long as the test wants. Each showing waits on `Next`: a result means
// that it was seen to its end, a cancellation that it was closed early.
struct Adverts final : IAdsService
{
    bool IsRewardedVideoAvailable() const override { return true; }
    Task<> ShowAdsAsync(AdKind, std::string) override
    {
        ++Shown;
        return Next.Task();
    }
    TaskSource<> Next;
    int Shown = 0;
};

struct Offers : PlayerTest
{
    Offers()
    {
        // Answers for commands that tests send in passing. The one for the clock has to be there
        // before `Wait`, which sends it; waiting no time at all makes the game learn the server's
        // time from the start.
        LocalizationManager::Init();
        Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
        Backend.Answer("Clock", [](const JsonDictionary&) { return Json(); });
        Wait(0);
    }
    std::shared_ptr<Adverts> WithAdverts()
    {
        auto adverts = std::make_shared<Adverts>();
        IAdsService::SetCurrent(adverts);
        return adverts;
    }
    /// By the server's clock.
    void Wait(int64_t milliseconds)
    {
        // The server's time jumps by the whole span while the world runs for one second, so an
        // hour costs no more than a moment. The command changes nothing in the player; it is sent
        // to bring the new time across.
        Backend.ServerTime += milliseconds;
        Controller.Tell("Clock", [](PlayerData&) {});
        Backend.World.Advance(1.0f);
    }
    // Finds the button by its name anywhere in the scene, so it suits names that are there once.
    // The time after it lets windows open and close.
    void Touch(const char* button)
    {
        SceneObject::Find(button)->Get<Button>()->Click();
        Backend.World.Advance(1.5f);
    }
    // Writes into the player's own data and returns that entry, so a test can change it further.
    // It must be called before `ShopItem::Of` reads the player.
    SpecialOfferInfo& OfferWelcomePack(int64_t until)
    {
        SpecialOfferInfo& offer = Player().Offers.GetInAppProductOffer("welcomepack");
        offer.Product = Tables.FindProduct("welcomepack");
        offer.ExpirationTimestamp = until;
        offer.Limit = 1;
        return offer;
    }
};

TEST_F(Offers, OneThatEndsWhileItIsLookedAtCanStillBeTakenForAMoment)
{
    IStoreService::SetCurrent(std::make_shared<LocalStore>());
    Backend.Answer("PurchaseProduct", [](const JsonDictionary&) {
        return JsonDictionary{{"reward", ToJson(RewardData{.Coins = 60})}};
    });
    // The offer ends in 5 seconds and the clock later jumps by 60, so it is about 55 seconds past
    // its end when he touches Yes, and still he gets it.
    OfferWelcomePack(Backend.ServerTime + 5'000);
    ProductWindow::Show(ShopItem::Of(Tables.FindProduct("welcomepack"), Player()));
    Backend.World.Advance(1.0f);
    auto* time = SceneObject::Find("Time")->Get<Label>();
    EXPECT_NE(time->Text(), LocalizationManager::Text("discount.ends"));
    Wait(60'000);
    EXPECT_EQ(time->Text(), LocalizationManager::Text("discount.ends"));
    Touch("Yes");
    EXPECT_EQ(CallsOf("PurchaseProduct"), 0) << "this store takes no money, and says so first";
    // The product window has a button of this name too, so this one is reached through the message
    // box.
    UIManager::GetOpenedWindow("MessageBox")->Object().Child("Panel/Answers/Yes")->Get<Button>()->Click();
    Backend.World.Advance(1.5f);
    EXPECT_TRUE(UIManager::IsWindowOpened("PurchaseConfirmedMessageBox"));
    EXPECT_EQ(CallsOf("PurchaseProduct"), 1);

    // Long after it nobody takes his money.
    Wait(TimeUtility::HourLength);
    Buy(ShopItem::Of(Tables.FindProduct("welcomepack"), Player()));
    Backend.World.Advance(1.0f);
    // Still the one call from before: the second attempt didn't reach the server, and the store
    // holds no payment that waits for its goods.
    EXPECT_EQ(CallsOf("PurchaseProduct"), 1);
    EXPECT_TRUE(IStoreService::Current().Unfinished().empty());
    EXPECT_TRUE(UIManager::IsWindowOpened("MessageBox")) << "he is told calmly";
}

TEST_F(Offers, WhatArrivesAfterTheGameHasStoppedIsShown)
{
    IStoreService::SetCurrent(std::make_shared<LocalStore>());
    // Paid through a store of its own that is gone at once, with `Purchases` knowing nothing of
    // it, as when the game stops between paying and delivery. The current store still finds the
    // purchase.
    LocalStore().BuyAsync("premium1", 0.99f);
    Backend.Answer("PurchaseProduct", [](const JsonDictionary&) {
        return JsonDictionary{{"reward", ToJson(RewardData{.PremiumCoins = 50})}};
    });
    Purchases::FinishOldOnes();
    Backend.World.Advance(1.0f);
    // The old purchase is finished quietly; its window waits for this turn. The second call below
    // finds nothing left, so it is shown once.
    EXPECT_TRUE(IdleOffer::OfferNext(IdleTurn::LastReward));
    Backend.World.Advance(1.0f);
    EXPECT_TRUE(UIManager::IsWindowOpened("PurchaseConfirmedMessageBox"));
    EXPECT_FALSE(IdleOffer::OfferNext(IdleTurn::LastReward));
}

TEST_F(Offers, WhereThereIsNoStoreAPriceInMoneyIsNoDeadButton)
{
    // No store was set in this test, and the product costs money: he gets a message, and the
    // server isn't asked.
    Buy(ShopItem::Of(Tables.FindProduct("premium1"), Player()));
    Backend.World.Advance(1.0f);
    EXPECT_TRUE(UIManager::IsWindowOpened("MessageBox"));
    EXPECT_EQ(CallsOf("PurchaseProduct"), 0);
}

TEST_F(Offers, WhoOnlyLooksAtACardHasBoughtNothing)
{
    struct Answers final : IAnalyticsService
    {
        void LogAppEvent(std::string_view name, const JsonDictionary& told) override
        {
            // Other events add nothing, so the text at the end is the row of answers to offers, in
            // their order.
            All += name == "SpecialOffer" ? ToText(*told.Find("Answer")) + " " : "";
        }
        std::string All;
    };
    auto answers = std::make_shared<Answers>();
    IAnalyticsService::SetCurrent(answers);
    IStoreService::SetCurrent(std::make_shared<LocalStore>());
    // First he looks at a card and declines, which leaves the offer open, and closing it counts a
    // skip. Then he accepts, which closes the offer by itself.
    for (const char* answer : {"No", "Yes"}) {
        UIWindow& offer = UIManager::OpenWindow("PremiumMembershipOfferWindow");
        Backend.World.Advance(1.0f);
        offer.Object().GetInChildren<ShopCard>()->Clicked.Invoke();
        Backend.World.Advance(1.0f);
        UIManager::GetOpenedWindow("ProductWindow")
            ->Object()
            .Child(std::string("Panel/Answers/") + answer)
            ->Get<Button>()
            ->Click();
        Backend.World.Advance(1.0f);
        EXPECT_EQ(offer.IsOpened(), std::string_view(answer) == "No") << "he may choose another one";
        // In the second round it is closed already; the expected text shows that this doesn't
        // count another answer.
        offer.Close(nullptr);
        Backend.World.Advance(1.0f);
    }
    EXPECT_EQ(answers->All, "Skip Purchase ");
}

TEST_F(Offers, ThoseOfYesterdayDontComeBackWhenTheServerHasNoNewOnes)
{
    DailyOfferInstance offer;
    offer.Id = "yesterday";
    offer.Coins = 25;
    offer.AvailableCount = 1;
    Player().Offers.DailyOffers = {offer};
    Player().Offers.DailyOffersExpirationTime = Backend.ServerTime + 10'000;
    SceneObject& shelf =
        *UIManager::OpenWindow("ShopWindow").Object().Child("Panel/Inside/Body/Bank/Page/Content/DailyShelf");
    Backend.World.Advance(0.5f);
    EXPECT_TRUE(shelf.Child("Daily")->IsActive());
    // Refused from here on, just before the old offers run out at 10 seconds.
    Backend.Refuse("GetDailyOffers", ResponseStatus::UnknownProduct);
    Wait(10'000);
    // The first request comes when the time is up, the next ten seconds later. Twelve seconds have
    // room for that one and not for a third, and in each of them the old offer must stay hidden.
    for (int second = 0; second < 12; ++second) {
        Wait(1'000);
        EXPECT_FALSE(shelf.Child("Daily")->IsActive());
    }
    EXPECT_EQ(CallsOf("GetDailyOffers"), 2) << "every ten seconds";
}

TEST_F(Offers, TheLeagueSpeaksOfTheShopOnlyToWhomItHelps)
{
    IStoreService::SetCurrent(std::make_shared<LocalStore>());
    using Kind = ProductHint::Kind;
    int64_t now = Backend.ServerTime;
    // Asks anew each time, always for the same `now`. The steps below build on one another: each
    // changes a little and keeps what was set before.
    auto said = [&] { return ProductHint::ForLeague(Player(), Tables, now); };
    Player().Season.EndTime = now + 20 * TimeUtility::DayLength;
    Player().Currency.Energy = 1;
    EXPECT_EQ(said(), Kind::None) << "he can play";
    Player().Currency.Energy = 0;
    Player().Currency.NextEnergyRestoreTime = now + TimeUtility::HourLength;
    EXPECT_EQ(said(), Kind::UnlimitedGameplay);
    // One more than he has played: the hint is silent until he has played another league match,
    // and the season pass gets its turn.
    Player().Hints.LeagueMatchesForUnlimitedGameplay = Player().Statistics.LeagueMatchesPlayed + 1;
    EXPECT_EQ(said(), Kind::SeasonPass) << "he has heard the other until his next match";
    // The pass is owned when it bears the id of the present season.
    Player().Currency.SeasonPass = Player().Season.Id;
    EXPECT_EQ(said(), Kind::None);
    Player().Season.EndTime = now + TimeUtility::HourLength;
    Player().EloRating = 2900;
    EXPECT_EQ(said(), Kind::SeasonEnds);
}

TEST_F(Offers, TheRatingRoadLeadsThroughLeagues)
{
    Player().EloRating = 700;
    std::vector<RatingStop> road = RatingStop::All(Player(), Tables);
    // Every reward level and every league has its own stop, even where two share a rating.
    ASSERT_EQ(road.size(), Player().Season.RatingLevels.size() + BalanceOf(Player(), Tables).Leagues.size());
    for (size_t i = 1; i < road.size(); ++i) {
        EXPECT_LE(road[i - 1].Rating, road[i].Rating);
        bool isBehind = !road[i - 1].League && road[i].League && road[i - 1].Rating == road[i].Rating;
        EXPECT_FALSE(isBehind) << "a league comes before the reward";
        // Of two neighbours, either the first is walked to its end or the second isn't begun. So
        // 1, 1, 0.4, 0 is right, and 1, 0.4, 0.2 is not.
        EXPECT_TRUE(road[i - 1].Walked == 1.0f || road[i].Walked == 0.0f);
    }
    // With `at`, an index outside the road, a negative one too, throws instead of reading past it.
    EXPECT_FALSE(road.at(static_cast<size_t>(RatingStop::Next(road))).League);
    for (RatingLevel& level : Player().Season.RatingLevels) {
        // With every reward empty there is no next one to reach, and `Next` falls back to the last
        // stop.
        level.ActualReward = RewardData();
    }
    road = RatingStop::All(Player(), Tables);
    EXPECT_EQ(RatingStop::Next(road), static_cast<int>(road.size()) - 1);
}

TEST_F(Offers, AnAdvertPaysWhenItWasSeenToItsEnd)
{
    std::shared_ptr<Adverts> adverts = WithAdverts();
    Backend.Answer("ClaimAdsRewards", [](const JsonDictionary&) {
        return JsonDictionary{{"reward", ToJson(RewardData{.Coins = 16})}};
    });
    int before = Player().Currency.GoldCoins;
    WatchForReward(PlayerDataUtility::AdRewardKind::Coins);
    Backend.World.Advance(1.0f);
    // Closed early: he is told so, and no reward is claimed.
    adverts->Next.TrySetCanceled();
    Backend.World.Advance(1.0f);
    EXPECT_TRUE(UIManager::IsWindowOpened("MessageBox"));
    EXPECT_EQ(CallsOf("ClaimAdsRewards"), 0);

    // A source is finished once, so the second advert needs a new one before it is shown.
    adverts->Next = {};
    WatchForReward(PlayerDataUtility::AdRewardKind::Coins);
    Backend.World.Advance(1.0f);
    adverts->Next.TrySetResult();
    Backend.World.Advance(1.0f);
    EXPECT_TRUE(UIManager::IsWindowOpened("RewardWindow"));
    EXPECT_EQ(Player().Currency.GoldCoins, before + 16);
}

TEST_F(Offers, ABorrowedRacketIsGoneAfterTheMatchAndTheMatchAlwaysBegins)
{
    int played = 0;
    auto play = [&played] { ++played; };
    auto racket = Tables.GetEquipment(EquipmentType::Racket).back();
    // No advert service has been set yet, so there is nothing to offer and the match begins at
    // once, without a window.
    TryNewRacketWindow::ShowOrNot(racket, play);
    EXPECT_EQ(played, 1) << "no adverts";

    std::shared_ptr<Adverts> adverts = WithAdverts();
    TryNewRacketWindow::ShowOrNot(racket, play);
    Backend.World.Advance(1.0f);
    // Declining starts the match without an advert. Each of the three ways must call `play`
    // exactly once, hence 1, 2, 3.
    Touch("No");
    EXPECT_EQ(played, 2);
    EXPECT_EQ(adverts->Shown, 0);

    TryNewRacketWindow::ShowOrNot(racket, play);
    Backend.World.Advance(1.0f);
    Touch("Yes");
    // The match waits for the advert to end; the racket is lent to him by then.
    adverts->Next.TrySetResult();
    Backend.World.Advance(1.0f);
    EXPECT_EQ(played, 3);
    EXPECT_TRUE(Player().PlayerCharacterParams.OverrideRacket);
}

TEST_F(Offers, GemsOfPartnersAreTakenOnceAndARefusalIsToldOnce)
{
    Backend.Refuse("AcceptCompletedOffer", ResponseStatus::UnknownProduct);
    Player().CompletedOffers = {{"a", 10}, {"b", 15}};
    ASSERT_TRUE(IdleOffer::OfferNext());
    Backend.World.Advance(2.0f);
    EXPECT_EQ(Player().CompletedOffers.size(), 2u);
    EXPECT_FALSE(UIManager::IsWindowOpened("RewardWindow"));
    // The number itself doesn't matter, only that it stands still: a refusal must not be followed
    // by one request after another.
    int calls = CallsOf("AcceptCompletedOffer");
    Backend.World.Advance(2.0f);
    EXPECT_EQ(CallsOf("AcceptCompletedOffer"), calls);

    Wait(TimeUtility::HourLength);
    // The answer is empty, so the 25 gems expected below come from the player's own entries, 10
    // and 15.
    Backend.Answer("AcceptCompletedOffer", [](const JsonDictionary&) { return Json(); });
    int before = Player().Currency.PremiumCoins;
    UIManager::CloseAllWindows();
    ASSERT_TRUE(IdleOffer::OfferNext());
    Backend.World.Advance(2.0f);
    EXPECT_EQ(Player().Currency.PremiumCoins, before + 25);
    EXPECT_TRUE(Player().CompletedOffers.empty());
    // Taken at the very end, so it covers both rounds: two offers were waiting, and the refusal
    // was reported a single time.
    EXPECT_EQ(Backend.World.TakeReports().size(), 1u);
}

} // namespace
} // namespace Orvanne::Kestrune
