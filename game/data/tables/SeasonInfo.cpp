/*
 * Looks up a season's names in the current texts and maps seasons and their levels to JSON. A
 * level has no keys of its own: it is a list of two rewards, told apart only by position.
 */
#include "game/data/tables/SeasonInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string SeasonInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

std::string SeasonInfo::LocalizedShortName() const
{
    return LocalizationManager::Text(ShortNameKey());
}

void SeasonInfo::Describe(Fields& fields)
{
    fields("id", &SeasonInfo::Id);
    // With a base, Levels() and ActualBonusBankLevelReward() ignore the levels and bank reward
    // read here; days and level price remain the season's own.
    fields("base", &SeasonInfo::BaseSeason);
    fields("days", &SeasonInfo::_days);
    fields("levelPrice", &SeasonInfo::SeasonPointsLevelPrice);
    fields("bonusBank", &SeasonInfo::_bonusBankLevelReward);
    fields("levels", &SeasonInfo::_levels);
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

void JsonForm<Kestrune::SeasonInfo::SeasonLevelInfo>::Read(const Json& json,
                                                           Kestrune::SeasonInfo::SeasonLevelInfo& value)
{
    auto rewards = FromJson<std::vector<Kestrune::RewardSet>>(json);
    // Both rewards must be present, even if one is empty, because a single one could not be told
    // apart.
    if (rewards.size() != 2) {
        throw JsonError("a season level is [reward, reward of the season pass]");
    }
    value = {rewards[0], rewards[1]};
}

Json JsonForm<Kestrune::SeasonInfo::SeasonLevelInfo>::Write(const Kestrune::SeasonInfo::SeasonLevelInfo& value)
{
    return JsonList{ToJson(value.StandardReward), ToJson(value.SeasonPassReward)};
}

} // namespace Orvanne
