/*
 * Plans device reminders for the daily gifts still open in the player's first seven days. Each
 * collected gift, and the start of the first tutorial match, computes the times anew and replaces
 * the planned ones.
 */
#include "game/notifications/MobileNotificationManager.h"

#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/PlayerController.h"
#include "services/INotificationService.h"

namespace Orvanne::Kestrune {

namespace {

/// The reminders of his gifts have these ids, from 1 on.
constexpr int firstWeek = 7;

// Held in process state so that the subscriptions outlast Initialize.
struct Reminders
{
    Subscription gift;
    Subscription match;
};

Reminders& TheReminders()
{
    static ProcessState<Reminders> state;
    return *state;
}

void Schedule()
{
    std::vector<int64_t> times = MobileNotificationManager::ReminderTimes(Player(), PlayerController::Now());
    if (times.empty()) {
        return;
    }
    INotificationService& device = INotificationService::Current();
    // All seven ids are cancelled, as the new list may be shorter than the one before.
    for (int id = 1; id <= firstWeek; ++id) {
        device.CancelNotification(id);
    }
    for (int id = 1; int64_t time : times) {
        device.Schedule(LocalizationManager::Text("notifications.title"),
                        LocalizationManager::Text("notifications.dailyreward.0"), time, id++);
    }
}

} // namespace

std::vector<int64_t> MobileNotificationManager::ReminderTimes(const PlayerData& player, int64_t now)
{
    std::vector<int64_t> times;
    int day = player.Statistics.PlayedDays(now);
    const auto& gifts = player.Offers.DailyRewards;
    if (gifts.size() < 2) {
        return times;
    }
    // The first reminder comes a minute after DailyRewardTime, the others a day apart.
    int64_t time = player.Offers.DailyRewardTime + TimeUtility::MinuteLength;
    for (const DailyRewardData& gift : gifts) {
        // Collected gifts use up neither a time nor a day. On day 6 with three gifts open, days 6
        // and 7 get a reminder and the third gift gets none.
        if (!gift.IsCollected() && day <= firstWeek) {
            times.push_back(time);
            time += TimeUtility::DayLength;
            ++day;
        }
    }
    return times;
}

void MobileNotificationManager::Initialize()
{
    TheReminders().gift = PlayerController::DailyRewardCollected.Add([](int) { Schedule(); });
    TheReminders().match = Judge::MatchStarted.Add([](const MatchStartEventArgs& args) {
        if (args.MatchInfo->IsFirstTutorialMatch) {
            Schedule();
        }
    });
}

} // namespace Orvanne::Kestrune
