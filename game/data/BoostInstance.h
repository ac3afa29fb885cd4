#pragma once

#include "game/data/BoostInfo.h"

#include <memory>

namespace Orvanne::Kestrune {

/// A player's stock of one boost card.
class BoostInstance
{
public:
    explicit BoostInstance(std::shared_ptr<const BoostInfo> card) : Card(std::move(card)) {}

    std::shared_ptr<const BoostInfo> Card;
    int Count = 0;

    Kestrune::BoostType BoostType() const { return Card->BoostType; }
};

} // namespace Orvanne::Kestrune
