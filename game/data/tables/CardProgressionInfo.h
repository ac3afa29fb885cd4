#pragma once

#include "engine/math/Shapes.h"
#include "game/data/tables/ContentForm.h"
#include "game/data/tables/Price.h"

#include <limits>

namespace Orvanne::Kestrune {

/// One step up for a card.
struct CardUpgradeInfo
{
    int32_t Cards = 100;
    Kestrune::Price Price;
    /// For the player's own level.
    int32_t GainedExpPoints = 5;
    /// From here to the highest level, this step included.
    int32_t TotalCardsLeft = std::numeric_limits<int32_t>::max();

    /// Stands for the next step of a card that has none.
    static const CardUpgradeInfo NotAvailable;
};

/// A rarity: what it takes to level a card up, step by step.
class CardProgressionInfo
{
public:
    static constexpr int UltimateId = 3;

    int32_t Id = 0;
    std::string NameKey = "rarity.level";
    /// Behind the card, top and bottom.
    std::vector<Color> CardBackgroundColors;
    /// The first one leads from level 1 to level 2.
    std::vector<CardUpgradeInfo> Upgrades;

    std::string LocalizedName() const;
    int MaxLevel() const { return static_cast<int>(Upgrades.size()) + 1; }
    bool IsUltimate() const { return Id == UltimateId; }

    // Throw `std::invalid_argument` for a level that the cards don't reach.
    const CardUpgradeInfo& GetUpgradeForLevel(int nextLevel) const;
    int GetTotalCoinsForLevel(int level) const;
    int GetTotalCardsForLevel(int level) const;

    /// Counts the cards left after each step.
    void Prepare();
    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
/// [cards, coins, experience]
template <>
struct JsonForm<Kestrune::CardUpgradeInfo>
{
    static void Read(const Json& json, Kestrune::CardUpgradeInfo& value);
    static Json Write(const Kestrune::CardUpgradeInfo& value);
};
template <>
struct JsonForm<std::shared_ptr<const Kestrune::CardProgressionInfo>>
    : Kestrune::ContentForm<Kestrune::CardProgressionInfo>
{
};
} // namespace Orvanne
