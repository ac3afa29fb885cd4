#pragma once

#include "game/data/tables/Requirements.h"

namespace Orvanne::Kestrune {

/// A part of the game that unlocks later.
struct GameFeatureInfo
{
    Kestrune::Requirements Requirements;
    std::string NameKey = "roadmap.feature.name";
    std::string DescriptionKey = "roadmap.feature.desc";
    std::string RoadmapIcon;

    std::string LocalizedName() const;
    std::string LocalizedDescription() const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
