#pragma once

#include "game/data/tables/Price.h"

#include <memory>

namespace Orvanne::Kestrune {

class GameData;
class LeagueFixtures;
class PlayerData;

/// The next match of the league, and what it costs now.
struct LeagueMatchOffer
{
    static LeagueMatchOffer Of(const PlayerData& player, const GameData& data, int64_t now);

    /// None when all are played.
    std::shared_ptr<LeagueFixtures> Match;
    /// One ball; a gem when there is none left; nothing for who has bought unlimited play.
    Kestrune::Price Price;
    int Energy = 0;
    /// Milliseconds until the next ball is back; 0 when none is missing.
    int64_t TimeToNextBall = 0;

    bool NeedsEnergy() const { return !Price.IsFree(); }
    bool IsOutOfEnergy() const { return Price.Currency == CurrencyType::PremiumCoins && !Price.IsFree(); }
};

} // namespace Orvanne::Kestrune
