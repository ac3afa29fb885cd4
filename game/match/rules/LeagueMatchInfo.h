#pragma once

#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune {

class League;

class LeagueMatchInfo final : public MatchInfo
{
public:
    explicit LeagueMatchInfo(std::shared_ptr<Kestrune::League> league) : _league(std::move(league)) {}

    const std::shared_ptr<Kestrune::League>& League() const { return _league; }
    int Round = 0;
    bool IsLastRound() const;

private:
    std::shared_ptr<Kestrune::League> _league;
};

} // namespace Orvanne::Kestrune
