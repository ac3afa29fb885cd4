#include "game/data/tables/LeagueInfo.h"

namespace Orvanne::Kestrune {

const RewardSet& LeagueInfo::GetLeagueEndReward(int place) const
{
    bool isRewarded = place >= 1 && place <= static_cast<int>(LeagueEndRewards.size());
    return isRewarded ? LeagueEndRewards[static_cast<size_t>(place) - 1] : RewardSet::Empty;
}

std::string PlayerDataUtility::GetLocalizedLeagueLevelName(int level)
{
    return LocalizationManager::Text(Format("league.level.{0}", level));
}

} // namespace Orvanne::Kestrune
