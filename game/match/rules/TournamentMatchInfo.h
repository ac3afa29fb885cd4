#pragma once

#include "game/match/rules/MatchInfo.h"

namespace Orvanne::Kestrune {

class TournamentMatchInfo final : public MatchInfo
{
public:
    static constexpr int PointsToWin = 10;

    TournamentMatchInfo() { TieBreakPoints = PointsToWin; }

    std::shared_ptr<const TournamentScheduleRecord> ScheduledTournament;
    int Round = 0;
};

} // namespace Orvanne::Kestrune
