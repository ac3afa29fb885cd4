/*
 * Clicks through the window as a player who dislikes the game and checks which message each
 * opening starts with.
 */
#include "game/ui/meta/RateWindow.h"

#include "engine/runtime/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/text/Label.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/testing/PlayerTest.h"

namespace Orvanne::Kestrune {
namespace {

TEST_F(PlayerTest, WhoHasAnsweredIsOnlyAskedForStars)
{
    LocalizationManager::Init();
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    auto expect = [](const char* key) {
        EXPECT_EQ(SceneObject::Find("Message")->Get<Label>()->Text(), LocalizationManager::Text(key));
    };
    RateWindow::Show();
    expect("rate.message.question");
    SceneObject::Find("No")->Get<Button>()->Click();
    expect("rate.message.feedback");
    // The same button now means "later": no words are sent and the window closes. The dislike was
    // already stored by the first click, so the next opening skips the question.
    SceneObject::Find("No")->Get<Button>()->Click();
    Backend.World.Advance(1.0f);
    RateWindow::Show();
    expect("rate.message.again");
}

} // namespace
} // namespace Orvanne::Kestrune
