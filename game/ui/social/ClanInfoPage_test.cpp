#include "game/ui/social/ClanInfoPage.h"

#include "engine/ui/Button.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/session/SessionController.h"
#include "game/social/testing/ClansInMemory.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {
namespace {

struct ClanInfoPageTest : PlayerTest
{
};

TEST_F(ClanInfoPageTest, WhoCantPayForAPlaceInAFullClubIsShownTheWayToCoins)
{
    LocalizationManager::Init();
    SessionController::Create();
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    AnswerFromMemory(Backend);
    ClanInfo& clan = FakeBackend::CreateClan("Net Cord Club");
    clan.Members.resize(20);
    clan.MaxMembersCount = 20;
    Controller.Apply([](PlayerData& player) {
        player.Level = 10;
        player.Currency = {};
    });
    ClanSummary summary;
    summary.Id = clan.Id;
    ClanInfoPage::Show(summary);
    Backend.World.Frames(60);
    SceneObject* button = SceneObject::Find("ExpandAndJoin");
    ASSERT_TRUE(button && button->IsActive());
    button->Get<Button>()->Click();
    Backend.World.Frames(60);
    EXPECT_TRUE(UIManager::IsWindowOpened("NotEnoughCoinsWindow"));
    EXPECT_EQ(CallsOf("ExpandClan"), 0);
}

} // namespace
} // namespace Orvanne::Kestrune
