#include "game/data/tables/SpecialOfferPlan.h"

namespace Orvanne::Kestrune {

void SpecialOfferPlan::Describe(Fields& fields)
{
    using Plan = SpecialOfferPlan;
    fields("id", &Plan::Id)("terms", &Plan::Kind)("product", &Plan::Product)("requires", &Plan::Requires)(
        "from", &Plan::From)("afterDays", &Plan::AfterDays)("everyDays", &Plan::EveryDays)("hours", &Plan::Hours)(
        "coins", &Plan::Coins)("premium", &Plan::PremiumCoins);
}

} // namespace Orvanne::Kestrune
