/*
 * Looks up an action's texts under keys made from its id, which is why Describe binds no keys of
 * its own.
 */
#include "game/data/tables/GameplayActionInfo.h"

#include "engine/data/Fields.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string GameplayActionInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

std::string GameplayActionInfo::LocalizedDescription() const
{
    // Descriptions go through the lookup for input, names through the plain one.
    return LocalizationManager::TextForInput(DescriptionKey()).Source();
}

void GameplayActionInfo::Describe(Fields& fields)
{
    fields("id", &GameplayActionInfo::Id);
    fields("requires", &GameplayActionInfo::UnlockRequirements);
    fields("hidden", &GameplayActionInfo::IsHidden);
}

} // namespace Orvanne::Kestrune
