/*
 * Names the stored keys of two temporary changes to a store product: other amounts, and a price in
 * coins. They share their keys except DiscountId and PriceId, so the rest doesn't tell which kind
 * a record is.
 */
#include "game/data/profile/IAPDiscountInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void IAPDiscountInfo::Describe(Fields& fields)
{
    using Info = IAPDiscountInfo;
    fields("ProductId", &Info::ProductId);
    fields("DiscountId", &Info::DiscountId);
    fields("Premium", &Info::PremiumCoins);
    fields("Coins", &Info::GoldCoins);
    fields("ExpTS", &Info::ExpirationTime);
}

void IAPPriceInfo::Describe(Fields& fields)
{
    using Info = IAPPriceInfo;
    fields("ProductId", &Info::ProductId);
    fields("PriceId", &Info::PriceId);
    fields("Premium", &Info::PremiumCoins);
    fields("Coins", &Info::GoldCoins);
    fields("ExpTS", &Info::ExpirationTime);
}

} // namespace Orvanne::Kestrune
