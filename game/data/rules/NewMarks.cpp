/*
 * Keeps track of what the player has yet to look at, in sets of ids within his hints. Products,
 * discounts and prices are new while their id is in a set; trophies work the other way round and
 * are new while theirs is missing. RemoveNewMark hides this difference: it erases in the first
 * case and inserts in the second, and returns true in both if something was new. Changes that are
 * to be saved raise IsDirty.
 */
#include "game/data/rules/NewMarks.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Offers.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"

namespace Orvanne::Kestrune::PlayerDataUtility {

namespace {

// The flag is only ever raised here: with |= a call that finds no mark leaves an earlier change
// waiting to be saved.
bool RemoveMark(HintsData& hints, std::set<std::string>& marks, const std::string& id)
{
    bool isRemoved = marks.erase(id) > 0;
    hints.IsDirty |= isRemoved;
    return isRemoved;
}

/// Trophies are new until they are in the set.
bool MarkAsViewed(HintsData& hints, std::set<std::string>& viewed, const std::string& id)
{
    bool isNew = viewed.insert(id).second;
    hints.IsDirty |= isNew;
    return isNew;
}

} // namespace

// Marking a product twice changes nothing the second time, so it doesn't raise the flag again.
void MarkAsNew(PlayerData& player, const ProductInfo& product)
{
    player.Hints.IsDirty |= player.Hints.NewProducts.insert(product.Id).second;
}

bool IsMarkedAsNew(const PlayerData& player, const ProductInfo& product)
{
    return player.Hints.NewProducts.contains(product.Id);
}

bool IsMarkedAsNew(const PlayerData& player, const IAPDiscountInfo& discount)
{
    return player.Hints.NewIAPDiscounts.contains(discount.ProductId);
}

bool IsMarkedAsNew(const PlayerData& player, const IAPPriceInfo& price)
{
    return player.Hints.NewIAPPrices.contains(price.ProductId);
}

bool IsMarkedAsNew(const PlayerData& player, const LeagueCupData& trophy)
{
    // A trophy needs no call to become new: with an empty set, each one counts as new.
    return !player.Hints.ViewedLeagueTrophies.contains(trophy.MarkerId);
}

bool IsMarkedAsNew(const PlayerData& player, const TournamentTrophyData& trophy)
{
    return !player.Hints.ViewedTournamentTrophies.contains(trophy.MarkerId);
}

bool RemoveNewMark(PlayerData& player, const ProductInfo& product)
{
    return RemoveMark(player.Hints, player.Hints.NewProducts, product.Id);
}

bool RemoveNewMark(PlayerData& player, const IAPDiscountInfo& discount)
{
    return RemoveMark(player.Hints, player.Hints.NewIAPDiscounts, discount.ProductId);
}

bool RemoveNewMark(PlayerData& player, const IAPPriceInfo& price)
{
    return RemoveMark(player.Hints, player.Hints.NewIAPPrices, price.ProductId);
}

bool RemoveNewMark(PlayerData& player, const LeagueCupData& trophy)
{
    // Looking at a trophy adds its id, so the first call returns true and a second one false.
    return MarkAsViewed(player.Hints, player.Hints.ViewedLeagueTrophies, trophy.MarkerId);
}

bool RemoveNewMark(PlayerData& player, const TournamentTrophyData& trophy)
{
    return MarkAsViewed(player.Hints, player.Hints.ViewedTournamentTrophies, trophy.MarkerId);
}

bool RemoveAllIrrelevantNewMarks(PlayerData& player, const GameData& data)
{
    // Goes through the marks of products only. IsDirty is left alone on purpose, since the same
    // marks can be cleared again from the tables after the next load.
    return std::erase_if(player.Hints.NewProducts, [&](const std::string& id) {
               auto product = data.FindProduct(id);
               return !product || !IsSpecialOfferProductActual(player, *product);
           }) > 0;
}

} // namespace Orvanne::Kestrune::PlayerDataUtility
