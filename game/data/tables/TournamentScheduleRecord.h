#pragma once

#include "engine/data/DateTime.h"
#include "game/data/tables/TournamentInfo.h"

namespace Orvanne::Kestrune {

/// One entry of the tournament calendar.
class TournamentScheduleRecord
{
public:
    /// Kept in profiles: "paris202605", "paris_u" for the one that is always open, "qteasy".
    std::string Id;
    std::shared_ptr<const TournamentInfo> Tournament;
    // Unix time in milliseconds. An end of -1 never comes.
    int64_t AnnounceTime = 0;
    int64_t StartTime = 0;
    int64_t EndTime = -1;

    int Year() const { return DateTime::FromMilliseconds(StartTime).Year(); }
    int Month() const { return DateTime::FromMilliseconds(StartTime).Month(); }
    /// For those who have bought all tournaments: it has no place in the calendar.
    bool IsAlwaysOpen() const { return EndTime == -1 && !Tournament->IsUnlimited; }
    bool IsVisible(int64_t time) const { return AnnounceTime < time && (time < EndTime || EndTime == -1); }
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
/// With days for times: "2026-05-24". An entry without an id is named after the tournament and the month.
template <>
struct JsonForm<Kestrune::TournamentScheduleRecord>
{
    static void Read(const Json& json, Kestrune::TournamentScheduleRecord& value);
};
} // namespace Orvanne
