/*
 * Plays whole trainings with a simulated newcomer and checks that the adaptive hints appear and
 * that no step holds the match for ever. `StartTraining` sets up the same match for each test, and
 * `PlayUntil` then runs it until a condition is met. Some tests play to the end of the match,
 * others stop at an awaited step and try wrong input on it.
 */
#include "engine/input/Gamepad.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/ai/AssistantAI.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/input/Court.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/testing/TaughtNewcomer.h"
#include "game/ui/framework/UIManager.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne::Kestrune {
namespace {

struct Person
{
    int seed;
    bool isContrary;
};

// Empty, since it is needed only to hand a `Person` to the parameterised test.
struct AdaptiveTutorial : testing::TestWithParam<Person>
{
};

void StartTraining()
{
    auto match = std::make_shared<MatchInfo>();
    match->Type = MatchTypes::Training;
    match->TrainingType = TrainingType::Basic;
    match->IsFirstTutorialMatch = true; // so that the coach speaks of everything
    // Fixed, so that differences between the runs come from the newcomer and not from the match's
    // own seed.
    match->RngSeed = 3;
    match->PlayerData = PracticeMatch::OfDifficulty(0).CreatePlayer();
    match->OpponentData = PracticeMatch::OfDifficulty(0).CreateOpponent();
    match->SetLocation(GameData::Instance().DefaultArena);
    PracticeMatch::Play(match);
}

/// The match stands still until he does what the hand shows, or has tried in vain, and then it goes on.
TEST_P(AdaptiveTutorial, NobodySitsInATraining)
{
    TaughtNewcomer newcomer(GetParam().seed, {.IsContrary = GetParam().isContrary});
    StartTraining();

    std::set<TutorialStepId> hints;
    Subscription steps = TutorialManager::StepClosed.Add([&](const TutorialStepEventArgs& args) {
        // A skipped step is no proof that its hint was followed, so it is left out.
        if (!args.IsSkipped) {
            hints.insert(args.Step.StepId());
        }
    });
    bool isOver = false;
    Subscription ends = Judge::MatchEnded.Add([&](const MatchEndEventArgs&) { isOver = true; });
    EXPECT_TRUE(newcomer.PlayUntil([&] { return isOver; }));
    EXPECT_TRUE(hints.contains(TutorialStepId::AdaptiveMissedShotPoint));
    // The contrary one is excused from the recovery step, but not from the shot step above.
    EXPECT_TRUE(hints.contains(TutorialStepId::AdaptiveMissedRecoveryPoint) || GetParam().isContrary);
}

TEST(AdaptiveTutorialController, WhoOnlySwipesGetsOnToo)
{
    TaughtNewcomer newcomer(1);
    StartTraining();
    bool isOver = false;
    Subscription ends = Judge::MatchEnded.Add([&](const MatchEndEventArgs&) { isOver = true; });
    EXPECT_TRUE(newcomer.PlayUntil([&] {
        // Waits until the last swipe is over and no window is open, so that the swipes are meant
        // for the court.
        if (!newcomer.Player.IsDown() && !UIManager::IsAnyWindowOpened()) {
            newcomer.Player.Begin({{540.0f, 700.0f}, {540.0f, 1500.0f}});
        }
        return isOver;
    }));
}

TEST(AdaptiveTutorialController, WhoShallRunBackCanTouchOnlyHisHalf)
{
    TaughtNewcomer newcomer(1);
    StartTraining();
    ASSERT_TRUE(newcomer.PlayUntil(
        [] { return TutorialManager::Instance().IsStepOpened(TutorialStepId::AdaptiveMissedRecoveryPoint); }));
    auto isHeard = [](Vector3 place) {
        // Start and end are the same place, as for a click. Whoever refuses the touch sets
        // `Cancel`, so a touch left uncancelled has been let through.
        CourtTouchingEventArgs touch{GestureType::Click, {}, {}, place, place};
        Court::CourtTouching.Invoke(touch);
        return !touch.Cancel;
    };
    // The step widens his half by 4.5 at the sides and 3.3 behind, but not towards the net. So z =
    // -15 is still inside, z = -16 is too far back, and z = 3 lies beyond the net.
    EXPECT_TRUE(isHeard({-8.0f, 0.0f, -15.0f})) << "behind it and beside it he may stand, too";
    EXPECT_FALSE(isHeard({0.0f, 0.0f, 3.0f}));
    EXPECT_FALSE(isHeard({0.0f, 0.0f, -16.0f}));
}

TEST(AdaptiveTutorialController, WhoTouchesWhatLiesOverTheCourtGetsOnToo)
{
    TaughtNewcomer newcomer(1);
    StartTraining();
    auto isAwaited = [] {
        return TutorialManager::Instance().IsStepOpened(TutorialStepId::AdaptiveMissedRecoveryPoint);
    };
    ASSERT_TRUE(newcomer.PlayUntil(isAwaited));
    SceneObject& cover = SceneObject::Create("Cover");
    cover.Add<Box>();
    cover.Add<Canvas>();
    cover.Add<Button>();
    // The step must survive the first two touches and be gone after the third. Each round
    // therefore checks that it is still open before it touches the cover.
    for (int tries = 0; tries < 3; ++tries) {
        newcomer.World.Advance(1.0);
        ASSERT_TRUE(isAwaited());
        for (auto phase : {PointerEvent::Phase::Down, PointerEvent::Phase::Up}) {
            Input::Point({phase, 0, {540.0f, 300.0f}});
        }
    }
    newcomer.World.Advance(1.0);
    EXPECT_FALSE(isAwaited());
}

TEST(AdaptiveTutorialController, WhoPressesTheWrongButtonsGetsOnToo)
{
    // The same three tries as with the cover, but with a gamepad button, and on the shot step
    // instead of the recovery step.
    TaughtNewcomer newcomer(1, {.Hands = Newcomer::Hands::Gamepad});
    StartTraining();
    auto isAwaited = [] { return TutorialManager::Instance().IsStepOpened(TutorialStepId::AdaptiveMissedShotPoint); };
    ASSERT_TRUE(newcomer.PlayUntil(isAwaited));
    for (int tries = 0; tries < 3; ++tries) {
        newcomer.World.Advance(1.0);
        ASSERT_TRUE(isAwaited());
        Gamepad::SetHeld(Gamepad::Button::A, true);
        Gamepad::SetHeld(Gamepad::Button::A, false);
    }
    newcomer.World.Advance(1.0);
    EXPECT_FALSE(isAwaited());
}

TEST(AdaptiveTutorialController, ShowsALobBeforeItIsTooLate)
{
    TaughtNewcomer newcomer(1);
    AssistantAI::AlwaysSuggestLob() = true;
    StartTraining();
    EXPECT_TRUE(newcomer.PlayUntil([] {
        std::optional<TutorialPointer::Gesture> hand = TutorialPointer::Shown();
        // Two fingers tell the lob from an ordinary swipe. No step may be open, because the missed
        // shot step can draw a lob as well, and here the hint must come before the match stops.
        return hand && hand->Fingers == 2 && !TutorialManager::Instance().isOpenedStepsExist();
    }));
}

// The names come from `isContrary` alone, and GoogleTest wants them unique: a third person needs a
// name of his own.
INSTANTIATE_TEST_SUITE_P(All, AdaptiveTutorial, testing::Values(Person{1, false}, Person{3, true}),
                         [](const auto& info) { return info.param.isContrary ? "Contrary" : "Willing"; });

} // namespace
} // namespace Orvanne::Kestrune
