#include "game/data/tables/GameFeatureInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void GameFeatureInfo::Describe(Fields& fields)
{
    fields("requires", &GameFeatureInfo::Requirements);
    fields("name", &GameFeatureInfo::NameKey);
    fields("description", &GameFeatureInfo::DescriptionKey);
    fields("icon", &GameFeatureInfo::RoadmapIcon);
}

} // namespace Orvanne::Kestrune
