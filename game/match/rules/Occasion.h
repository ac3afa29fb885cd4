#pragma once

#include "game/terms/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

class MatchInfo;

/// What is at stake in a match beside itself.
class Occasion
{
public:
    /// The last round of a tournament.
    static bool IsFinal(const MatchInfo& match);
    /// The player ends his league among its first two.
    static bool IsLeagueVictory(const MatchInfo& match, PlayerCourtSides winner);
    /// Somebody wins more than a match.
    static bool IsTitle(const MatchInfo& match, PlayerCourtSides winner) { return IsFinal(match) || IsLeagueVictory(match, winner); }
};

} // namespace Orvanne::Kestrune
