/*
 * Dresses the player in the club from a changed copy of his data, with the card copied too;
 * PutBack dresses him again from the real data, so nothing has to be undone.
 */
#include "game/ui/player/TryOn.h"

#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Appearance.h"
#include "game/player/PlayerController.h"
#include "game/scene/club/ClubPeople.h"

namespace Orvanne::Kestrune {

void TryOn(const std::shared_ptr<Brisquell::EquipmentCardInstance>& item)
{
    PlayerData tried = Player();
    // Its mark goes with a command of its own.
    PlayerDataUtility::PutOn(tried, std::make_shared<Brisquell::EquipmentCardInstance>(*item));
    ClubPeople::DressPlayer(tried.PlayerCharacterParams);
}

void PutBack()
{
    ClubPeople::DressPlayer(Player().PlayerCharacterParams);
}

} // namespace Orvanne::Kestrune
