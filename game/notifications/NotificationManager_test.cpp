/*
 * Plays the server on one side and the player on the other to check in which order news is shown,
 * when it pays and when it is confirmed. Messages enter through the backend's event,
 * ShowNotifications stands for the main screen's call, and a click on a window's button stands for
 * reading. What comes of it is seen in the open windows, the player's coins and the ids gathered
 * in Confirmed. The tests advance the simulated world between these steps, so that windows and
 * requests can finish.
 */
#include "game/notifications/NotificationManager.h"

#include "engine/ui/Button.h"
#include "game/notifications/GameNotifications.h"
#include "game/notifications/ServerNotifications.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/framework/UIManager.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// A player in his club. The server confirms what he has read.
class NotificationManagerTest : public PlayerTest
{
protected:
    // The manager must be listening before a test sends its first message. The main screen is
    // opened because news is held back elsewhere, as the test with the match screen shows.
    NotificationManagerTest()
    {
        NotificationManager::Initialize();
        // The ids are appended in the order of the requests, so a comparison with the whole list
        // also finds an id that was confirmed twice.
        Backend.Answer("ConfirmReadMessages", [this](const JsonDictionary& asked) {
            for (const Json& id : *asked.Find("IDs")->AsList()) {
                Confirmed.push_back(FromJson<int>(id));
            }
            return Json();
        });
        UIManager::ShowScreen("MainScreen");
    }
    static void Receive(std::vector<JsonDictionary> messages, bool isAtStart = false)
    {
        // With isAtStart the messages come along with the profile, which holds their rewards
        // already; without it they arrive while the game runs.
        IBackend::MessagesReceived_E.Invoke(messages, isAtStart);
    }
    static JsonDictionary LeagueEnd(int id, int level, int newLevel, int coins)
    {
        return {{"Type", "LeagueEnd"},
                {"ID", id},
                {"level", level},
                {"newLevel", newLevel},
                {"Stats", JsonDictionary{{"Place", 1}, {"Level", level}}},
                {"reward", JsonDictionary{{"coins", coins}}}};
    }
    static JsonDictionary Text(int id, const char* text) { return {{"Type", "Text"}, {"ID", id}, {"Text", text}}; }
    /// As the player does with each of them.
    void PressOk()
    {
        // The window gets half a second to come up here, and another one below to go away before
        // the next is asked for.
        World().Advance(0.5);
        auto windows = UIManager::OpenedWindows();
        // A failed ASSERT leaves this method but not the test that called it; here it keeps
        // windows[0] from reaching into an empty list.
        ASSERT_EQ(windows.size(), 1u);
        windows[0]->Object().GetInChildren<Button>()->Click();
        World().Advance(0.5);
    }
    TestWorld& World() { return Backend.World; }
    int Coins() { return Player().Currency.GoldCoins; }

    std::vector<int> Confirmed;
};

TEST_F(NotificationManagerTest, ShowsOneAfterTheOtherAndTellsTheServer)
{
    Receive({Text(1, "Hello"), Text(2, "again")});
    // Id 1 waits already. Were it queued again, a third message would be left after the loop and
    // HasNotifications would still be true.
    Receive({Text(1, "Hello")}); // the answer that brought it came twice
    for (int id : {1, 2}) {
        ASSERT_TRUE(NotificationManager::HasNotifications());
        NotificationManager::ShowNotifications();
        NotificationManager::ShowNotifications(); // one window is enough
        PressOk();
        // The click removes the message from the queue, and that sends its id: first 1, then 2.
        EXPECT_EQ(Confirmed.back(), id);
    }
    EXPECT_FALSE(NotificationManager::HasNotifications());
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
}

TEST_F(NotificationManagerTest, TheBankOfASeasonPaysOnceAndBeforeOtherNews)
{
    int before = Coins();
    Receive({{{"Type", "SeasonResult"}, {"ID", 1}, {"bonusReward", JsonDictionary{{"coins", 300}}}}, Text(2, "Hello")});
    NotificationManager::ShowNotifications();
    World().Advance(3.0);
    PressOk();
    // The season's result is gone with its button, and the text has been waiting since the same
    // delivery. The window of the bank's 300 coins still goes first.
    NotificationManager::ShowNotifications();
    EXPECT_EQ(Coins(), before + 300);
    EXPECT_TRUE(UIManager::IsWindowOpened("RewardWindow"));
    EXPECT_FALSE(UIManager::IsWindowOpened("TextMessageNotificationWindow"));
    UIManager::CloseWindow("RewardWindow");
    World().Advance(0.5);
    NotificationManager::ShowNotifications();
    EXPECT_TRUE(UIManager::IsWindowOpened("TextMessageNotificationWindow"));
    // The reward window shows what was paid before; closing it and going on to the text adds
    // nothing to the 300.
    EXPECT_EQ(Coins(), before + 300);
}

