/*
 * Looks up a feature's texts from its stored keys on each call, and binds its fields to their
 * names in the data.
 */
#include "game/data/tables/GameFeatureInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string GameFeatureInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey);
}

std::string GameFeatureInfo::LocalizedDescription() const
{
    return LocalizationManager::Text(DescriptionKey);
}

// The quoted names are what table entries use, so changing one means changing the entries too.
void GameFeatureInfo::Describe(Fields& fields)
{
    fields("requires", &GameFeatureInfo::Requirements);
    fields("name", &GameFeatureInfo::NameKey);
    fields("description", &GameFeatureInfo::DescriptionKey);
    fields("icon", &GameFeatureInfo::RoadmapIcon);
}

} // namespace Orvanne::Kestrune
