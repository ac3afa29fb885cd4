/*
 * Takes the gender from the character skin, so a change of skin changes it too.
 */
#include "game/data/PlayerData.h"

namespace Orvanne::Kestrune {

Kestrune::Gender PlayerData::Gender() const
{
    return PlayerCharacterParams.Character ? PlayerCharacterParams.Character->Gender : Gender::Male;
}

} // namespace Orvanne::Kestrune
