#pragma once

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

/// How a player did in a league that is over.
struct LeagueResult
{
    std::string ID;
    int32_t Place = 0;
    int32_t Level = 0;
    int32_t Points = 0;
    int32_t Games = 0;
    int32_t Wins = 0;
    int32_t Loses = 0;
    int32_t ClGames = 0;
    int32_t DurSec = 0;
    /// Start, in Unix seconds.
    int64_t FirstDayUS = 0;
    int32_t DayLengthInSec = 0;
    int32_t MaxDays = 0;

    /// Unix milliseconds.
    int64_t EndTime() const { return (FirstDayUS + int64_t{DayLengthInSec} * MaxDays) * 1000; }

    static void Describe(Fields& fields);
};

/// The same of a tournament.
struct TournamentResult
{
    std::string ScheduledTournamentId;
    int32_t Position = 0;
    int32_t Level = 0;
    /// Unix milliseconds.
    int64_t EndTime = 0;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
