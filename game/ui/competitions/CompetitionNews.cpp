// What happens in competitions while the player does something else: he hears of it when he is back in his club.

#include "game/competitions/HourlyLeaderboardController.h"
#include "game/core/TimeUtility.h"
#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/LeagueWindow.h"
#include "game/ui/competitions/TournamentAnnouncementWindow.h"
#include "game/ui/meta/IdleOffer.h"

namespace Orvanne::Kestrune {

namespace {

/// The prize waits in the table.
Task<> CheckHour()
{
    try {
        Task<bool> refreshing = HourlyLeaderboardController::Refresh();
        co_await refreshing;
    } catch (const std::exception&) {
        co_return; // the next minute tries again
    }
    // Once: who wants to collect it later finds it.
    static ProcessState<int64_t> told;
    int64_t hour = HourlyLeaderboardController::Table().EndTime();
    bool hasOtherNews = NotificationManager::HasNotification("LeagueEnd");
    if (HourlyLeaderboardController::IsRewardAvailable() && *told != hour && !hasOtherNews) {
        *told = hour;
        NotificationManager::AddCustomNotificaton(
            std::make_shared<CustomNotification>("Hour", [] { return &LeagueWindow::ShowLeaderboard(); }));
    }
}

void LookForNews()
{
    static ProcessState<int64_t> lastMinute;
    if (int64_t minute = PlayerController::Now() / TimeUtility::MinuteLength;
        std::exchange(*lastMinute, minute) == minute) {
        return;
    }
    if (auto tournament = TournamentAnnouncementNotification::FindNext()) {
        NotificationManager::AddCustomNotificaton(tournament);
    }
    CheckHour();
}

const IdleOffer news(IdleTurn::Notifications, [] {
    LookForNews(); // the main screen shows what it finds
    return false;
});

} // namespace

} // namespace Orvanne::Kestrune
