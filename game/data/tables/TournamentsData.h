#pragma once

#include "game/data/tables/ContentForm.h"

#include <unordered_map>

namespace Orvanne::Kestrune {

class TournamentInfo;
class TournamentScheduleRecord;

/// The tournaments and their calendar. One year is authored; every later one repeats each tournament's latest dates.
class TournamentsData
{
public:
    using Record = std::shared_ptr<const TournamentScheduleRecord>;
    static constexpr int FirstYear = 2021;

    ContentList<TournamentInfo> Tournaments;
    std::vector<Record> OriginalSchedule;

    /// Makes the calendar up to that year. Again for a later year it only adds, so that records that are held stay
    /// good.
    void GenerateTournamentsIfNecessary(int currentYear);

    /// The authored entries, then the repeated ones.
    const std::vector<Record>& Schedule() const { return _schedule; }
    /// What never closes: one entry for every tournament of the calendar, then the quick tournaments.
    const std::vector<Record>& UnlockedSchedule() const { return _unlockedSchedule; }
    int UnlockableTournamentsCount() const;
    /// "paris202605"
    static std::string IdOf(const TournamentScheduleRecord& record, int year);
    /// None when no entry has the id.
    Record FindScheduledTournament(std::string_view id) const;
    Record QuickEasy() const { return FindScheduledTournament("qteasy"); }
    Record QuickNormal() const { return FindScheduledTournament("qtnormal"); }
    Record QuickHard() const { return FindScheduledTournament("qthard"); }

private:
    void Add(std::vector<Record>& entries, Record record);

    std::vector<Record> _schedule;
    std::vector<Record> _unlockedSchedule;
    std::unordered_map<std::string, Record> _scheduleMap;
    int _lastGenerationYear = 0;
};

} // namespace Orvanne::Kestrune
