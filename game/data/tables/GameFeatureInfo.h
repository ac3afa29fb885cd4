#pragma once

#include "game/data/tables/Requirements.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

/// A part of the game that unlocks later.
struct GameFeatureInfo
{
    Kestrune::Requirements Requirements;
    std::string NameKey = "roadmap.feature.name";
    std::string DescriptionKey = "roadmap.feature.desc";
    std::string RoadmapIcon;

    std::string LocalizedName() const { return LocalizationManager::Text(NameKey); }
    std::string LocalizedDescription() const { return LocalizationManager::Text(DescriptionKey); }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
