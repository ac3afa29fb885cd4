#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/CompetitionNames.h"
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
            hints.AnnouncedStartedTournaments.clear();
            hints.ViewedTournaments.clear();
            hints.IsDirty = true;
            Grid::PLC()->SaveHintsData();
        }
        rows.Switch("All can be seen at any time", GameConfig::Developer().ShowAllSchedule);
        rows.Switch("All their cups are his", StatisticsWindow::ShowAllTournamentTrophiesDev());
        rows.Group("Go to its start");
        for (const TournamentsData::Record& record : GameData::Instance().Tournaments.Schedule()) {
            if (record->StartTime < now - TimeUtility::WeekLength) {
                continue;
            }
            std::string days = Format("{0:yyyy-MM-dd} – {1:MM-dd}", DateTime::FromMilliseconds(record->StartTime),
                                      DateTime::FromMilliseconds(record->EndTime));
            if (rows.Entry(NameOf(*record->Tournament), days)) {
                rows.Do(record->Id, [&] {
                    return Commands::DebugSetTimeShift(record->StartTime + TimeUtility::MinuteLength -
                                                       PlayerController::Now());
                });
            }
        }
    }
};

const DeveloperPanelType<CalendarPanel> panelType("Season", "Tournaments");

} // namespace
} // namespace Orvanne::Kestrune
