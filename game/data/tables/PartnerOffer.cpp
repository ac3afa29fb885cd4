/*
 * Binds a sponsor's offer to its JSON keys, in chained calls that register one field after the
 * other.
 */
#include "game/data/tables/PartnerOffer.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void PartnerOffer::Describe(Fields& fields)
{
    fields("id", &PartnerOffer::Id)("sponsor", &PartnerOffer::Sponsor)("deed", &PartnerOffer::Deed);
    fields("label", &PartnerOffer::Label)("count", &PartnerOffer::Count)("premium", &PartnerOffer::PremiumCoins);
}

} // namespace Orvanne::Kestrune
