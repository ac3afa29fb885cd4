#include "game/competitions/HourlyLeaderboardController.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {
namespace {

constexpr const char* DateForm = "{0:yyyy MMM dd HH:mm}";

/// The clock of everything that goes by the calendar, and what it brings.
class SeasonPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        const PlayerData& player = *Grid::PLC()->PlayerData();
        rows.Group("The player's time");
        rows.Value("Now", Format(DateForm, TimeUtility::UnixTimestampToLocal(Grid::PLC()->CalendarTime())));
        int64_t shift = player.Client.TimeShift;
        int64_t days = shift / TimeUtility::DayLength;
        int64_t hours = shift % TimeUtility::DayLength / TimeUtility::HourLength;
        int64_t minutes = shift % TimeUtility::HourLength / TimeUtility::MinuteLength;
        bool isChanged = rows.Number("Days ahead", days);
        isChanged |= rows.Number("And hours", hours);
        isChanged |= rows.Number("And minutes", minutes);
        if (isChanged) {
            rows.Do("The player's time", [&] {
                return Commands::DebugSetTimeShift(days * TimeUtility::DayLength + hours * TimeUtility::HourLength +
                                                   minutes * TimeUtility::MinuteLength);
            });
        }
        rows.Group("Season");
        rows.Value("Ends", Format(DateForm, TimeUtility::UnixTimestampToLocal(player.Season.EndTime)));
        rows.Button("It is over", Commands::DebugExpireSeason);
        rows.Button("Rating as after a season", Commands::DebugResetRating);
        rows.Button("The rating's rewards again", Commands::DebugResetRatingRewards);
        rows.Value("Table of leagues and prices", player.BalanceVersion.value_or(1));
        rows.Button("The other table", Commands::DebugSwitchBalance);
        rows.Group("Table of the hour");
        using Hour = HourlyLeaderboardController;
        constexpr int later = 12;
        rows.Value("Place", Hour::Table().PlayerPlace());
        rows.Button("12 minutes later", [] { Hour::DebugMoveTimer(later); });
        rows.Button("The hour is over", Hour::DebugForceEndHour);
        rows.Button("He wins a match", [] { Hour::DebugPlayMatch(true); });
        rows.Button("He loses a match", [] { Hour::DebugPlayMatch(false); });
        rows.Button("A new one", [] {
            Hour::DebugForceEndHour();
            return Hour::Refresh();
        });
    }
};

const DeveloperPanelType<SeasonPanel> panelType("Season", "Season and time");

} // namespace
} // namespace Orvanne::Kestrune
