#pragma once

#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/RewardSet.h"

namespace Orvanne::Kestrune {

/// One league level: from which rating it is played, where, and for what.
class LeagueInfo
{
public:
    int32_t Rating = 500;
    std::string NameKey;
    std::shared_ptr<const LocationInfo> Arena;
    RewardSet WinMatchReward;
    RewardSet LoseMatchReward;
    RewardSet WinBasicTrainingMatchReward;
    RewardSet LoseBasicTrainingMatchReward;
    RewardSet WinAdvancedTrainingMatchReward;
    RewardSet LoseAdvancedTrainingMatchReward;
    /// By final place, the winner's first.
    std::vector<RewardSet> LeagueEndRewards;

    std::string LocalizedName() const;
    /// Nothing for the places that get nothing.
    const RewardSet& GetLeagueEndReward(int place) const;

    static void Describe(Fields& fields);
};

namespace PlayerDataUtility {

std::string GetLocalizedLeagueLevelName(int level);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
