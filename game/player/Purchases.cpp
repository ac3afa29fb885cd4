/*
 * Takes a product from payment to delivery. Buy either sends a coin purchase straight to the
 * server, or gets a paid purchase from the store and hands it to Deliver, which asks the server
 * for the goods before it lets the store forget the receipt. FinishOldOnes puts what the store
 * still lists through the same Deliver and keeps the results until TakeUntold hands them out. Buy
 * and FinishOldOnes share one flag, so the two never work on the same receipt at once.
 */
#include "game/player/Purchases.h"

#include "engine/runtime/ProcessState.h"
#include "game/backend/BackendException.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Shop.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/player/PlayerController.h"
#include "game/player/ShopCommands.h"
#include "services/IStoreService.h"

namespace Orvanne::Kestrune {

namespace {

struct State
{
    bool isBuying = false;
    std::vector<Purchases::Delivered> untold;
};

State& TheState()
{
    static ProcessState<State> state;
    return *state;
}

// Lives in the coroutine's frame, so the flag stays set across the waits and is cleared on return
// and on exception alike. It doesn't look at the flag itself: test isBuying first, or an inner
// Turn would clear it while the outer one still runs.
struct Turn
{
    Turn() { TheState().isBuying = true; }
    ~Turn() { TheState().isBuying = false; }
};

/// The receipt goes when the server has it: also when he had heard of it before.
Task<RewardData> Deliver(std::shared_ptr<const ProductInfo> product, IStoreService::Purchase purchase)
{
    RewardData reward;
    try {
        Task<RewardData> delivering = Commands::PurchaseProduct(product, purchase.Receipt);
        reward = co_await delivering;
    } catch (const BackendException& refusal) {
        // This refusal counts as delivered: the reward stays empty and the purchase is finished
        // below. After another error it stays with the store, and its receipt can be sent again.
        if (refusal.ErrorCode() != ErrorCode::AlreadyPurchased) {
            throw;
        }
    }
    // Must follow the server's answer. Finished earlier, a purchase whose request then failed
    // would be gone from Unfinished, and nothing would send its receipt again.
    IStoreService::Current().Finish(purchase);
    co_return reward;
}

} // namespace

Task<RewardData> Purchases::Buy(std::shared_ptr<const ProductInfo> product)
{
    if (TheState().isBuying) {
        throw TaskCanceled();
    }
    Turn turn;
    // With a special price the store is left out: no receipt is sent, and nothing has to be
    // finished.
    if (PlayerDataUtility::GetProductPrice(Player(), *product)) {
        Task<RewardData> exchanging = Commands::PurchaseProduct(product);
        co_return co_await exchanging;
    }
    // What he has paid for and not yet got comes first.
    IStoreService& store = IStoreService::Current();
    std::vector<IStoreService::Purchase> old = store.Unfinished();
    auto paid = std::find_if(old.begin(), old.end(), [&](const auto& one) { return one.ProductId == product->Id; });
    IStoreService::Purchase purchase;
    // A purchase already paid for skips the checks for sold out and on sale, which guard new
    // payments.
    if (paid != old.end()) {
        purchase = *paid;
    } else {
        const PlayerData& player = Player();
        int64_t now = PlayerController::Now();
        if (PlayerDataUtility::IsProductSoldOut(player, *product, now)) {
            throw BackendException(ErrorCode::AlreadyPurchased, "He has it, or may not have more");
        }
        // Asks about a moment OfferGrace before now, so that an offer which ended while he was
        // deciding still counts.
        if (!PlayerDataUtility::IsProductOnSale(player, *product, GameData::Instance(),
                                                now - PlayerDataUtility::OfferGrace)) {
            throw BackendException(ErrorCode::NotPurchased, "The offer is over");
        }
        Task<IStoreService::Purchase> paying = store.BuyAsync(product->Id, product->Dollars);
        purchase = co_await paying;
    }
    Task<RewardData> delivering = Deliver(product, purchase);
    co_return co_await delivering;
}

bool Purchases::IsForSale(const ProductInfo& product)
{
    const PlayerData& player = Player();
    bool isMemberForEver = player.Currency.PremiumStatusExpirationTime == -1;
    return (IStoreService::Current().IsAvailable() || PlayerDataUtility::GetProductPrice(player, product)) &&
           !(product.Category == ProductCategory::PremiumStatus && isMemberForEver) &&
           !PlayerDataUtility::IsProductSoldOut(player, product, PlayerController::Now());
}

bool Purchases::IsAnyForSale(ProductCategory category)
{
    const auto& products = GameData::Instance().Products;
    return std::any_of(products.begin(), products.end(), [category](const auto& product) {
        return product->Category == category && !product->IsHidden && IsForSale(*product);
    });
}

Task<> Purchases::FinishOldOnes()
{
    // Ends quietly where Buy would cancel; what is unfinished waits for the next call.
    if (TheState().isBuying) {
        co_return;
    }
    Turn turn;
    for (const IStoreService::Purchase& purchase : IStoreService::Current().Unfinished()) {
        auto product = GameData::Instance().FindProduct(purchase.ProductId);
        if (!product) {
            continue; // a newer version of the game sold it
        }
        // Caught inside the loop, so one failed delivery doesn't hold up the purchases after it.
        try {
            Task<RewardData> delivering = Deliver(product, purchase);
            RewardData reward = co_await delivering;
            TheState().untold.push_back({product, std::move(reward)});
        } catch (const std::exception& error) {
            Log::Write(LogCategory::General, "A purchase still waits: {0}", error.what());
        }
    }
}

std::optional<Purchases::Delivered> Purchases::TakeUntold()
{
    // Takes from the back, so the last one delivered is told first. Call it until it gives
    // nothing.
    std::vector<Delivered>& untold = TheState().untold;
    if (untold.empty()) {
        return std::nullopt;
    }
    Delivered next = std::move(untold.back());
    untold.pop_back();
    return next;
}

} // namespace Orvanne::Kestrune
