/*
 * Holds a player's cups per scheduled tournament in a vector that keeps the order received. Read
 * rebuilds it from a dictionary, bringing old ids to their scheduled form, and Write turns it back
 * into one. Both the totals and the lookup walk the whole list as needed.
 */
#include "game/data/profile/TournamentsStats.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

/// Cups of the first schedule had the tournament's name alone.
constexpr std::pair<std::string_view, std::string_view> FirstSchedule[] = {
    {"paris", "paris201810"},       {"chengdu", "chengdu201809"},
    {"tokyo", "tokyo201810"},       {"stpetersburg", "stpetersburg201809"},
    {"shanghai", "shanghai201810"}, {"stockholm", "stockholm201810"},
    {"usatournament", "usa201808"}, {"vienna", "vienna201810"},
};

// Only an exact match is converted: `paris` becomes `paris201810`, while an id that is not in the
// table stays as it is.
std::string ConvertTournamentId(const std::string& id)
{
    auto old = std::find_if(std::begin(FirstSchedule), std::end(FirstSchedule),
                            [&](const auto& entry) { return entry.first == id; });
    return old == std::end(FirstSchedule) ? id : std::string(old->second);
}

} // namespace

int TournamentsStats::TotalGoldCups() const
{
    int total = 0;
    for (const auto& [id, cups] : _stats) {
        total += cups.GoldCups;
    }
    return total;
}

int TournamentsStats::TotalSilverCups() const
{
    int total = 0;
    for (const auto& [id, cups] : _stats) {
        total += cups.SilverCups;
    }
    return total;
}

// A lookup of an unknown id adds an empty entry, which raises Count and gets written. The
// reference points into the vector, so a later call that adds an entry can invalidate it.
TournamentCups& TournamentsStats::GetStatsForTournament(const std::string& scheduledId)
{
    auto found =
        std::find_if(_stats.begin(), _stats.end(), [&](const Entry& entry) { return entry.first == scheduledId; });
    return found == _stats.end() ? _stats.emplace_back(scheduledId, TournamentCups()).second : found->second;
}

void TournamentsStats::Read(const Json& json)
{
    _stats.clear();
    // Null means no cups, and the old ones are already cleared.
    if (json.IsNull()) {
        return;
    }
    for (const auto& [id, cups] : ExpectDictionary(json)) {
        // If an old id and its scheduled form both occur, the later one replaces the earlier; they
        // are not added up.
        GetStatsForTournament(ConvertTournamentId(id)) = FromJson<TournamentCups>(cups);
    }
}

Json TournamentsStats::Write() const
{
    JsonDictionary written;
    for (const auto& [id, cups] : _stats) {
        written[id] = ToJson(cups);
    }
    return written;
}

void TournamentCups::Describe(Fields& fields)
{
    fields("G", &TournamentCups::GoldCups);
    fields("GL", &TournamentCups::GoldLevel);
    fields("S", &TournamentCups::SilverCups);
    fields("SL", &TournamentCups::SilverLevel);
    fields("GTS", &TournamentCups::GoldTimestamp);
    fields("STS", &TournamentCups::SilverTimestamp);
}

} // namespace Orvanne::Kestrune
