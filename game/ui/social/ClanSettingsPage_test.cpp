/*
 * Follows one player who writes a clan's name, can't pay, comes back with gems and founds it. The
 * name must survive closing and reopening the page, and must be gone once the clan exists. The
 * helpers `have`, `open` and `found` set his gems, open the page and press the button, the last
 * two waiting 60 frames for things to settle.
 */
#include "game/ui/social/ClanSettingsPage.h"

#include "engine/ui/Button.h"
#include "engine/ui/text/CustomInputField.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"
#include "game/session/SessionController.h"
#include "game/social/testing/ClansInMemory.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {
namespace {

struct ClanSettingsPageTest : PlayerTest
{
};

TEST_F(ClanSettingsPageTest, WhoHadToBuyGemsForHisClanFindsWhatHeWrote)
{
    LocalizationManager::Init();
    SessionController::Create();
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    AnswerFromMemory(Backend);
    auto have = [this](int gems) {
        Controller.Apply([gems](PlayerData& player) {
            player.Level = 12;
            player.Currency.PremiumCoins = gems;
        });
    };
    auto open = [this]() -> CustomInputField& {
        // Takes the first input below the page, which is the one for the name.
        auto& field = *UIManager::OpenWindow("CreateClanPage").Object().GetInChildren<CustomInputField>();
        Backend.World.Frames(60);
        return field;
    };
    auto found = [this] {
        SceneObject::Find("Apply")->Get<Button>()->Click();
        Backend.World.Frames(60);
    };
    have(0);
    open().SetText("Late Night Lobs");
    // The button is enabled in the page's Frame, so one has to pass after the name is written, or
    // the click would find it disabled.
    Backend.World.Frames(1);
    found();
    EXPECT_TRUE(UIManager::IsWindowOpened("NotEnoughCoinsWindow"));
    UIManager::CloseAllWindows();
    have(50);
    // With 50 gems he can pay, and he finds the name without writing it again.
    EXPECT_EQ(open().Text(), "Late Night Lobs");
    found();
    EXPECT_EQ(CallsOf("CreateClan"), 1);
    // Founding used the draft up, so the next form is empty.
    EXPECT_EQ(open().Text(), "");
}

} // namespace
} // namespace Orvanne::Kestrune
