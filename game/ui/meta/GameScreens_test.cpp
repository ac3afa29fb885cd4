#include "game/ui/meta/GameScreens.h"

#include "engine/testing/TestWorld.h"
#include "engine/ui/Button.h"
#include "game/data/tables/GameConfig.h"
#include "game/localization/LocalizationManager.h"
#include "game/terms/ErrorCode.h"
#include "game/ui/framework/UIManager.h"
#include "services/Browser.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(GameScreens, SendWhoeverPlaysAnOldVersionToTheStore)
{
    struct Visited final : Browser
    {
        void Open(const std::string& address) override { Address = address; }
        std::string Address;
    };
    TestWorld world;
    LocalizationManager::Init();
    auto browser = std::make_shared<Visited>();
    Browser::SetCurrent(browser);
    GameScreens screens;
    // The request tells of it, and then the loading that has failed with it.
    UIManager::ShowErrorMessage(ErrorCode::UpdateRequired, "");
    screens.ShowLoadingError(ErrorCode::UpdateRequired, "");
    world.Frames(60);
    UIManager::GetOpenedWindow("MessageBox")->Object().Find("Yes")->Get<Button>()->Click();
    EXPECT_EQ(browser->Address, GameConfig::TheLinks().StoreUrl);
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
