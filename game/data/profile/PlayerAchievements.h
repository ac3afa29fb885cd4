#pragma once

#include "game/data/tables/StringIdLookupList.h"

namespace Orvanne::Kestrune {

/// How far a player is with one achievement.
struct AchievementState
{
    std::string Id;
    int32_t Progress = 0;
    /// Conditions that are fulfilled, as bits.
    int32_t ConditionMask = 0;
    bool IsRewardClaimed = false;
    int64_t SessionTime = 0;

    static void Describe(Fields& fields);
};

class PlayerAchievements : public StringIdLookupList<AchievementState, &AchievementState::Id>
{
public:
    /// Made on first use. Good until the list changes.
    AchievementState& GetAchievementState(const std::string& id)
    {
        Add({id});
        return *Find(id);
    }
};

} // namespace Orvanne::Kestrune
