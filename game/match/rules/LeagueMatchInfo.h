/*
 * Adds to a match the league it belongs to and its round, from which it tells whether the fixtures
 * end with it.
 */
#pragma once

#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune {

class League;

class LeagueMatchInfo final : public MatchInfo
{
public:
    /// `roundsCount`: the league's fixtures.
    LeagueMatchInfo(std::shared_ptr<Kestrune::League> league, int roundsCount)
        : _league(std::move(league)), _roundsCount(roundsCount)
    {
    }

    const std::shared_ptr<Kestrune::League>& League() const { return _league; }
    int Round = 0;
    // With 10 fixtures, round 9 isn't the last but round 10 is.
    bool IsLastRound() const { return Round >= _roundsCount; }

private:
    std::shared_ptr<Kestrune::League> _league;
    int _roundsCount;
};

} // namespace Orvanne::Kestrune
