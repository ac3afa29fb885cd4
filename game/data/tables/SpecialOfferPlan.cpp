/*
 * Names the JSON keys of a special offer's plan: its terms, its product, who qualifies, its timing
 * and its amounts.
 */
#include "game/data/tables/SpecialOfferPlan.h"

namespace Orvanne::Kestrune {

void SpecialOfferPlan::Describe(Fields& fields)
{
    using Plan = SpecialOfferPlan;
    fields("id", &Plan::Id);
    // The key "terms" fills Kind, whose type is Terms.
    fields("terms", &Plan::Kind);
    fields("product", &Plan::Product);
    fields("requires", &Plan::Requires);
    fields("from", &Plan::From);
    fields("afterDays", &Plan::AfterDays);
    fields("everyDays", &Plan::EveryDays);
    fields("hours", &Plan::Hours);
    fields("coins", &Plan::Coins);
    fields("premium", &Plan::PremiumCoins);
}

} // namespace Orvanne::Kestrune
