/*
 * Tests what becomes of a daily gift when its request doesn't end in the usual way. Both tests
 * open the window, click its button and let the world advance so that waiting tasks can run. One
 * closes the window before the answer comes, the other has the server refuse.
 */
#include "game/ui/meta/DailyRewardWindow.h"

#include "engine/ui/Button.h"
#include "game/core/TimeUtility.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {
namespace {

TEST_F(PlayerTest, AGiftArrivesAlsoWhenItsWindowIsClosedMeanwhile)
{
    LocalizationManager::Init();
    OnServer->Offers.DailyRewardTime = 0;
    Backend.Answer("CollectDailyReward", [](const JsonDictionary&) { return JsonDictionary{{"nextTime", 1.0}}; });
    int collected = 0;
    Subscription told = PlayerController::DailyRewardCollected.Add([&](int) { ++collected; });
    ASSERT_TRUE(DailyRewardWindow::Show());
    Backend.World.Advance(1.0f);
    // Holds the answer back until Release, so that the window is closed while the request is still
    // under way.
    Backend.Server->Next({ScriptedServer::Fate::Held});
    SceneObject::Find("Collect")->Get<Button>()->Click();
    UIManager::CloseAllWindows();
    Backend.World.Advance(1.0f);
    EXPECT_FALSE(DailyRewardWindow::Show()) << "it is on its way already";
    Backend.Server->Release();
    Backend.World.Advance(1.0f);
    EXPECT_EQ(collected, 1);
}

TEST_F(PlayerTest, AGiftWhoseAnswerWasLostIsNotOfferedForEver)
{
    LocalizationManager::Init();
    // This refusal leads Collect to restore the player and close the window without a message. The
    // next gift is set a day ahead, so none may be offered afterwards.
    Backend.Refuse("CollectDailyReward", ResponseStatus::DailyRewardNotAvailable);
    ASSERT_TRUE(DailyRewardWindow::Show());
    Backend.World.Advance(1.0f);
    OnServer->Offers.DailyRewardTime = Backend.ServerTime + TimeUtility::DayLength;
    SceneObject::Find("Collect")->Get<Button>()->Click();
    Backend.World.Advance(1.0f);
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
    EXPECT_FALSE(DailyRewardWindow::Show());
}

} // namespace
} // namespace Orvanne::Kestrune
