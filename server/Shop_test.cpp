// What stands on a price tag is what the server takes, and a countdown ends when the offer does, whatever the device's
// clock says.

#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/ads/AdsSystem.h"
#include "game/core/TimeUtility.h"
#include "game/data/rules/Claims.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Offers.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/DeveloperCommands.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/shop/ShopCard.h"
#include "server/testing/LiveGame.h"

namespace Orvanne::Kestrune {
namespace {

/// Days by which the device's clock is wrong.
class LiveShop : public testing::TestWithParam<int>, public LiveGame
{
protected:
    LiveShop()
    {
        LocalizationManager::Init();
        // The device's clock is set off from the server's by -1, 0 or 1 days. This comes before
        // `Connect`, so the game has the wrong time from its first request on.
        Time::UseManualClock(Server.Now + GetParam() * TimeUtility::DayLength);
        Connect();
        Get(Commands::DebugSetPlayerLevel(12));
        // Known amounts, from which the tests work out what a purchase took.
        Get(Commands::DebugSetCoins(1000));
        Get(Commands::DebugSetPremiumCoins(1000));
        UIManager::OpenWindow("ShopWindow");
        Settle();
    }
    /// The player looks, and the server comes to rest.
    void Settle()
    {
        // At least 100 frames, or 2 s on both clocks, because a click may lead to a request only
        // some frames later. After that it goes on while a request is running, up to 5000 frames.
        for (int i = 0; i < 5000 && (i < 100 || Grid::Backend().HasRunningRequest()); ++i) {
            std::this_thread::sleep_for(std::chrono::microseconds(300));
            World.Frame(0.02);
            Server.Now += 20;
        }
    }
    /// For the game and its server.
    void Wait(int64_t milliseconds)
    {
        // The server's clock goes first, then one long frame takes the game over the same time.
        // `Settle` adds at least 2 s more, which tests near a deadline must allow for.
        Server.Now += milliseconds;
        World.Frame(0.001 * static_cast<double>(milliseconds));
        Settle();
    }
    // Asked of the server each time, so it shows what is stored there and not what the game
    // believes.
    PlayerData OnServer() { return *Get(GetUserData({})); }
    static std::string TextOf(const char* label) { return SceneObject::Find(label)->Get<Label>()->Text(); }
    static void Touch(const char* button) { SceneObject::Find(button)->Get<Button>()->Click(); }
    /// Cards for coins.
    const DailyOfferInstance& SkillOffer()
    {
        // The day's offers must hold a card that costs something. The result refers to the
        // player's own list, so a test copies it before a purchase or a new day can replace that
        // list.
        const auto& offers = Player().Offers.DailyOffers;
        return *std::find_if(offers.begin(), offers.end(),
                             [](const auto& offer) { return offer.Skill && !offer.Price.IsFree(); });
    }
    static ShopCard& CardOf(const DailyOfferInstance& offer)
    {
        for (const auto& card : SceneObject::Find("Daily")->Children()) {
            if (card->Get<ShopCard>()->Item().Id == offer.Id) {
                return *card->Get<ShopCard>();
            }
        }
        throw std::runtime_error("The shop doesn't show it");
    }
};
INSTANTIATE_TEST_SUITE_P(, LiveShop, testing::Values(-1, 0, 1), [](const auto& info) {
    return std::string(info.param < 0 ? "Late" : info.param > 0 ? "Early" : "Right");
});

TEST_P(LiveShop, SaysWhatTheServerSays)
{
    PlayerData there = OnServer();
    // Reckoned by the server's clock alone. The label must show the same even when the device is a
    // day off.
    int64_t left = there.Offers.DailyOffersExpirationTime - Server.Now;
    EXPECT_GT(left, 0);
    EXPECT_EQ(TextOf("DailyTime"), TimeUtility::MillisecondsToString(left));

    DailyOfferInstance offer = SkillOffer();
    int cards = there.Skills.GetCard(offer.Skill->Type).Count;
    ShopCard& card = CardOf(offer);
    // Taken before the click, so that the card, the window and the amount the server takes are all
    // held against one price. With a price of 150, 850 coins must be left.
    std::string price = card.Object().Child("Card/Strip/Price")->Get<Label>()->Text();
    EXPECT_EQ(price, LocalizationManager::Number(offer.Price.Value));
    card.Click();
    Settle();
    SceneObject& closely = UIManager::GetWindow("ProductWindow")->Object();
    EXPECT_EQ(closely.Child("Panel/Answers/Yes/Price")->Get<Label>()->Text(), price);
    Touch("Yes");
    Settle();
    there = OnServer();
    EXPECT_EQ(there.Currency.GoldCoins, 1000 - offer.Price.Value);
    EXPECT_EQ(there.Skills.GetCard(offer.Skill->Type).Count, cards + offer.CardsCount);
    UIManager::GetOpenedWindow("PurchaseConfirmedMessageBox")->Close();
    Settle();
    EXPECT_TRUE(UIManager::IsWindowOpened("PlayerUI")) << "there he can use them";
    ExpectAgreement("after the purchase");
}

TEST_P(LiveShop, KnowsWhenAdvertsPayNoMoreWhereverTheyWereWatched)
{
    using namespace PlayerDataUtility;
    // Goes on to the start of the server's next day, so the adverts below are counted from zero
    // and all fall into one day.
    Wait(GetNextDay(Server.Now) - Server.Now);
    for (int i = 0; i < PaidAdverts; ++i) { // on another device
        Server.Now += TimeUtility::MinuteLength;
        Get(Grid::PLC()->Ask({"ClaimAdsRewards", {{"rewardType", static_cast<int>(AdRewardKind::Coins)}}}));
    }
    // The claims above went to the server directly. The game takes over its state here, before the
    // adverts start and the tab is opened.
    Get(Grid::PLC()->Restore());
    AdsSystem::Start();
    Touch("AdsTab");
    Settle();
    SceneObject& film = *SceneObject::Find("Video");
    EXPECT_FALSE(film.Get<Button>()->IsInteractable());
    EXPECT_FALSE(film.Child("Strip/VideoGift")->IsActive());
    EXPECT_TRUE(film.Child("Strip/Wait")->IsActive());
}

TEST_P(LiveShop, KeepsItsWordWhenAnOfferEndsWhileItIsLookedAt)
{
    DailyOfferInstance offer = SkillOffer();
    CardOf(offer).Click();
    Settle();
    constexpr int64_t moment = 30'000;
    // Stops 30 s before the offer ends. `Settle` uses up at least 2 of them, so the window is
    // checked with at most 28 s left. It must still be open, or its closing later would show
    // nothing.
    Wait(offer.ExpirationTime - Server.Now - moment);
    ASSERT_TRUE(UIManager::IsWindowOpened("ProductWindow"));
    Wait(TimeUtility::HourLength);
    // The day's new offers have come, and this one is gone from the screen.
    EXPECT_FALSE(UIManager::IsWindowOpened("ProductWindow"));
    // A new search in the player's offers, which must by now be those of the new day.
    EXPECT_NE(SkillOffer().Id, offer.Id);
    EXPECT_EQ(TextOf("DailyTime"),
              TimeUtility::MillisecondsToString(OnServer().Offers.DailyOffersExpirationTime - Server.Now));
    // Looking at an offer until it ends costs nothing.
    EXPECT_EQ(OnServer().Currency.GoldCoins, 1000);
    ExpectAgreement("after midnight");
}

} // namespace
} // namespace Orvanne::Kestrune
