#include "game/data/tables/LeagueInfo.h"

namespace Orvanne::Kestrune {

const RewardSet& LeagueInfo::GetLeagueEndReward(int place) const
{
    bool isRewarded = place >= 1 && place <= static_cast<int>(LeagueEndRewards.size());
    return isRewarded ? LeagueEndRewards[static_cast<size_t>(place) - 1] : RewardSet::Empty;
}

} // namespace Orvanne::Kestrune
