/*
 * Binds an arena to its JSON keys and looks up its name for the player under the text key that is
 * built from the short name.
 */
#include "game/data/tables/LocationInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string LocationInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

void LocationInfo::Describe(Fields& fields)
{
    fields("id", &LocationInfo::Type);
    fields("name", &LocationInfo::Name);
    fields("surface", &LocationInfo::Surface_Type);
    fields("scene", &LocationInfo::Scene);
    fields("playable", &LocationInfo::IsPlayable);
}

} // namespace Orvanne::Kestrune
