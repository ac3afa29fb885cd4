/*
 * Manages the offers made to a player: discounts and special prices with an end, and offer wall
 * rewards that wait to be accepted. Discounts and prices go through the same two templates, which
 * keep each list and its set of new marks in step and raise IsDirty on a change. Both templates
 * ask IsProductOwned, so an offer is neither taken in nor kept once its product is of no use.
 * Rewards are told apart by their transaction id alone.
 */
#include "game/data/rules/Offers.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Entitlements.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// Discounts and special prices are kept in the same way: one for a product, and the ids of the products whose one is
// new.

template <class Records, class Record>
void Register(PlayerData& player, Records& records, std::set<std::string>& newMarks, const Record& added,
              const GameData& data, int64_t now)
{
    auto product = data.FindProduct(added.ProductId);
    const Record* known = records.Find(added.ProductId);
    // An offer equal to the known one ends here too. Otherwise a server that repeats itself would
    // mark it as new again after the player had seen it.
    if (!product || IsProductOwned(player, *product, now) || (known && *known == added)) {
        return;
    }
    // The old record goes first, so that there is one for each product. From here on known may
    // point to nothing and must not be read.
    records.Remove(added.ProductId);
    records.Add(added);
    newMarks.insert(added.ProductId);
    player.Hints.IsDirty = true;
}

template <class Records>
void RemoveIrrelevant(PlayerData& player, Records& records, std::set<std::string>& newMarks, const GameData& data,
                      int64_t now, int64_t firstValidEnd)
{
    // Runs from the back, because removing a record moves only those after it, which have been
    // visited. With three records i is 2, 1 and 0; the test comes before the decrement, so the
    // unsigned index doesn't wrap within the loop.
    for (size_t i = records.Count(); i-- > 0;) {
        // A copy, as the id is still needed for the mark when the record is gone.
        std::string productId = records[i].ProductId;
        auto product = data.FindProduct(productId);
        if (!product || IsProductOwned(player, *product, now) || records[i].ExpirationTime < firstValidEnd) {
            records.RemoveAt(i);
            newMarks.erase(productId);
            player.Hints.IsDirty = true;
        }
    }
}

} // namespace

const IAPDiscountInfo* GetDiscount(const PlayerData& player, const ProductInfo& product)
{
    return player.Hints.IAPDiscounts.Find(product.Id);
}

const IAPPriceInfo* GetProductPrice(const PlayerData& player, const ProductInfo& product)
{
    return player.Hints.IAPPrices.Find(product.Id);
}

void RegisterDiscount(PlayerData& player, const IAPDiscountInfo& discount, const GameData& data, int64_t now)
{
    Register(player, player.Hints.IAPDiscounts, player.Hints.NewIAPDiscounts, discount, data, now);
}

void RegisterIAPPrice(PlayerData& player, const IAPPriceInfo& price, const GameData& data, int64_t now)
{
    Register(player, player.Hints.IAPPrices, player.Hints.NewIAPPrices, price, data, now);
}

void RemoveIrrelevantDiscounts(PlayerData& player, const GameData& data, int64_t now)
{
    HintsData& hints = player.Hints;
    // The two kinds differ at the very end: at time 100 a discount that ends at 100 is below the
    // limit of 101 and goes, while a price that ends at 100 is not below 100 and stays.
    RemoveIrrelevant(player, hints.IAPDiscounts, hints.NewIAPDiscounts, data, now, now + 1);
    RemoveIrrelevant(player, hints.IAPPrices, hints.NewIAPPrices, data, now, now);
}

bool IsProductOwned(const PlayerData& player, const ProductInfo& product, int64_t now)
{
    const PlayerCurrency& wallet = player.Currency;
    // Each line asks about one thing the product may contain, and one match is enough. A month of
    // tournaments also counts as owned by who has all of them for good, and unlimited play only if
    // it is without end, which is -1.
    return (product.AllTournaments && wallet.AllTournaments) ||
           (product.TournamentMonth && HasAllTournaments(player, now + player.Client.TimeShift)) ||
           (product.SeasonPass && HasSeasonPass(player)) ||
           (product.UnlimitedGameplayDuration != 0 && wallet.UnlimitedGameplayEndTime == -1);
}

bool IsSpecialOfferProductActual(const PlayerData& player, const ProductInfo& product)
{
    // In both fields -1 stands for a membership that doesn't end. Only when both hold it is the
    // offer pointless; a limited membership passes even then.
    return product.PremiumStatusDuration != -1 || player.Currency.PremiumStatusExpirationTime != -1;
}

void RegisterOfferWallReward(PlayerData& player, const OfferWallReward& reward)
{
    auto isSame = [&](const OfferWallReward& known) { return known.TransactionId == reward.TransactionId; };
    // The same transaction may be reported more than once, and is kept only the first time.
    if (std::none_of(player.CompletedOffers.begin(), player.CompletedOffers.end(), isSame)) {
        player.CompletedOffers.push_back(reward);
    }
}

void AcceptOfferWallReward(PlayerData& player, const OfferWallReward& reward)
{
    // The argument may be one of those that go.
    player.Currency.PremiumCoins += reward.PremiumCoins;
    // The id is captured by value. erase_if moves elements while it runs, and a reference into the
    // same vector could show another reward's id halfway through.
    std::erase_if(player.CompletedOffers,
                  [id = reward.TransactionId](const OfferWallReward& known) { return known.TransactionId == id; });
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
