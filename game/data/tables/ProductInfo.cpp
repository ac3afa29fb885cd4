/*
 * Reads a shop product from its table record, looks up its texts by keys made from its id, and
 * converts its contents for other code. Durations are stored in days and leave here as
 * milliseconds. Aggregate turns the goods into a RewardData, the same form in which the server's
 * additions to an offer arrive.
 */
#include "game/data/tables/ProductInfo.h"

#include "engine/data/Fields.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/UserParametrInfo.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

std::string ProductInfo::LocalizedName() const
{
    return LocalizationManager::Text(NameKey());
}

std::string ProductInfo::LocalizedDescription() const
{
    return LocalizationManager::Text(DescriptionKey());
}

namespace {

int64_t DaysToMs(int days)
{
    // -1 is a mark, not a number of days, so it has to pass through without being multiplied.
    return days == -1 ? -1 : TimeUtility::DaysToMilliseconds(days);
}

} // namespace

int64_t ProductInfo::PremiumStatusDurationMs() const
{
    return DaysToMs(PremiumStatusDuration);
}
int64_t ProductInfo::UnlimitedGameplayDurationMs() const
{
    return DaysToMs(UnlimitedGameplayDuration);
}

// Energy, the premium and unlimited days and the three flags have no place in a RewardData and are
// left out. PackedSkillCards is only a count and adds nothing here; what the server adds comes in
// through dynamicReward, which may be null.
RewardData ProductInfo::Aggregate(const RewardData* dynamicReward) const
{
    RewardData sum;
    sum.Coins = GoldCoins;
    sum.PremiumCoins = PremiumCoins;
    AddCards(sum.EquipmentCards, Equipment);
    AddCards(sum.SkillCards, Skills);
    return dynamicReward ? sum + *dynamicReward : sum;
}

void ProductInfo::Describe(Fields& fields)
{
    using Product = ProductInfo;
    fields("id", &Product::Id);
    fields("category", &Product::Category);
    fields("limit", &Product::Limit);
    fields("coins", &Product::GoldCoins);
    fields("premium", &Product::PremiumCoins);
    fields("energy", &Product::Energy);
    fields("premiumDays", &Product::PremiumStatusDuration);
    fields("unlimitedDays", &Product::UnlimitedGameplayDuration);
    fields("allTournaments", &Product::AllTournaments);
    fields("seasonPass", &Product::SeasonPass);
    fields("tournamentMonth", &Product::TournamentMonth);
    fields("equipment", &Product::Equipment);
    fields("skills", &Product::Skills);
    fields("skillCards", &Product::PackedSkillCards);
    fields("dollars", &Product::Dollars);
    fields("top", &Product::GradientTop);
    fields("bottom", &Product::GradientBottom);
    fields("discount", &Product::Discount);
    fields("base", &Product::BaseProduct);
    fields("advantage", &Product::SpecialAdvantage);
    fields("hidden", &Product::IsHidden);
    fields("active", &Product::IsActive);
}

} // namespace Orvanne::Kestrune
