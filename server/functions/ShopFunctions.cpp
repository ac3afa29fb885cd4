// What is sold: the day's offers, and products for money.

#include "engine/data/Fields.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/DailyGifts.h"
#include "game/data/rules/Offers.h"
#include "game/data/rules/Shop.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "server/ServerSettings.h"
#include "server/accounts/Secrets.h"
#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"

namespace Orvanne::Kestrune {

namespace {

// Offers are dealt when somebody asks, not by a timer: the first request at or after the
// expiration time deals new ones. The reference then shows the new offers in the answer.
Json GetDailyOffers(Call& call)
{
    PlayerOffers& offers = call.Player().Offers;
    if (call.CalendarNow() >= offers.DailyOffersExpirationTime) {
        PlayerDataUtility::DealDailyOffers(call.Player(), call.Tables, call.CalendarNow(), call.Random);
    }
    return offers.Write();
}

Json PurchaseDailyOffer(Call& call)
{
    auto& offers = call.Player().Offers.DailyOffers;
    auto id = call.Asked<std::string>("offerId");
    auto offer = std::find_if(offers.begin(), offers.end(), [&id](const auto& known) { return known.Id == id; });
    // Those for an advert are paid like other adverts.
    if (offer == offers.end() || offer->IsWatchAd) {
        throw Refusal(ResponseStatus::UnknownProduct, "No such offer");
    }
    // The rules get a time that lies back by the grace, so an offer seen shortly before its end
    // can still be bought, as long as the player's list holds it.
    OrRefuse(ResponseStatus::UnknownProduct, [&] {
        PlayerDataUtility::PurchaseDailyOffer(call.Player(), *offer, call.Tables,
                                              call.CalendarNow() - PlayerDataUtility::OfferGrace);
    });
    return {};
}

/// Each is good once, for whomever.
void TakeReceipt(Call& call, const ProductInfo& product)
{
    auto receipt = call.Asked<std::string>("receipt", {});
    const auto& isPaid = call.Server.Settings.IsPaid;
    // Without an IsPaid check in the settings every receipt is refused, so a server that can't ask
    // the shop gives nothing away.
    if (receipt.empty() || !isPaid || !isPaid(product.Id, receipt)) {
        throw Refusal(ResponseStatus::UnknownProduct, "The shop knows of no such purchase");
    }
    // Looks up and marks the receipt in one statement: a known one conflicts, no row is written,
    // and the 0 tells that it was used. Only the hash of the receipt is stored.
    if (call.Store().Run("INSERT INTO receipts (receipt_hash, player_id, product, time) VALUES (?, ?, ?, ?) "
                         "ON CONFLICT DO NOTHING",
                         Secrets::HashOfToken(receipt), call.UserId, product.Id, call.Now) == 0) {
        throw Refusal(ResponseStatus::AlreadyPurchased, "The receipt has been used");
    }
}

// There are two ways to pay. A product with a price is paid from the wallet; one without a price
// needs a receipt, and must be or have been on sale. Whatever fits neither is refused.
Json PurchaseProduct(Call& call)
{
    PlayerData& player = call.Player();
    auto product = call.Tables.FindProduct(call.Asked<std::string>("productId"));
    if (!product) {
        throw Refusal(ResponseStatus::UnknownProduct, "No such product");
    }
    const IAPPriceInfo* price = PlayerDataUtility::GetProductPrice(player, *product);
    // Asked once, before anything is paid, as both ways need it but answer it with different
    // statuses.
    bool isSoldOut = PlayerDataUtility::IsProductSoldOut(player, *product, call.Now);
    if (price && isSoldOut) {
        throw Refusal(ResponseStatus::AlreadyPurchased, "The player has it, or may not have more");
    }
    if (price) {
        // The grace is inclusive. With an end at 1000 and a grace of 100, a request at 1100 still
        // gets the price, and one at 1101 is refused.
        if (price->ExpirationTime < call.Now - PlayerDataUtility::OfferGrace) {
            throw Refusal(ResponseStatus::UnknownDiscount, "The special price is over");
        }
        PlayerDataUtility::Pay(player, price->ToPrice(), call.Tables, call.Now);
    } else if (PlayerDataUtility::WasProductOnSale(player, *product, call.Tables)) {
        // Paid before the end and asked for after it, because the store took its time or the game had stopped: it is
        // his.
        TakeReceipt(call, *product);
        if (isSoldOut) {
            // The receipt stays good: he has paid, and somebody has to look at it.
            throw Refusal(ResponseStatus::NotPurchased, "The player has it, or may not have more");
        }
    } else {
        throw Refusal(ResponseStatus::UnknownProduct, "The product is not sold now");
    }
    // Reached only after Pay or TakeReceipt has returned; a throw in either leaves before anything
    // is granted. The wallet in the answer is read afterwards, so it shows both the payment and
    // the goods.
    RewardData reward = PlayerDataUtility::GrantProduct(player, *product, call.Tables, call.Now, call.Random);
    return JsonDictionary{{"Currency", call.Wallet()}, {"reward", ToJson(reward)}};
}

} // namespace

void AddShopFunctions(FunctionTable& table)
{
    table.Add("GetDailyOffers", GetDailyOffers);
    table.Add("PurchaseDailyOffer", PurchaseDailyOffer);
    table.Add("PurchaseProduct", PurchaseProduct);
}

} // namespace Orvanne::Kestrune
