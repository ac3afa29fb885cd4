#pragma once

#include "game/data/tables/ContentForm.h"
#include "game/data/tables/RewardData.h"

namespace Orvanne::Kestrune {

// Numbers are stored.
enum class ProductCategory
{
    Consumable = 0,
    PremiumStatus = 1,
    Hidden = 2,
    SpecialOffer = 3,
    UnlimitedGameplay = 5,
    SkillPoints = 6,
    AllTournaments = 7,
    SeasonPass = 8,
    TournamentMonth = 9,
};

/// What the shop sells for real money.
class ProductInfo
{
public:
    std::string Id;
    ProductCategory Category = ProductCategory::Consumable;
    /// How often one player may buy it; 0 sets no limit.
    int32_t Limit = 0;
    int32_t GoldCoins = 0;
    int32_t PremiumCoins = 0;
    int32_t Energy = 0;
    // In days; -1 is for ever.
    int32_t PremiumStatusDuration = 0;
    int32_t UnlimitedGameplayDuration = 0;
    bool AllTournaments = false;
    bool SeasonPass = false;
    bool TournamentMonth = false;
    std::vector<EquipmentCards> Equipment;
    std::vector<SkillCards> Skills;
    /// Cards of one skill that the server picks when it offers the product.
    int32_t PackedSkillCards = 0;
    /// What the local store asks for it.
    float Dollars = 0.0f;
    Color GradientTop = Color::White();
    Color GradientBottom = {136 / 255.0f, 136 / 255.0f, 136 / 255.0f, 1.0f};
    /// In percent, against the base product.
    int32_t Discount = 0;
    /// The ordinary product of which this is the discounted or enlarged form.
    std::shared_ptr<const ProductInfo> BaseProduct;
    /// A figure on the card: "+25 %".
    int32_t SpecialAdvantage = 0;
    bool IsHidden = false;
    bool IsActive = true;

    std::string NameKey() const { return "products." + Id; }
    std::string DescriptionKey() const { return NameKey() + ".description"; }
    std::string LocalizedName() const;
    std::string LocalizedDescription() const;
    std::string Icon() const { return "products/" + Id; }

    int64_t PremiumStatusDurationMs() const;
    int64_t UnlimitedGameplayDurationMs() const;
    /// Everything in it that a reward can hold, together with what the server adds to an offer of it.
    RewardData Aggregate(const RewardData* dynamicReward = nullptr) const;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
template <>
struct JsonForm<std::shared_ptr<const Kestrune::ProductInfo>> : Kestrune::ContentForm<Kestrune::ProductInfo>
{
};
} // namespace Orvanne
