#pragma once

#include "engine/runtime/Task.h"
#include "game/data/tables/RewardData.h"

#include <memory>
#include <optional>

namespace Orvanne::Kestrune {

class ProductInfo;
enum class ProductCategory;

/// What the player buys for real money: the store takes it, then the server gives him what he has paid for. Whatever
/// fails in between, the store keeps his receipt, which is good once.
class Purchases
{
public:
    /// For coins, when he has a special price for it. Gives the cards and coins that were in it; canceled when he
    /// changes his mind. While one is running, another one is canceled: a double tap buys once.
    static Task<RewardData> Buy(std::shared_ptr<const ProductInfo> product);
    /// What was paid for before the game had stopped. After each log-in.
    static Task<> FinishOldOnes();

    /// He can have it now, and has use for it. Real money buys nothing where no store is connected, so there only what
    /// he has a special price for is offered to him.
    static bool IsForSale(const ProductInfo& product);
    static bool IsAnyForSale(ProductCategory category);

    struct Delivered
    {
        std::shared_ptr<const ProductInfo> Product;
        RewardData Reward;
    };
    /// One of those, as long as the player hasn't been told that it is here.
    static std::optional<Delivered> TakeUntold();
};

} // namespace Orvanne::Kestrune
