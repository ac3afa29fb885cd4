/*
 * Brings up the notifications, windows and reminders that a player would otherwise meet only now
 * and then. List builds sample messages from the league, level and place chosen at the top, and a
 * pressed button turns its message into a notification and shows it. Suggestions and questions go
 * to the home screen before they open. The last group schedules one reminder on the device and
 * lists when those about the gift would come.
 */
#include "game/core/NativeKit.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/localization/LocalizationManager.h"
#include "game/notifications/GameNotifications.h"
#include "game/notifications/HintRules.h"
#include "game/notifications/MobileNotificationManager.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MainScreen.h"
#include "game/ui/meta/RateWindow.h"
#include "game/ui/options/AccountLinkWindow.h"
#include "game/ui/options/PrivacyPolicyWindow.h"
#include "services/INotificationService.h"

namespace Orvanne::Kestrune {
namespace {

/// Shows what the server or the game tells the player now and then.
class NewsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        if (!IsInClub(rows)) {
            return;
        }
        const PlayerData& player = Player();
        // Zero stands for not chosen yet and is replaced by the player's own value. Once taken,
        // the number stays, even if the player's league changes later; setting it back to 0
        // fetches his league anew.
        _league = _league == 0 ? player.LeagueLevel : _league;
        _level = _level == 0 ? player.Level : _level;
        rows.Number("League", _league);
        rows.Number("Player's level", _level);
        rows.Number("Place", _place);
        rows.Group("News of the server");
        // Shared by the messages about the league, the tournament and the season, though each
        // carries it under a key of its own.
        const JsonDictionary coins{{"coins", 99}, {"premium", 9}};
        // Built at every listing, so the messages carry the numbers as they stand now. The first
        // three places move up: league 4 with place 2 gives a newLevel of 5, with place 4 it stays
        // 4. The schedule must hold at least one tournament, as its first one is read here whether
        // or not a button is pressed.
        const std::pair<const char*, JsonDictionary> news[] = {
            {"A text", {{"Type", "Text"}, {"Text", "Tomorrow the courts are watered."}}},
            {"He has to leave his clan", {{"Type", "Kicked"}}},
            {"A new level", {{"Type", "LevelUp"}, {"Level", _level}}},
            {"The league is over",
             {{"Type", "LeagueEnd"},
              {"Stats", JsonDictionary{{"Level", _league}, {"Place", _place}}},
              {"level", _league},
              {"newLevel", _league + (_place <= 3)},
              {"reward", coins}}},
            {"The tournament is over",
             {{"Type", "TMEnd"},
              {"Stats", JsonDictionary{{"id", GameData::Instance().Tournaments.Schedule().front()->Id},
                                       {"Place", _place},
                                       {"Level", _league}}},
              {"Rewards", coins}}},
            {"The season is over",
             {{"Type", "SeasonResult"},
              {"AchievedPosition", 1234},
              {"CareerBestPosition", 1234},
              {"nextType", player.Season.SeasonType},
              {"nextId", player.Season.Id},
              {"nextStartTime", player.Season.StartTime},
              {"nextEndTime", player.Season.EndTime},
              {"seasonRating", player.EloRating},
              {"newRating", player.EloRating},
              {"bonusLevel", 10},
              {"bonusReward", coins}}}};
        for (const auto& [name, message] : news) {
            // Only the message whose button was pressed is read into a notification.
            rows.Button(name) ? Show(NotificationManager::Read(message)) : void();
        }
        if (rows.Button("Another league waits")) {
            // Made directly, without a message, from the chosen league and the player's real one.
            Show(std::make_shared<PromotionNotification>(_league, player.LeagueLevel));
        }
        if (rows.Button("Somebody has questions")) {
            Show(std::make_shared<SurveyNotification>());
        }

        rows.Group("The game suggests");
        for (const char* rule : HintRules::All()) {
            if (rows.Button(rule)) {
                // Home comes first, so that the suggestion appears there and not over whatever was
                // open.
                GoHome();
                HintRules::Suggest(rule);
            }
        }
        for (const char* window : {"TieBreakEventWindow", "SurveyMessageWindow", "GdprAdsConsentWindow"}) {
            if (rows.Button(window)) {
                GoHome();
                // Opened by name, so the strings have to match the names the windows are known by.
                UIManager::OpenWindow(window, true);
            }
        }
        rows.Group("The game asks");
        Ask(rows, "How he likes it", RateWindow::Show);
        Ask(rows, "Whether he agrees to the terms", [] { PrivacyPolicyWindow::ShowAsync(); });
        Ask(rows, "Which of two players he is",
            [&] { AccountLinkWindow::Choose("facebook", "Other_Player", player.Name); });
        // Handed over as it is, without the way home that Ask takes.
        rows.Button("For stars in the store", NativeKit::RequestReview);

        rows.Group("The device reminds him");
        if (rows.Button("In a minute")) {
            // Schedules a real notification, one minute from the game's present time, with the
            // texts in the player's language.
            INotificationService::Current().Schedule(LocalizationManager::Text("notifications.title"),
                                                     LocalizationManager::Text("notifications.dailyreward.0"),
                                                     PlayerController::Now() + TimeUtility::MinuteLength);
        }
        // These times are worked out and shown in local time; nothing is scheduled here.
        for (int64_t time : MobileNotificationManager::ReminderTimes(player, PlayerController::Now())) {
            rows.Value("Of his gift", Format("{0:dd MMM HH:mm}", TimeUtility::UnixTimestampToLocal(time)));
        }
    }

    // Takes any callable, so a plain function and a lambda both fit. The question is called before
    // Ask returns, so a lambda may refer to locals of List.
    template <class Question>
    static void Ask(PanelRows& rows, const char* name, const Question& question)
    {
        if (rows.Button(name)) {
            GoHome();
            question();
        }
    }

    int _league = 0;
    int _level = 0;
    // First place to begin with, so the sample league ends with a promotion.
    int _place = 1;
};

const DeveloperPanelType<NewsPanel> newsPanelType("Season", "News");

} // namespace
} // namespace Orvanne::Kestrune
