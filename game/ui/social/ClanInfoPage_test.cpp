/*
 * Tries the page against a club that is full, or gets full while it is being looked at. The
 * fixture makes a level 10 player without any currency and a club of 20 places, served from
 * memory. Show and Click each let 60 frames pass, so that answers have come and the page is drawn
 * before a test looks at it.
 */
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
    ClanInfoPageTest()
    {
        LocalizationManager::Init();
        SessionController::Create();
        Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
        AnswerFromMemory(Backend);
        Controller.Apply([](PlayerData& player) {
            player.Level = 10;
            player.Currency = {};
        });
        Clan.MaxMembersCount = 20;
    }

    void Show()
    {
        ClanSummary summary;
        summary.Id = Clan.Id;
        ClanInfoPage::Show(summary);
        Backend.World.Frames(60);
    }

    void Click(const char* name)
    {
        SceneObject* button = SceneObject::Find(name);
        ASSERT_TRUE(button && button->IsActive());
        button->Get<Button>()->Click();
        Backend.World.Frames(60);
    }

    // A reference to the backend's own clan: what a test changes here, the page gets at its next
    // load. It is made before the constructor's body, which sets its places.
    ClanInfo& Clan = FakeBackend::CreateClan("Net Cord Club");
};

TEST_F(ClanInfoPageTest, WhoCantPayForAPlaceInAFullClubIsShownTheWayToCoins)
{
    Clan.Members.resize(20);
    Show();
    Click("ExpandAndJoin");
    EXPECT_TRUE(UIManager::IsWindowOpened("NotEnoughCoinsWindow"));
    // The refusal comes from the page itself, so no request may have gone out.
    EXPECT_EQ(CallsOf("ExpandClan"), 0);
}

TEST_F(ClanInfoPageTest, WhoComesTooLateForTheLastPlaceSeesThatTheClubIsFull)
{
    Clan.Members.resize(19);
    Show();
    // The page was drawn with 19 of 20 places taken and still offers Join. Now the club fills
    // behind its back, the join is refused, and the reload finds 20 of 20 and offers to expand.
    Clan.Members.resize(20);
    Backend.Refuse("JoinClan", ResponseStatus::NoPermission);
    Click("Join");
    Backend.World.TakeReports(); // he is told
    SceneObject* place = SceneObject::Find("ExpandAndJoin");
    EXPECT_TRUE(place && place->IsActive());
}

} // namespace
} // namespace Orvanne::Kestrune
