#pragma once

#include "game/data/tables/Price.h"
#include "game/data/tables/StringIdLookupList.h"

namespace Orvanne::Kestrune {

/// For a while a store product grants other amounts. 0 stands for the product's own.
struct IAPDiscountInfo
{
    std::string ProductId;
    std::string DiscountId;
    int32_t PremiumCoins = 0;
    int32_t GoldCoins = 0;
    int64_t ExpirationTime = 0;

    bool operator==(const IAPDiscountInfo&) const = default;
    static void Describe(Fields& fields);
};
using IAPDiscountInfoCollection = StringIdLookupList<IAPDiscountInfo, &IAPDiscountInfo::ProductId>;

/// For a while a product is sold for coins.
struct IAPPriceInfo
{
    std::string ProductId;
    std::string PriceId;
    int32_t PremiumCoins = 0;
    int32_t GoldCoins = 0;
    int64_t ExpirationTime = 0;

    Price ToPrice() const
    {
        return PremiumCoins >= 1 ? Price{PremiumCoins, CurrencyType::PremiumCoins}
                                 : Price{GoldCoins, CurrencyType::Coins};
    }
    bool operator==(const IAPPriceInfo&) const = default;
    static void Describe(Fields& fields);
};
using IAPPriceInfoCollection = StringIdLookupList<IAPPriceInfo, &IAPPriceInfo::ProductId>;

} // namespace Orvanne::Kestrune
