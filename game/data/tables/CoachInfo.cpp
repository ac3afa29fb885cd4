#include "game/data/tables/CoachInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string CoachInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

void CoachInfo::Describe(Fields& fields)
{
    fields("id", &CoachInfo::Id);
    fields("hireCost", &CoachInfo::HireCost);
    fields("character", &CoachInfo::Character);
}

} // namespace Orvanne::Kestrune
