/*
 * Shows the player's shifted clock, his season and the table of the hour, and sends developer
 * commands that change them. The clock can be set in two ways, as a moment or as days, hours and
 * minutes, and both end in the same DebugSetTimeShift. What the server answers about the table of
 * the hour is kept in _hourlyTable, which List shows below the button that asks for it.
 */
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/competitions/HourlyLeaderboardController.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {
namespace {

constexpr const char* SeasonDate = "{0:yyyy MMM dd HH:mm}";

/// The clock of everything that goes by the calendar, and what it brings.
class SeasonPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        const PlayerData& player = Player();
        rows.Group("The player's time");
        rows.Value("Now", Format(SeasonDate, TimeUtility::UnixTimestampToLocal(Grid::PLC()->CalendarTime())));
        // Integer division drops the seconds, so the row shows whole minutes.
        int64_t minute = PlayerController::Now() / TimeUtility::MinuteLength * TimeUtility::MinuteLength;
        // The row shows the unshifted minute plus the shift, and the setter subtracts the same
        // minute again. With a shift of two hours, moving the row one hour on sends three hours.
        rows.Time("In UTC", minute + player.Client.TimeShift,
                  [&](int64_t time) { return Commands::DebugSetTimeShift(time - minute); });
        int64_t shift = player.Client.TimeShift;
        // Division and remainder both round towards zero, so the parts share the sign of the shift
        // and add up to it again: 25 hours and 30 minutes give 1, 1 and 30, and minus 25 hours
        // give -1, -1 and 0. What is less than a minute is dropped.
        int64_t days = shift / TimeUtility::DayLength;
        int64_t hours = shift % TimeUtility::DayLength / TimeUtility::HourLength;
        int64_t minutes = shift % TimeUtility::HourLength / TimeUtility::MinuteLength;
        bool isChanged = rows.Number("Days ahead", days);
        // Unlike a short-circuiting or, this still calls the row after an earlier one has changed,
        // so no row drops out of the list.
        isChanged |= rows.Number("And hours", hours);
        isChanged |= rows.Number("And minutes", minutes);
        if (isChanged) {
            rows.Do("The player's time", [&] {
                return Commands::DebugSetTimeShift(days * TimeUtility::DayLength + hours * TimeUtility::HourLength +
                                                   minutes * TimeUtility::MinuteLength);
            });
        }
        rows.Group("Season");
        rows.Value("Ends", Format(SeasonDate, TimeUtility::UnixTimestampToLocal(player.Season.EndTime)));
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
            // The running hour has to end before the refresh. The task of the refresh is what the
            // button gets back.
            Hour::DebugForceEndHour();
            return Hour::Refresh();
        });
        rows.Button("Send lastLeaderboard.json to the server", SendHourlyTable);
        rows.Button("Read it as the server has it", [this] { return ReadHourlyTable(); });
        rows.Lines(_hourlyTable);
    }

    /// From the player's data folder.
    static Task<> SendHourlyTable()
    {
        // This is no coroutine: the file is read during the call, and a missing one throws before
        // there is a task to return.
        std::optional<std::string> table = Files::ReadText(Folders::Data() / "lastLeaderboard.json");
        if (!table) {
            throw std::runtime_error("There is no such file in " + Folders::Data().string());
        }
        return Commands::DebugSendHourlyTable(std::move(*table));
    }

    Task<> ReadHourlyTable()
    {
        // The text changes when the answer has come; until then the previous one stays. The
        // coroutine writes to the panel, which must live that long.
        Task<Json> asking = Commands::DebugGetHourlyTable();
        Json table = co_await asking;
        _hourlyTable = table.Write();
    }

    std::string _hourlyTable;
};

const DeveloperPanelType<SeasonPanel> seasonPanelType("Season", "Season and time");

} // namespace
} // namespace Orvanne::Kestrune
