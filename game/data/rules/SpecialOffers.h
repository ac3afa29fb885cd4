#pragma once

#include "game/data/profile/IAPDiscountInfo.h"
#include "game/data/profile/PlayerOffers.h"

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class PlayerData;

/// What a player has not been told yet.
struct NewOffers
{
    std::vector<SpecialOfferInfo> Offers;
    std::vector<IAPDiscountInfo> Discounts;
    std::vector<IAPPriceInfo> Prices;
};

namespace PlayerDataUtility {

/// Gives him what runs now and is for him. `now`: with his time shift.
NewOffers DealSpecialOffers(PlayerData& player, const GameData& data, int64_t now, UniformRandom& random);

} // namespace PlayerDataUtility
} // namespace Orvanne::Kestrune
