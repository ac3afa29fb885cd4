#pragma once

#include "game/core/TimeUtility.h"
#include "game/data/tables/ContentForm.h"
#include "game/data/tables/RewardSet.h"

namespace Orvanne::Kestrune {

/// A kind of season: its road of levels that season points pay for.
class SeasonInfo
{
public:
    struct SeasonLevelInfo
    {
        RewardSet StandardReward;
        RewardSet SeasonPassReward;
    };

    std::string Id;
    int32_t SeasonPointsLevelPrice = 25;
    /// Its levels and the bank's reward hold here too.
    std::shared_ptr<const SeasonInfo> BaseSeason;

    std::string NameKey() const { return "seasons." + Id; }
    std::string ShortNameKey() const { return NameKey() + ".short"; }
    std::string LocalizedName() const;
    std::string LocalizedShortName() const;
    /// In milliseconds.
    int64_t Duration() const { return TimeUtility::DaysToMilliseconds(_days); }
    const std::vector<SeasonLevelInfo>& Levels() const { return BaseSeason ? BaseSeason->Levels() : _levels; }
    /// In coins, for each level beyond the road.
    int32_t ActualBonusBankLevelReward() const
    {
        return BaseSeason ? BaseSeason->ActualBonusBankLevelReward() : _bonusBankLevelReward;
    }

    static void Describe(Fields& fields);

private:
    int _days = 30;
    std::vector<SeasonLevelInfo> _levels;
    int32_t _bonusBankLevelReward = 100;
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
/// [reward, reward of the season pass]
template <>
struct JsonForm<Kestrune::SeasonInfo::SeasonLevelInfo>
{
    static void Read(const Json& json, Kestrune::SeasonInfo::SeasonLevelInfo& value);
    static Json Write(const Kestrune::SeasonInfo::SeasonLevelInfo& value);
};
template <>
struct JsonForm<std::shared_ptr<const Kestrune::SeasonInfo>> : Kestrune::ContentForm<Kestrune::SeasonInfo>
{
};
} // namespace Orvanne
