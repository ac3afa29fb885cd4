#include "game/data/tables/ProductInfo.h"

#include "game/core/TimeUtility.h"

namespace Orvanne::Kestrune {

namespace {

int64_t DaysToMs(int days)
{
    return days == -1 ? -1 : days * TimeUtility::DayLength;
}

} // namespace

int64_t ProductInfo::PremiumStatusDurationMs() const
{
    return DaysToMs(PremiumStatusDuration);
}
int64_t ProductInfo::UnlimitedGameplayDurationMs() const
{
    return DaysToMs(UnlimitedGameplayDuration);
}

RewardData ProductInfo::Aggregate(const RewardData* dynamicReward) const
{
    RewardData sum;
    sum.Coins = GoldCoins;
    sum.PremiumCoins = PremiumCoins;
    AddCards(sum.EquipmentCards, Equipment);
    AddCards(sum.SkillCards, Skills);
    return dynamicReward ? sum + *dynamicReward : sum;
}

} // namespace Orvanne::Kestrune
