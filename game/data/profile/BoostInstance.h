#pragma once

#include "game/data/tables/BoostInfo.h"

#include <memory>

namespace Orvanne::Kestrune {

/// A player's stock of one boost card.
class BoostInstance
{
public:
    explicit BoostInstance(std::shared_ptr<const BoostInfo> card) : Card(std::move(card)) {}

    std::shared_ptr<const BoostInfo> Card;
    int Level = 0;
    int Count = 0;
    /// The part of the count that the player has seen.
    int DisplayedCount = 0;
    bool IsNew = false;
    bool IsUnlocked = false;

    const std::string& Id() const { return Card->Id; }
    Kestrune::BoostType BoostType() const { return Card->BoostType; }
};

} // namespace Orvanne::Kestrune