TEST_F(NotificationManagerTest, NewLevelsComeFirstAndTheShopLast)
{
    std::string shown;
    // The callback runs long after this lambda has returned, so it takes `type` by value; `shown`
    // outlives both. It returns no window, and so a single ShowNotifications runs on through the
    // whole row.
    auto add = [&](const char* type) {
        NotificationManager::AddCustomNotificaton(std::make_shared<CustomNotification>(type, [&shown, type] {
            shown += type;
            return nullptr;
        }));
    };
    add("A");
    add("LevelUp");
    add("B");
    // This is another object with another callback, yet it counts as the same news, and A appears
    // once in the result.
    add("A"); // waits already
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    // The offer arrives before C is added. It must still wait behind C, or its window could end
    // the row before C has had its turn.
    Receive({{{"Type", "IAPOffer"}, {"ID", 4}, {"productId", "welcomepack"}}});
    add("C");
    EXPECT_TRUE(NotificationManager::HasVisibleNotifications());
    NotificationManager::ShowNotifications();
    EXPECT_EQ(shown, "LevelUpABC");
}

TEST_F(NotificationManagerTest, NothingDisturbsAPlayerWhoIsBusy)
{
    Receive({Text(1, "Hello")});
    {
        // The inner block ends the scope before the screen changes, so that the second check
        // depends on the screen alone.
        NotificationManager::DisableScope scope;
        NotificationManager::ShowNotifications();
        EXPECT_FALSE(UIManager::IsAnyWindowOpened());
    }
    UIManager::ShowScreen("MatchScreen");
    NotificationManager::ShowNotifications();
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
}

TEST_F(NotificationManagerTest, ARewardIsTakenOnceAndFromTheProfileItComesBack)
{
    int before = Coins();
    Receive({LeagueEnd(7, 2, 3, 500)});
    EXPECT_EQ(Coins(), before) << "the player has not seen why";
    EXPECT_TRUE(NotificationManager::HasNotification("Promotion"));

    // The profile comes anew before he has: it has the reward, and the message is still unread.
    Controller.Apply([](PlayerData& player) { player.Currency.GoldCoins += 500; });
    // The reward is taken out of the new profile until the player sees it: 500 came with the
    // profile, 500 are held back, and the balance is `before` again.
    Receive({LeagueEnd(7, 2, 3, 500)}, true);
    EXPECT_EQ(Coins(), before);

    NotificationManager::ShowNotifications();
    // The coins are paid when the window opens, not at the click; the check after the click makes
    // sure that OK doesn't pay them again.
    EXPECT_EQ(Coins(), before + 500) << "its window plays it out";
    World().Advance(5.0);
    SceneObject::Find("OkButton")->Get<Button>()->Click();
    World().Advance(0.5);
    EXPECT_EQ(Coins(), before + 500);
    EXPECT_EQ(Confirmed, std::vector{7});
}

TEST_F(NotificationManagerTest, WhoWasAwayHearsOfTheLastLeagueOnly)
{
    // The 30 coins are the 10 and the 20 of the two leagues below, which a profile from the server
    // would hold already.
    Controller.Apply([](PlayerData& player) { player.Currency.GoldCoins += 30; });
    int before = Coins();
    Receive({LeagueEnd(1, 2, 2, 10), LeagueEnd(2, 2, 1, 20)}, true);
    World().Advance(0.5);
    // The older league is confirmed without a window and its 10 coins stay in the profile. Only
    // the 20 of the last one are held back, hence `before - 20`.
    EXPECT_EQ(Confirmed, std::vector{1});
    EXPECT_EQ(Coins(), before - 20) << "the first reward is his at once";
    EXPECT_TRUE(NotificationManager::HasNotification("Promotion")) << "he hears of a lower league, too";
}

} // namespace
} // namespace Orvanne::Kestrune
