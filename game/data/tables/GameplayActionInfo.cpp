#include "game/data/tables/GameplayActionInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void GameplayActionInfo::Describe(Fields& fields)
{
    fields("id", &GameplayActionInfo::Id);
    fields("requires", &GameplayActionInfo::UnlockRequirements);
    fields("hidden", &GameplayActionInfo::IsHidden);
}

} // namespace Orvanne::Kestrune
