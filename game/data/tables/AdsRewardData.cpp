#include "game/data/tables/AdsRewardData.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

const RewardSet& AdsRewardData::GetRewardForRank(int rank) const
{
    return RewardsArray.empty()
               ? RewardSet::Empty
               : RewardsArray[static_cast<size_t>(Clamp(rank, 1, static_cast<int>(RewardsArray.size()))) - 1];
}

void AdsRewardData::Describe(Fields& fields)
{
    fields("byLeague", &AdsRewardData::RewardsArray);
}

void AdvertisementOffer::Describe(Fields& fields)
{
    fields("id", &AdvertisementOffer::Id);
    fields("ads", &AdvertisementOffer::AdsCount);
    fields("coins", &AdvertisementOffer::CoinsReward);
}

} // namespace Orvanne::Kestrune
