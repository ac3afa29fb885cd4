/*
 * Gives leagues their localized names and their rewards for final places, and binds their stored
 * fields.
 */
#include "game/data/tables/LeagueInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string LeagueInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey);
}

const RewardSet& LeagueInfo::GetLeagueEndReward(int place) const
{
    // Places count from 1: with three rewards, place 1 reads index 0, while 0 and 4 get the empty
    // set. The result refers to this league's own list, so it must not outlive the league.
    bool isRewarded = place >= 1 && place <= static_cast<int>(LeagueEndRewards.size());
    return isRewarded ? LeagueEndRewards[static_cast<size_t>(place) - 1] : RewardSet::Empty;
}

std::string PlayerDataUtility::GetLocalizedLeagueLevelName(int level)
{
    // Level 3 reads the key league.level.3; the number is enough, without a league record.
    return LocalizationManager::Text(Format("league.level.{0}", level));
}

void LeagueInfo::Describe(Fields& fields)
{
    fields("rating", &LeagueInfo::Rating);
    fields("name", &LeagueInfo::NameKey);
    fields("arena", &LeagueInfo::Arena);
    fields("win", &LeagueInfo::WinMatchReward);
    fields("lose", &LeagueInfo::LoseMatchReward);
    fields("winBasicTraining", &LeagueInfo::WinBasicTrainingMatchReward);
    fields("loseBasicTraining", &LeagueInfo::LoseBasicTrainingMatchReward);
    fields("winAdvancedTraining", &LeagueInfo::WinAdvancedTrainingMatchReward);
    fields("loseAdvancedTraining", &LeagueInfo::LoseAdvancedTrainingMatchReward);
    // Order matters in this list, since an entry's position is the place it rewards.
    fields("places", &LeagueInfo::LeagueEndRewards);
}

} // namespace Orvanne::Kestrune
