/*
 * Keeps a player's results by scheduled tournament and finds his next match in the current one.
 * Read fills the map from stored data after checking each entry against the calendar, and the
 * queries look entries up through Find, which never creates one. Only GetTournamentInstance adds
 * an entry on demand. Callers that just want to know something should therefore use the queries,
 * or an untried tournament would appear in the history.
 */
#include "game/data/profile/PlayerTournaments.h"

#include "engine/data/Format.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/Log.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/tables/TournamentsData.h"

namespace Orvanne::Kestrune {

std::shared_ptr<LeagueFixtures> PlayerTournamentsData::NextFixture() const
{
    // The order of the list decides: the first match that isn't played is the next one, even if
    // later ones are played.
    for (const auto& fixture : Fixtures) {
        if (!fixture->IsPlayed()) {
            return fixture;
        }
    }
    // Reached only when no match is open, which includes an empty list; the report then has no
    // match lines.
    std::string fixtures;
    for (const auto& fixture : Fixtures) {
        fixtures += Format("FixtureID: {0} Status: {1} Score: {2}/{3} Win: {4}\n", fixture->id,
                           static_cast<int>(fixture->status), fixture->score_0, fixture->score_1, fixture->IsVictory());
    }
    Grid::BugReporter().SendReport("NextFixture is null! It should not happen! (PlayerTournamentData)", fixtures,
                                   BugCategory::Bugs);
    return nullptr;
}

TournamentInstance& PlayerTournaments::GetTournamentInstance(const TournamentScheduleRecord& record)
{
    // The index operator creates a missing entry, so the id is set afterwards. References into a
    // std::map survive later insertions, but not Reset().
    TournamentInstance& instance = _tournamentsMap[record.Id];
    instance.TournamentId = record.Id;
    return instance;
}

const TournamentInstance* PlayerTournaments::Find(const TournamentScheduleRecord& record) const
{
    auto found = _tournamentsMap.find(record.Id);
    return found == _tournamentsMap.end() ? nullptr : &found->second;
}

bool PlayerTournaments::IsTournamentCompleted(const TournamentScheduleRecord& record) const
{
    const TournamentInstance* instance = Find(record);
    // Completed means that the best place was 1. A record without its tournament counts as not
    // completed.
    return instance && record.Tournament && !record.Tournament->IsUnlimited && instance->IsCompleted();
}

int64_t PlayerTournaments::GetTournamentTryTime(const TournamentScheduleRecord& record) const
{
    const TournamentInstance* instance = Find(record);
    // A missing entry and an entry without a date both give 0.
    return instance ? instance->LastGameDate.value_or(0) : 0;
}

int64_t PlayerTournaments::GetTournamentWinTime(const TournamentScheduleRecord& record) const
{
    const TournamentInstance* instance = Find(record);
    return instance ? instance->LastWinDate.value_or(0) : 0;
}

int PlayerTournaments::GetTournamentLastPlace(const TournamentScheduleRecord& record) const
{
    const TournamentInstance* instance = Find(record);
    // 0 can't be confused with a win, which is place 1.
    return instance ? instance->LastPlace.value_or(0) : 0;
}

std::optional<int32_t> PlayerTournaments::GetTournamentTrySeason(const TournamentScheduleRecord& record) const
{
    const TournamentInstance* instance = Find(record);
    // Unlike the dates, a missing season stays empty instead of becoming 0.
    return instance ? instance->LastGameSeason : std::nullopt;
}

std::optional<int32_t> PlayerTournaments::GetTournamentWinSeason(const TournamentScheduleRecord& record) const
{
    const TournamentInstance* instance = Find(record);
    return instance ? instance->LastWinSeason : std::nullopt;
}

void PlayerTournaments::Read(const Json& json, const TournamentsData& calendar)
{
    for (const Json& entry : ExpectList(json)) {
        if (!entry.AsDictionary()) {
            // Entries that aren't dictionaries are skipped without a warning.
            continue;
        }
        auto read = FromJson<TournamentInstance>(entry);
        if (TournamentsData::Record record = calendar.FindScheduledTournament(read.TournamentId)) {
            // Stored under the calendar's id, which the lookups use. An entry already there is
            // replaced, and entries that the data doesn't mention stay, as the map isn't cleared
            // first.
            _tournamentsMap[record->Id] = std::move(read);
        } else {
            Log::WriteWarning(LogCategory::General, "Tournament {0} not found", read.TournamentId);
        }
    }
}

void TournamentInstance::Describe(Fields& fields)
{
    using Instance = TournamentInstance;
    fields("id", &Instance::TournamentId);
    fields("attempts", &Instance::Attempts);
    fields("lastPlace", &Instance::LastPlace);
    fields("bestPlace", &Instance::BestPlace);
    fields("lastWinDate", &Instance::LastWinDate);
    fields("lastGameDate", &Instance::LastGameDate);
    fields("lastWinSeason", &Instance::LastWinSeason);
    fields("lastGameSeason", &Instance::LastGameSeason);
}

} // namespace Orvanne::Kestrune
