/*
 * Binds a flag's content keys and looks up its shown name under "flags." and the id: "de" asks for
 * "flags.de".
 */
#include "game/data/tables/FlagInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string FlagInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

void FlagInfo::Describe(Fields& fields)
{
    fields("id", &FlagInfo::Id);
    fields("region", &FlagInfo::Region);
    fields("alter", &FlagInfo::AlterIcon);
}

} // namespace Orvanne::Kestrune
