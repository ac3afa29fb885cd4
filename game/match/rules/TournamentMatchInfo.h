#pragma once

#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune {

class TournamentMatchInfo final : public MatchInfo
{
public:
    TournamentMatchInfo() { TieBreakPoints = 10; }

    std::shared_ptr<const TournamentScheduleRecord> ScheduledTournament;
    int Round = 0;
};

} // namespace Orvanne::Kestrune
