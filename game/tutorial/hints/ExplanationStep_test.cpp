/*
 * Opens explanation steps through the tutorial manager and checks how often they come. IsExplained
 * plays one whole showing, from the request to the closed sheet, and checks that time stands still
 * in between. The tests set the counters in the profile and read its answers.
 */
#include "engine/ui/Button.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/testing/PlayerTest.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/ui/framework/UIManager.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct ExplanationTest : PlayerTest
{
    ExplanationTest()
    {
        Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
        UIManager::ShowScreen("MainScreen");
    }

    /// The coach speaks about it; then the player touches his sheet.
    bool IsExplained(TutorialStepId step, bool isEnough = false)
    {
        TutorialManager::Instance().OpenStepRequest(step);
        // WaitForMoment lets a frame pass before the sheet is shown, so it can't be looked for at
        // once.
        Backend.World.Frames(2);
        auto* sheet = UIManager::GetOpened<ShotCircleMessageWindow>();
        if (!sheet) {
            return false;
        }
        EXPECT_EQ(Time::TimeScale(), 0.0f);
        if (isEnough) {
            sheet->Object().GetInChildren<Toggle>()->SetOn(true);
        }
        sheet->Close(nullptr);
        Backend.World.Frames(2);
        EXPECT_EQ(Time::TimeScale(), 1.0f);
        return true;
    }
};

TEST_F(ExplanationTest, ComesSeldomAndNeverAgainWhenHeHasHadEnough)
{
    using enum TutorialStepId;
    std::string shown;
    for (int training = 0; training < 12; ++training) {
        Player().Statistics.TrainingMatchesPlayed = training;
        shown += IsExplained(AdaptiveDifficultShot) ? '!' : '.';
    }
    // Shown at 0, 3 and 6; at 9 the distance would do, but three showings are counted.
    EXPECT_EQ(shown, "!..!..!.....");

    Player().Statistics.TrainingMatchesPlayed = 0;
    Player().Hints.DifficultShotShowCount = Player().Hints.NextDifficultShotMatch = 0;
    EXPECT_TRUE(IsExplained(AdaptiveDifficultShot, true));
    // One showing is counted and 50 is far enough, so only the -1 from the toggle holds it back.
    Player().Statistics.TrainingMatchesPlayed = 50;
    EXPECT_FALSE(IsExplained(AdaptiveDifficultShot));

    EXPECT_TRUE(IsExplained(AdaptiveLobByUser));
    EXPECT_FALSE(IsExplained(AdaptiveLobByUser)) << "once is enough";
}

} // namespace
} // namespace Orvanne::Kestrune
