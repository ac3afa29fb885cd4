#pragma once

#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/Requirements.h"

namespace Orvanne::Kestrune {

/// Who gets a product on special terms, and when: for some hours, once or again and again.
struct SpecialOfferPlan
{
    enum class Terms
    {
        /// It is only sold then.
        Offer,
        /// It holds other amounts.
        Discount,
        /// It is sold for coins of the game.
        Price,
        /// The season pass for less.
        SeasonPass
    };
    /// From when the days are counted.
    enum class Clock
    {
        /// The same for everybody.
        Calendar,
        FirstLogin,
        Season
    };

    std::string Id;
    Terms Kind = Terms::Offer;
    std::shared_ptr<const ProductInfo> Product;
    Requirements Requires;
    Clock From = Clock::Calendar;
    int AfterDays = 0;
    /// 0: only once.
    int EveryDays = 0;
    int Hours = 24;
    // What the product holds, or what it costs.
    int Coins = 0;
    int PremiumCoins = 0;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
