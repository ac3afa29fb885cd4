#pragma once

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class TournamentScheduleRecord;

/// The cups that a player has won in leagues, of one metal.
struct LeagueCupData
{
    /// 1 is gold.
    int Place = 0;
    int Level = 0;
    int Count = 0;
    /// Tells whether the player has seen it.
    std::string MarkerId;
};

/// The same of one tournament, over all years.
struct TournamentTrophyData
{
    std::shared_ptr<const TournamentScheduleRecord> ScheduledTournament;
    /// 1 is gold, 2 silver.
    int Position = 0;
    int Count = 0;
    /// League level of the best one.
    int Level = 0;
    std::string MarkerId;
    /// Of the latest.
    int Year = 0;
};

} // namespace Orvanne::Kestrune
