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

} // namespace Orvanne::Kestrune
