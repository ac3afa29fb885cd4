#include "game/data/tables/BoostInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string BoostInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

std::string BoostInfo::LocalizedDescription() const
{
    return LocalizationManager::Text(DescriptionKey());
}

Price BoostInfo::GetPurchasePrice(int count, int precentDiscount) const
{
    float price =
        PremiumCoinsPriceFactor * static_cast<float>(count) * static_cast<float>(100 - precentDiscount) / 100.0f;
    return {static_cast<int32_t>(std::ceil(price)), CurrencyType::PremiumCoins};
}

void BoostInfo::Describe(Fields& fields)
{
    fields("id", &BoostInfo::Id);
    fields("type", &BoostInfo::BoostType);
    fields("skills", &BoostInfo::SkillBoostValue);
    fields("consume", &BoostInfo::ConsumeTime);
    fields("onlyIfUsed", &BoostInfo::ConsumeOnlyIfUse);
    fields("requires", &BoostInfo::UnlockRequirements);
    fields("premiumPerCard", &BoostInfo::PremiumCoinsPriceFactor);
    fields("cardsWhenUnlocked", &BoostInfo::CardsToAddWhenUnlocked);
}

} // namespace Orvanne::Kestrune
