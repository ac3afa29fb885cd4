/*
 * Builds the tournament calendar from authored entries and carries it forward year by year.
 * GenerateTournamentsIfNecessary has to run before scheduled tournaments can be found by id, and
 * again when the year changes; Add keeps the lists and the id map in step.
 */
#include "game/data/tables/TournamentsData.h"

#include "engine/data/Format.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/TournamentInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"

namespace Orvanne::Kestrune {

std::string TournamentsData::IdOf(const TournamentScheduleRecord& record, int year)
{
    return Format("{0}{1}{2:D2}", record.Tournament->Id, year, record.Month());
}

void TournamentsData::Add(std::vector<Record>& entries, Record record)
{
    // The map takes its copy first, since the record is moved away on the next line. A repeated id
    // replaces the older record in the map, while the list keeps both.
    _scheduleMap[record->Id] = record;
    entries.push_back(std::move(record));
}

void TournamentsData::GenerateTournamentsIfNecessary(int currentYear)
{
    if (!_schedule.empty() && currentYear <= _lastGenerationYear) {
        return;
    }
    if (_schedule.empty()) {
        for (const auto& tournament : Tournaments) {
            if (tournament->IsScheduledByYear()) {
                // Times keep their defaults, and the end of -1 makes the record always open.
                Add(_unlockedSchedule, std::make_shared<TournamentScheduleRecord>(tournament->Id + "_u", tournament));
            }
        }
        for (const Record& authored : OriginalSchedule) {
            Add(_schedule, authored);
        }
        for (const Record& quick : {QuickEasy(), QuickNormal(), QuickHard()}) {
            if (quick) {
                // Quick tournaments bypass Add, so this step doesn't enter them in the id map.
                _unlockedSchedule.push_back(quick);
            }
        }
        // Makes the loop below start at FirstYear.
        _lastGenerationYear = FirstYear - 1;
    }

    // The latest dates of each tournament, in the order in which they first appear.
    std::vector<Record> latest;
    for (const Record& authored : OriginalSchedule) {
        if (!authored->Tournament->IsScheduledByYear()) {
            continue;
        }
        auto known = std::find_if(latest.begin(), latest.end(),
                                  [&](const Record& record) { return record->Tournament == authored->Tournament; });
        if (known == latest.end()) {
            // Within the same year the later entry in the list wins.
            latest.push_back(authored);
        } else if (authored->Year() >= (*known)->Year()) {
            *known = authored;
        }
    }
    for (int year = _lastGenerationYear + 1; year <= currentYear; ++year) {
        for (const Record& model : latest) {
            auto copy = std::make_shared<TournamentScheduleRecord>(*model);
            copy->Id = IdOf(*model, year);
            // Authored dates take precedence: no copy is made for the model's own year or earlier,
            // nor where the id is taken.
            if (model->Year() >= year || _scheduleMap.contains(copy->Id)) {
                continue;
            }
            copy->AnnounceTime = TimeUtility::SetYearForTime(model->AnnounceTime, year);
            copy->StartTime = TimeUtility::SetYearForTime(model->StartTime, year);
            copy->EndTime = TimeUtility::SetYearForTime(model->EndTime, year);
            // Moving all dates into one year can break their order. Announced in December 2026 for
            // January 2027, the copy for 2028 must be announced in December 2027.
            if (copy->StartTime < copy->AnnounceTime) {
                copy->AnnounceTime = TimeUtility::SetYearForTime(model->AnnounceTime, year - 1);
            }
            // Likewise, a tournament from December into January ends in the following year.
            if (copy->EndTime < copy->StartTime) {
                copy->EndTime = TimeUtility::SetYearForTime(model->EndTime, year + 1);
            }
            Add(_schedule, std::move(copy));
        }
    }
    // An earlier year must not set the mark back.
    _lastGenerationYear = std::max(_lastGenerationYear, currentYear);
}

int TournamentsData::UnlockableTournamentsCount() const
{
    return static_cast<int>(std::count_if(Tournaments.begin(), Tournaments.end(),
                                          [](const auto& tournament) { return tournament->IsScheduledByYear(); }));
}

TournamentsData::Record TournamentsData::FindScheduledTournament(std::string_view id) const
{
    auto found = _scheduleMap.find(std::string(id));
    return found == _scheduleMap.end() ? nullptr : found->second;
}

} // namespace Orvanne::Kestrune
