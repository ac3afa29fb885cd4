/*
 * Binds the starting amounts of an account to their JSON keys; "premium" stands for the premium
 * coins.
 */
#include "game/data/tables/NewPlayerInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void NewPlayerInfo::Describe(Fields& fields)
{
    fields("coins", &NewPlayerInfo::Coins);
    fields("premium", &NewPlayerInfo::PremiumCoins);
    fields("maxEnergy", &NewPlayerInfo::MaxEnergy);
    fields("rating", &NewPlayerInfo::EloRating);
}

} // namespace Orvanne::Kestrune
