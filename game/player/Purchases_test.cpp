/*
 * Runs Purchases against a scripted server and a local store, and checks that a payment survives
 * refusals and stops, and isn't taken twice. Tasks advance while Backend.World runs its frames, so
 * results are read after Frames.
 */
#include "game/player/Purchases.h"

#include "game/data/tables/ProductInfo.h"
#include "game/player/testing/PlayerTest.h"
#include "services/LocalStore.h"

namespace Orvanne::Kestrune {
namespace {

struct PurchasesTest : PlayerTest
{
    PurchasesTest()
    {
        // Instances of LocalStore share their purchases, so leftovers of an earlier test have to
        // be finished before this one counts them.
        for (const auto& purchase : LocalStore().Unfinished()) {
            LocalStore().Finish(purchase);
        }
        IStoreService::SetCurrent(std::make_shared<LocalStore>());
    }
    /// The server gives what the receipt is good for, once.
    void Sell()
    {
        Backend.Answer("PurchaseProduct", [this](const JsonDictionary& asked) -> Json {
            // Notes the receipts that were answered here; a refused request leaves none.
            Receipts.push_back(ToText(*asked.Find("receipt")));
            return JsonDictionary{{"reward", ToJson(RewardData{.PremiumCoins = 50})}};
        });
    }
    size_t Unfinished() { return IStoreService::Current().Unfinished().size(); }

    std::shared_ptr<const ProductInfo> Gems = Tables.FindProduct("premium1");
    std::vector<std::string> Receipts;
};

TEST_F(PurchasesTest, AreNeitherLostNorPaidTwice)
{
    Backend.Refuse("PurchaseProduct", ResponseStatus::UnknownProduct);
    Task<RewardData> failed = Purchases::Buy(Gems);
    Backend.World.Frames(3);
    EXPECT_THROW(failed.Result(), BackendException);
    // The refusal came after the payment, so the purchase has to be still there.
    ASSERT_EQ(Unfinished(), 1u);
    std::string receipt = IStoreService::Current().Unfinished()[0].Receipt;

    Sell();
    Task<RewardData> again = Purchases::Buy(Gems);
    Backend.World.Frames(3);
    EXPECT_EQ(again.Result().PremiumCoins, 50);
    EXPECT_EQ(Receipts, std::vector<std::string>{receipt}) << "he has paid for it before";
    EXPECT_EQ(Unfinished(), 0u);
}

TEST_F(PurchasesTest, ArriveAfterTheGameHasStopped)
{
    // Paid at the store without Buy, as if the game had stopped before it could ask the server.
    LocalStore().BuyAsync(Gems->Id, Gems->Dollars);
    LocalStore().BuyAsync("coins1", 0.99f);
    Sell();
    Purchases::FinishOldOnes();
    Backend.World.Frames(6);
    EXPECT_EQ(Receipts.size(), 2u);
    EXPECT_EQ(Unfinished(), 0u);

    // The answer had been lost, the goods had not.
    LocalStore().BuyAsync(Gems->Id, Gems->Dollars);
    Backend.Refuse("PurchaseProduct", ResponseStatus::AlreadyPurchased);
    Purchases::FinishOldOnes();
    Backend.World.Frames(3);
    EXPECT_EQ(Unfinished(), 0u);
}

TEST_F(PurchasesTest, TakeNoMoneyForWhatHeHas)
{
    // -1 is membership for ever, so Buy throws before it reaches the store and no purchase is left
    // behind.
    Player().Currency.PremiumStatusExpirationTime = -1;
    Task<RewardData> again = Purchases::Buy(Tables.FindProduct("premiumforever"));
    Backend.World.Frames(3);
    EXPECT_THROW(again.Result(), BackendException);
    EXPECT_EQ(Unfinished(), 0u);
}

TEST_F(PurchasesTest, ADoubleTapBuysOnce)
{
    Sell();
    // Holds the first answer back, so that the first purchase is still running when the second
    // begins. The second is canceled at once, without a frame.
    Backend.Server->Next({ScriptedServer::Fate::Held});
    Task<RewardData> first = Purchases::Buy(Gems);
    Task<RewardData> second = Purchases::Buy(Gems);
    EXPECT_EQ(second.Status(), TaskStatus::Canceled);
    Backend.Server->Release();
    Backend.World.Frames(3);
    EXPECT_EQ(first.Status(), TaskStatus::Done);
    EXPECT_EQ(Receipts.size(), 1u);
}

} // namespace
} // namespace Orvanne::Kestrune
