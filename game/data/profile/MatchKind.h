#pragma once

#include "game/data/tables/Price.h"
#include "game/terms/MatchTypes.h"

namespace Orvanne::Kestrune {

/// What decides over a match's price and reward.
class MatchKind
{
public:
    MatchTypes Type = MatchTypes::League;
    Kestrune::TrainingType TrainingType = Kestrune::TrainingType::None;
    /// An advert was watched instead of paying.
    bool ForAds = false;
    /// Once it is paid.
    Price StartPrice;
};

} // namespace Orvanne::Kestrune
