#pragma once

#include "game/data/tables/ContentForm.h"
#include "game/data/tables/Price.h"
#include "game/data/tables/Requirements.h"
#include "game/terms/BoostType.h"

namespace Orvanne::Kestrune {

/// On whose serves a boost is used up.
enum class BoostConsumeTime
{
    AnyServe,
    MyServe
};

/// A card that strengthens one kind of play for a serve.
class BoostInfo
{
public:
    std::string Id;
    Kestrune::BoostType BoostType = Kestrune::BoostType::None;
    /// What it adds to skills while it works, in percent.
    std::map<SkillPointType, int> SkillBoostValue;
    BoostConsumeTime ConsumeTime = BoostConsumeTime::AnyServe;
    /// A serve in which it made no difference costs no card.
    bool ConsumeOnlyIfUse = false;
    Requirements UnlockRequirements;
    float PremiumCoinsPriceFactor = 1.0f;
    int CardsToAddWhenUnlocked = 1;

    std::string NameKey() const { return "boosts." + Id; }
    std::string DescriptionKey() const { return NameKey() + ".description"; }
    std::string LocalizedName() const;
    std::string LocalizedDescription() const;
    std::string Icon() const { return "boosts/" + Id; }
    Price GetPurchasePrice(int count, int precentDiscount) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<std::shared_ptr<const Kestrune::BoostInfo>> : Kestrune::ContentForm<Kestrune::BoostInfo>
{
};
} // namespace Orvanne
