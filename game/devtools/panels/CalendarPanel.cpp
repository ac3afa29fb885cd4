/*
 * Brings the player's time to the start of a tournament, and lets the dates of tournaments be
 * changed on this device. List offers what concerns all of them, has ListOne show the chosen one,
 * and then goes through the schedule with an entry for each that is recent enough. Changed dates
 * live in an optional copy of the schedule in the developer config, while what the player has
 * heard of or looked at lives in his hints.
 */
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/player/StatisticsWindow.h"

namespace Orvanne::Kestrune {
namespace {

/// All tournaments of the calendar. A touch brings the player to the first minute of one.
class CalendarPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        HintsData& hints = Grid::PLC()->Hints();
        int64_t now = Grid::PLC()->CalendarTime();
        rows.Button("All may be entered again", Commands::DebugResetTournaments);
        rows.Button("The server's news of them again", Commands::DebugSendTournamentNotifications);
        if (rows.Button("All are new to him")) {
            // Both sets have to go: one holds the starts he has heard of, the other what he has
            // looked at, and either would leave a tournament partly known.
            hints.AnnouncedStartedTournaments.clear();
            hints.ViewedTournaments.clear();
            hints.IsDirty = true;
            Grid::PLC()->SaveHintsData();
        }
        rows.Switch("All can be seen at any time", GameConfig::Developer().ShowAllSchedule);
        rows.Switch("All their cups are his", StatisticsWindow::ShowAllTournamentTrophiesDev());
        ListOne(rows, hints);
        rows.Group("Go to its start");
        for (const TournamentsData::Record& record : GameData::Instance().Tournaments.Schedule()) {
            // What began more than a week before the calendar's time is left out. A start six days
            // ago is still listed, whether or not the tournament has ended.
            if (record->StartTime < now - TimeUtility::WeekLength) {
                continue;
            }
            std::string days = Format("{0:yyyy-MM-dd} – {1:MM-dd}", DateTime::FromMilliseconds(record->StartTime),
                                      DateTime::FromMilliseconds(record->EndTime));
            if (rows.Entry(record->Tournament->LocalizedName(), days)) {
                // The command takes a shift, not a date: the target less the present. With a start
                // at 9,000,000 ms and Now at 4,000,000 ms it is 5,000,000 ms and a minute, which
                // lands just inside the tournament and not on its edge.
                rows.Do(record->Id, [&] {
                    return Commands::DebugSetTimeShift(record->StartTime + TimeUtility::MinuteLength -
                                                       PlayerController::Now());
                });
            }
        }
    }

    /// It can have other dates, for this device: the server keeps to the calendar.
    void ListOne(PanelRows& rows, HintsData& hints)
    {
        const std::vector<TournamentsData::Record>& calendar = GameData::Instance().Tournaments.Schedule();
        auto& own = GameConfig::Developer().OverridenTournamentsSchedule;
        rows.Group("One of them");
        if (bool isOwn = own.has_value(); rows.Switch("Dates can be changed", isOwn)) {
            // Switching on copies the list but not the records, which the copy shares with the
            // calendar through pointers. Switching off drops all changed dates at once.
            own = isOwn ? std::optional(calendar) : std::nullopt;
        }
        rows.Choice("Tournament", _chosen, calendar, [](const TournamentScheduleRecord& record) { return record.Id; });
        auto place = static_cast<size_t>(_chosen);
        // The index was chosen from the calendar, so it is checked against the copy, which may
        // have another length.
        if (own && place < own->size()) {
            // Edited as a separate value, because the shared record is const and the calendar may
            // point to the same one.
            TournamentScheduleRecord record = *own->at(place);
            bool isChanged = false;
            for (auto [name, time] : {std::pair("Announced, in UTC", &record.AnnounceTime),
                                      {"Begins", &record.StartTime},
                                      {"Ends", &record.EndTime}}) {
                // A time of zero or less gets no row. The operator does not stop at the first
                // change, so the rows after a changed one are still listed.
                isChanged |= *time > 0 && rows.Time(name, *time);
            }
            if (isChanged) {
                // Replaces the pointer in the copy alone; the calendar's own record keeps its
                // dates.
                own->at(place) = std::make_shared<const TournamentScheduleRecord>(record);
            }
        }
        const std::string& id = calendar.at(place)->Id;
        for (auto [name, ids] : {std::pair("He has heard that it began", &hints.AnnouncedStartedTournaments),
                                 {"He has looked at it", &hints.ViewedTournaments}}) {
            // Insert and erase return different types, so both are cast to void to fit one
            // conditional expression.
            rows.Switch(name, ids->contains(id),
                        [&, ids = ids](bool isKnown) { isKnown ? void(ids->insert(id)) : void(ids->erase(id)); });
        }
    }

    // An index into the calendar, used for the copy with changed dates as well.
    int _chosen = 0;
};

const DeveloperPanelType<CalendarPanel> calendarPanelType("Season", "Tournaments");

} // namespace
} // namespace Orvanne::Kestrune
