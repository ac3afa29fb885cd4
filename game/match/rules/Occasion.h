#pragma once

#include "game/terms/PlayerCourtSides.h"

namespace Orvanne::Kestrune {

class MatchInfo;

/// What is at stake in a match beside itself.
class Occasion
{
public:
    /// The last round of a tournament.
    static bool IsFinal(const MatchInfo& match) { return RoundsLeft(match) == 0; }
    static bool IsFinalOrSemifinal(const MatchInfo& match) { return RoundsLeft(match) <= 1; }
    /// The player wins the last match of a league in which he has hardly lost any.
    static bool IsLeagueVictory(const MatchInfo& match, PlayerCourtSides winner);
    /// Somebody wins more than a match.
    static bool IsTitle(const MatchInfo& match, PlayerCourtSides winner)
    {
        return IsFinal(match) || IsLeagueVictory(match, winner);
    }

private:
    /// After this match. Infinitely many outside tournaments.
    static int RoundsLeft(const MatchInfo& match);
};

} // namespace Orvanne::Kestrune
