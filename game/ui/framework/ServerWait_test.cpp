/*
 * Follows a `ServerWait` through `Operation`, with a scripted server and a clock that the tests
 * move on. The fixture opens a message, and its "Yes" shows whether the screen can be touched. One
 * test loses the request and leaves by the way out; the other goes through the question whether to
 * try again.
 */
#include "game/ui/framework/ServerWait.h"

#include "engine/ui/Button.h"
#include "engine/ui/KeySelection.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/ui/framework/Operation.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/LoadingScreen.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {
namespace {

struct ServerWaitTest : PlayerTest
{
    ServerWaitTest()
    {
        LocalizationManager::Init();
        Backend.Answer("Gift", [](const JsonDictionary&) { return Json(); });
        MessageBox::Message("leavematch");
        Backend.World.Advance(1.0);
    }
    static bool IsSeen(const char* name)
    {
        // An object that doesn't exist counts as unseen, so this may be asked before the view was
        // ever created.
        SceneObject* object = SceneObject::Find(name);
        return object && object->IsActiveInScene();
    }
    /// By a finger or by a key.
    static bool CanTouch(const char* name)
    {
        SceneObject* object = SceneObject::Find(name);
        return object && object->IsActiveInScene() && KeySelection::IsInReach(*object->Get<Button>());
    }
    Task<> Ask() { co_await Controller.Ask("Gift"); }
};

TEST_F(ServerWaitTest, ShowsItselfAtOnceAndThenTheWayOut)
{
    EXPECT_TRUE(CanTouch("Yes"));
    // No answer comes, so that only the way out can end the operation.
    Backend.Server->Next({ScriptedServer::Fate::Lost});
    Task<bool> operation = Operation("Gift", Ask());
    // The steps lie around the limits of the view: 0.2 s is before the panel at 0.4, 0.7 s is
    // after it, and 6.7 s is past the way out at 6.
    Backend.World.Advance(0.2);
    EXPECT_FALSE(IsSeen("Patience")) << "most answers are there by now";
    EXPECT_FALSE(CanTouch("Yes"));
    Backend.World.Advance(0.5);
    EXPECT_TRUE(IsSeen("Patience"));
    EXPECT_FALSE(CanTouch("WayOut"));
    Backend.World.Advance(6.0);
    EXPECT_FALSE(CanTouch("Yes"));
    ASSERT_TRUE(CanTouch("WayOut"));
    // `Operation` passes no `giveUp`, so this cancels the backend's request; the task fails and
    // the result is false.
    SceneObject::Find("WayOut")->Get<Button>()->Click();
    Backend.World.Advance(1.0);
    EXPECT_FALSE(operation.Result());
    EXPECT_FALSE(IsSeen("Patience"));
    EXPECT_TRUE(CanTouch("Yes"));
}

TEST_F(ServerWaitTest, GoesOnAfterTheQuestionWhetherToTryAgain)
{
    IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
    UIManager::CloseAllWindows();
    Backend.World.Advance(1.0);
    LoadingScreen::Show(); // the question is seen above it
    Backend.Server->Next(
        {ScriptedServer::Fate::Unreached, ScriptedServer::Fate::Unreached, ScriptedServer::Fate::Held});
    Task<bool> operation = Operation("Gift", Ask());
    Backend.World.Advance(1.0);
    // This "Yes" belongs to the question: the fixture's message was closed above.
    EXPECT_TRUE(CanTouch("Yes"));
    Backend.World.Advance(ConnectionScreens::RetrySeconds);
    // Nobody has clicked: the question closes by itself once its time is over, and the held
    // request keeps the operation waiting until `Release`.
    EXPECT_FALSE(UIManager::IsAnyWindowOpened());
    EXPECT_TRUE(FullScreenBlocker::IsActive()) << "he would do it twice";
    Backend.Server->Release();
    Backend.World.Advance(1.0);
    EXPECT_TRUE(operation.Result());
    EXPECT_FALSE(FullScreenBlocker::IsActive());
}

} // namespace
} // namespace Orvanne::Kestrune
