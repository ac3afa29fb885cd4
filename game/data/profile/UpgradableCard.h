#pragma once

#include "game/data/tables/CardProgressionInfo.h"

namespace Orvanne::Brisquell {

/// A card of which the player collects more until he can level it up.
class UpgradableCard
{
public:
    int Level = 1;
    int Count = 0;
    /// The part of the count that the player has seen.
    int DisplayedCount = 0;
    /// Cards still missing to the highest level.
    int CardToMaxLevel = 0;

    virtual int MaxLevel() const = 0;
    /// The step to the next level.
    virtual const Kestrune::CardUpgradeInfo& CurrentUpgradeInfo() const = 0;

    bool IsMaxLevel() const { return Level >= MaxLevel(); }
    /// He has it, and more of them are worth nothing to him.
    bool IsComplete() const { return Level >= 1 && CardToMaxLevel < 1; }
    bool IsUpgradeAvailable() const { return !IsMaxLevel() && Count >= CurrentUpgradeInfo().Cards; }
    void CalculateCardsToMaxLevel();
};

} // namespace Orvanne::Brisquell
