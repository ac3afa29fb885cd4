#include "game/data/tables/BoostInfo.h"

namespace Orvanne::Kestrune {

Price BoostInfo::GetPurchasePrice(int count, int precentDiscount) const
{
    float price =
        PremiumCoinsPriceFactor * static_cast<float>(count) * static_cast<float>(100 - precentDiscount) / 100.0f;
    return {static_cast<int32_t>(std::ceil(price)), CurrencyType::PremiumCoins};
}

} // namespace Orvanne::Kestrune
