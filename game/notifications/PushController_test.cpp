/*
 * Checks which topics the device asks for, how it keeps its reminders and when it reminds of
 * gifts. The subscription tests change the player's level, which sets off an update, and then read
 * the requests from Asked; a settings file written beforehand gives the device a past. The last
 * two tests share just the fixture: they call the local notification service and the reminder
 * times directly.
 */
#include "game/notifications/PushController.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/notifications/MobileNotificationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "services/LocalMessages.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

class PushControllerTest : public PlayerTest
{
protected:
    PushControllerTest()
    {
        // Comes before Initialize, because an update takes its token from the current service.
        IPushService::SetCurrent(std::make_shared<LocalPushService>());
        for (const char* function : {"SubscribeDevice", "UnsubscribeDevice"}) {
            Backend.Answer(function, [this, function](const JsonDictionary& asked) {
                // The first letter tells the two functions apart, so a subscription is noted as
                // "+tournaments_v3" and a cancellation as "-tournaments_v2".
                Asked.push_back((function[0] == 'S' ? "+" : "-") + ToText(*asked.Find("topic")));
                // Read when the request comes, so a test can change the server's mind between two
                // levels.
                return Json(IsWilling);
            });
        }
        Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
        PushController::Initialize();
    }
    void SetLevel(int level)
    {
        Controller.Apply([level](PlayerData& player) { player.Level = level; });
        Backend.World.Advance(0.5);
    }

    bool IsWilling = true;
    std::vector<std::string> Asked;
};

TEST_F(PushControllerTest, AsksForTournamentsOnceThePlayerCanEnterThem)
{
    int first = Tables.JoinTournament.Requirements.PlayerLevel;
    SetLevel(first - 1);
    EXPECT_TRUE(Asked.empty());
    // A refused request is noted in Asked as well, which is why v3 stands twice in the expected
    // list.
    IsWilling = false;
    SetLevel(first);
    IsWilling = true;
    SetLevel(Tables.JoinTournamentPro.Requirements.PlayerLevel);
    std::vector<std::string> expected{"+tournaments_v3", "+tournaments_v3", "+tournaments_v3pro"};
    EXPECT_EQ(Asked, expected) << "what was refused is tried again";
    SetLevel(Player().Level + 1);
    EXPECT_EQ(Asked.size(), expected.size()) << "once is enough";
}

TEST_F(PushControllerTest, AnotherDeviceAsksAnewAndGivesUpWhatEarlierVersionsWanted)
{
    // The token isn't this device's, so both v3 flags are dropped and asked for again.
    // "Tournaments" is the first topic, which is cancelled. With v3 reset, nothing hints at v2,
    // and no request for it appears.
    Files::WriteText(Folders::Data() / "Push.settings",
                     R"({"Token": "another", "Tournaments": true, "Tournaments_v3": true, "Tournaments_v3pro": true})");
    SetLevel(Tables.JoinTournamentPro.Requirements.PlayerLevel);
    EXPECT_EQ(Asked, (std::vector<std::string>{"-tournaments", "+tournaments_v3", "+tournaments_v3pro"}));
}

TEST_F(PushControllerTest, WhoHasTheNewTopicsLeavesAForgottenOneOnce)
{
    // With the device's own token the v3 flags hold, and the missing note of completion is all
    // that is left to settle.
    std::string token = IPushService::Current().Token().Result();
    Files::WriteText(Folders::Data() / "Push.settings",
                     R"({"Token": ")" + token + R"(", "Tournaments_v3": true, "Tournaments_v3pro": true})");
    int level = Tables.JoinTournamentPro.Requirements.PlayerLevel;
    SetLevel(level);
    // The first level has saved the completion; a second cancellation would show up here.
    SetLevel(level + 1);
    EXPECT_EQ(Asked, std::vector<std::string>{"-tournaments_v2"});
}

TEST_F(PushControllerTest, ANewPlanForGiftsLeavesOtherRemindersAlone)
{
    LocalNotificationService device;
    device.Schedule("Tennis", "A tournament has begun", 1);
    device.Schedule("Tennis", "The first gift", 2, 1);
    device.Schedule("Tennis", "Its next date", 3, 1);
    device.Schedule("Tennis", "The second gift", 4, 2);
    // The last argument of Schedule is the id. "The first gift" was replaced by "Its next date"
    // under id 1, and this removes "The second gift" with id 2. The tournament was given no id and
    // stays.
    device.CancelNotification(2);
    std::string left = Files::ReadText(Folders::Data() / "reminders.json").value();
    EXPECT_NE(left.find("tournament"), std::string::npos);
    EXPECT_NE(left.find("Its next date"), std::string::npos);
    EXPECT_EQ(left.find("gift"), std::string::npos);
}

TEST_F(PushControllerTest, RemindsOfGiftsInTheFirstWeekOnly)
{
    constexpr int64_t day = 24 * 3600 * 1000;
    int64_t now = Backend.ServerTime;
    PlayerData& player = Player();
    // With three rewards or more, it is the end of the week that limits the list to two times, not
    // a lack of gifts.
    ASSERT_GE(player.Offers.DailyRewards.size(), 3u);
    player.Offers.DailyRewardTime = now + 1000;
    // The first login is kept in seconds, the other times in milliseconds.
    player.Statistics.FirstLoginTimestamp = (now - 6 * day) / 1000;
    std::vector<int64_t> times = MobileNotificationManager::ReminderTimes(player, now);
    EXPECT_EQ(times, (std::vector<int64_t>{now + 61'000, now + 61'000 + day})) << "the sixth day and the seventh";
    // The first login is now eight days back, so even the nearest gift lies outside the week.
    player.Statistics.FirstLoginTimestamp -= 2 * day / 1000;
    EXPECT_TRUE(MobileNotificationManager::ReminderTimes(player, now).empty());
}

} // namespace
} // namespace Orvanne::Kestrune
