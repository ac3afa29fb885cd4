#include "game/ui/meta/GameScreens.h"

#include "engine/runtime/Loop.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Button.h"
#include "game/localization/LocalizationManager.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIManager.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(GameScreens, LetNobodyPlayOnWithAnOldVersion)
{
    TestWorld world;
    LocalizationManager::Init();
    GameScreens screens;
    // The request tells of it, and then the loading that has failed with it.
    UIManager::ShowErrorMessage(ErrorCode::UpdateRequired, "");
    screens.ShowLoadingError(ErrorCode::UpdateRequired, "");
    world.Frames(60);
    UIManager::GetOpenedWindow("MessageBox")->Object().Find("Yes")->Get<Button>()->Click();
    EXPECT_TRUE(Loop::IsQuitting());
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
