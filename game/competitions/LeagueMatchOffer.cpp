/*
 * Gathers the player's next league fixture together with the price and the energy of the moment.
 */
#include "game/competitions/LeagueMatchOffer.h"

#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/MatchKind.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Wallet.h"

namespace Orvanne::Kestrune {

LeagueMatchOffer LeagueMatchOffer::Of(const PlayerData& player, const GameData& data, int64_t now)
{
    LeagueMatchOffer offer;
    // Without a league Match stays null, while price and energy are filled in all the same.
    if (player.CurrentLeague) {
        offer.Match = player.CurrentLeague->GetNextFixture(player.ID);
    }
    // The same now goes into all three, so price, balls and waiting time fit together.
    offer.Price = PlayerDataUtility::GetMatchPrice(player, MatchKind{}, data, now);
    offer.Energy = PlayerDataUtility::GetRestoredEnergyValue(player, now);
    offer.TimeToNextBall = PlayerDataUtility::GetNextEnergyRestorationTimeSpan(player, now);
    return offer;
}

} // namespace Orvanne::Kestrune
