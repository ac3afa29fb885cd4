/*
 * Binds the content keys of a shop offer to its members; several keys are shorter than the member
 * names, as "cards" for CardsCount or "premium" for PremiumCoins.
 */
#include "game/data/tables/DailyOfferInfo.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void DailyOfferInfo::Describe(Fields& fields)
{
    using Offer = DailyOfferInfo;
    fields("slot", &Offer::Slot);
    fields("type", &Offer::Type);
    fields("cards", &Offer::CardsCount);
    fields("coins", &Offer::Coins);
    fields("premium", &Offer::PremiumCoins);
    fields("price", &Offer::Price);
    fields("watchAd", &Offer::IsWatchAd);
    fields("limit", &Offer::Limit);
}

} // namespace Orvanne::Kestrune
