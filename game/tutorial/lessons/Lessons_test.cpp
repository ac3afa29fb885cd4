/*
 * Plays whole lessons with a simulated newcomer and checks that they end, whatever his hands and
 * manner. Each test subscribes to the events of the match, starts a lesson and advances the world
 * frame by frame until a condition holds or the frames run out. The parameterised test covers the
 * lessons from start to end. The others take single situations: a pause, the pointing hand, a ball
 * that has to wait or must not, and a player who comes back with some lessons already done.
 */
#include "engine/input/Gamepad.h"
#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchObjectives.h"
#include "game/player/testing/PlayerTest.h"
#include "game/tutorial/TutorialBasicStep.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/testing/TaughtNewcomer.h"
#include "game/ui/framework/FullScreenBlocker.h"
#include "game/ui/framework/Reach.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"

#include <gtest/gtest.h>

#include <set>
#include <vector>

namespace Orvanne::Kestrune {
namespace {

using Hands = Newcomer::Hands;

// One run of the parameterised test. The seed goes both to the newcomer and to the lesson, and a
// row that names none gets 3.
struct Case
{
    TutorialType lesson;
    int tasks;
    Newcomer::Manner manner;
    int seed = 3;
};

struct Lessons : testing::TestWithParam<Case>
{
};

/// Nobody sits in a lesson for ever, and each ends by itself.
TEST_P(Lessons, EverybodyGetsThrough)
{
    TaughtNewcomer newcomer(GetParam().seed, GetParam().manner);
    bool isOver = false;
    Subscription ends = Judge::MatchEnded.Add([&](const MatchEndEventArgs&) { isOver = true; });
    // The second way for a lesson to be over: some don't end their match but go on into a real
    // one, which shows at the first serve whose match is no lesson. With |= a later event can't
    // take the result back.
    Subscription counts = Judge::NewServeStarted.Add(
        [&](const NewServeEventArgs&) { isOver |= !IsLesson(Grid::JDG()->OngoingMatchType()); });
    std::set<bool> boxes;
    Subscription serves = Judge::NewServeStarted.Add([&](const NewServeEventArgs& serve) {
        // Serves of the coach don't count, nor those after the lesson.
        if (IsBottom(serve.ServeSide) && !isOver) {
            boxes.insert(Grid::JDG()->IsServeFromRight());
        }
    });
    int tasks = 0;
    Subscription done = MatchObjectives::ObjectiveCompleted.Add([&](const ObjectiveEventArgs&) { ++tasks; });
    // Started only after all subscriptions are in place, so that nothing it raises is lost.
    Newcomer::StartLesson(GetParam().lesson, GetParam().seed);
    EXPECT_TRUE(newcomer.PlayUntil([&] { return isOver; }));
    EXPECT_EQ(tasks, GetParam().tasks);
    // Compares two truths, so it binds both ways: a case with five tasks must have seen both
    // boxes, and a case with one task must not have.
    EXPECT_EQ(boxes.size() == 2, GetParam().tasks > 1) << "Who learns to serve does so into both boxes";
    // One more frame after the end, before looking whether the boost button is gone.
    newcomer.World.Advance(TaughtNewcomer::Frame);
    EXPECT_FALSE(Reach::Find("Chosen")) << "He may take a boost along that he doesn't own";
}

/// What comes after a lesson darkens the screen and takes no touches.
TEST(LessonPause, CanBeEndedWheneverItBegins)
{
    TaughtNewcomer newcomer(3);
    Newcomer::StartLesson(TutorialType::Common, 3);
    int done = 0;
    Subscription tasks = MatchObjectives::ObjectiveCompleted.Add([&](const ObjectiveEventArgs&) { ++done; });
    ASSERT_TRUE(newcomer.PlayUntil([&] { return done == 1; }));
    MessageBox& pause = MessageBox::Message("leavematch");
    newcomer.World.Advance(1.0); // it opens
    // Looks on each of the 300 frames, so a blocker that shows up for a single one is caught as
    // well.
    for (int i = 0; i < 30 * 10; ++i) {
        newcomer.World.Advance(TaughtNewcomer::Frame);
        ASSERT_FALSE(FullScreenBlocker::IsActive());
    }
    pause.Close(nullptr);
    // Closing the pause must let the lesson go on: the second task can still be completed.
    EXPECT_TRUE(newcomer.PlayUntil([&] { return done == 2; }));
}

TEST(LessonHand, IsSeenWhereverItPoints)
{
    TaughtNewcomer newcomer(3);
    Screen::SetSize(960, 540);
    Newcomer::StartLesson(TutorialType::Common, 3);
    ASSERT_TRUE(newcomer.PlayUntil(TutorialPointer::IsVisible));
    // Further back than any box of the recovery lesson, on a wide and low screen, where such a
    // point is hard to keep in sight.
    TutorialPointer::PointToWorldPosition({0.0f, 0.0f, -16.0f});
    newcomer.World.Frame();
    ASSERT_TRUE(TutorialPointer::IsVisible());
    EXPECT_GT(TutorialPointer::Shown()->From.y, 0.0f);
}

/// With a gamepad nobody aims while his last stroke still holds him, as after a dive: the ball would wait for ever.
TEST(LessonBall, DoesntWaitForWhoCantPlayItYet)
{
    TaughtNewcomer newcomer(3, {.Hands = Hands::Gamepad});
    Newcomer::StartLesson(TutorialType::Common, 3);
    bool isMissed = false;
    Subscription dives = CharacterGameBehaviour::HitBall_E.Add([](HitBallEventArgs& hit) {
        if (IsTop(hit.ShotFromSide)) {
            // Puts him back into his stroke each time the coach hits, so he is never free to aim
            // at the ball that comes.
            Grid::JDG()->BottomPlayer()->GameBehaviour().ForceGameState(GameStates::Shot);
        }
    });
    Subscription misses = CharacterGameBehaviour::BallMissed.Add([&](Ball&) { isMissed = true; });
    // The miss is what is wanted here: it proves that the ball has flown on instead of waiting for
    // him.
    EXPECT_TRUE(newcomer.PlayUntil([&] { return isMissed; }));
}

/// With a gamepad he can't say it again before his player has begun.
TEST(LessonBall, DoesntWaitForWhoHasSaidBeforeHisStrokeWhereHeRuns)
{
    TaughtNewcomer newcomer(3, {.Hands = Hands::Gamepad});
    Newcomer::StartLesson(TutorialType::Common, 3);
    EXPECT_TRUE(newcomer.PlayUntil([] {
        const Ball* ball = Grid::BM()->CurrentBall();
        if (ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide)) {
            AnimatedMovementSystem& movement = Grid::JDG()->BottomPlayer()->AnimatedMovementSystem();
            // Given again whenever none is pending during his stroke, so his player has his next
            // run before the stroke is over.
            if (movement.IsHitAnimation() && !movement.NextMovePoint()) {
                movement.SetMovePoint({0.0f, 0.0f, -12.0f});
            }
        }
        // The serving lesson follows the recovery lesson, so reaching it means that no ball has
        // waited for ever on the way.
        return TutorialManager::Instance().IsStepOpened(TutorialStepId::MatchSwipeServe);
    }));
}

TEST(LessonBall, DoesntWaitForEverForWhoTakesTheWrongStick)
{
    TaughtNewcomer newcomer(3, {.Hands = Hands::Gamepad});
    Newcomer::StartLesson(TutorialType::Common, 3);
    // Also true while no match is being played, so the loop doesn't stop before the first one has
    // begun. It turns false only in a match that is no lesson.
    auto isTaught = [] { return !Grid::JDG()->IsMatchPlaying() || IsLesson(Grid::JDG()->OngoingMatchType()); };
    for (int frame = 0; frame < 30 * 60 * 15 && isTaught(); ++frame) {
        // Windows, and a touch that is still down, are left to the newcomer, since the stick alone
        // wouldn't get past them. On all other frames only the stick moves.
        if (UIManager::IsAnyWindowOpened() || newcomer.Player.IsDown()) {
            newcomer.Player.Frame(TaughtNewcomer::Frame);
        } else {
            // Out of 30 frames the stick is pushed fully to one side for the first ten and let go
            // for the rest: frame 39 pushes, frame 40 doesn't.
            Gamepad::SetSticks({frame % 30 < 10 ? 1.0f : 0.0f, 0.0f}, {});
        }
        newcomer.World.Advance(TaughtNewcomer::Frame);
    }
    // Fails if the 27000 frames ran out while he was still being taught.
    EXPECT_FALSE(isTaught());
}

/// The game has ended while he was taught.
TEST_F(PlayerTest, LessonsGoOnWithTheOneThatHeWasIn)
{
    using enum TutorialStepId;
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    // The first two lessons count as done, so the same start has to go on with the lob.
    Player().Hints.DisabledSteps = {static_cast<int32_t>(MatchSwipeShots), static_cast<int32_t>(MatchSwipeTiming)};
    Screen::SetSize(1080, 2160);
    PracticeMatch::Enter("Summer");
    Newcomer::StartLesson(TutorialType::Common, 3);
    std::set<TutorialStepId> played;
    Subscription tasks = MatchObjectives::ObjectiveAdded.Add(
        [&](const auto&) { played.insert(TutorialManager::Instance().OpenedStep()->StepId()); });

    Newcomer newcomer(3, {});
    for (int i = 0; i < 30 * 60 && !played.contains(MatchSetRecoveryPoints); ++i) {
        newcomer.Frame(TaughtNewcomer::Frame);
        Backend.World.Advance(TaughtNewcomer::Frame);
    }
    // Compares the whole set, so a lesson that is done but played again fails the test just as a
    // skipped one does.
    EXPECT_EQ(played, (std::set{MatchLob, MatchSetRecoveryPoints}));
    EXPECT_TRUE(Player().Hints.DisabledSteps.contains(static_cast<int32_t>(MatchLob)));
    Backend.World.TakeReports();
}

TEST_F(PlayerTest, WhoWasLearningToServeServesFirst)
{
    using enum TutorialStepId;
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    // Everything before the serving lesson is done. MatchIntroStep looks at the last of these,
    // MatchSetRecoveryPoints, when it decides who serves.
    for (TutorialStepId done : {MatchSwipeShots, MatchSwipeTiming, MatchLob, MatchSetRecoveryPoints}) {
        Player().Hints.DisabledSteps.insert(static_cast<int32_t>(done));
    }
    Screen::SetSize(1080, 2160);
    PracticeMatch::Enter("Summer");
    std::vector<PlayerCourtSides> servers;
    Subscription serves =
        Judge::NewServeStarted.Add([&](const NewServeEventArgs& serve) { servers.push_back(serve.ServeSide); });
    Newcomer::StartLesson(TutorialType::Common, 3);
    for (int i = 0; i < 30 * 30 && servers.empty(); ++i) {
        Backend.World.Advance(TaughtNewcomer::Frame);
    }
    // The loop stops at the first serve, so exactly one entry is expected. If nobody serves within
    // 900 frames the list is empty and this fails.
    EXPECT_EQ(servers, std::vector{PlayerCourtSides::BottomPlayer});
    Backend.World.TakeReports();
}

TEST_F(PlayerTest, IsToldOnceHowToHoldHisDeviceAndNotBeforeHisFirstBall)
{
    Backend.Answer("SetHints", [](const JsonDictionary&) { return Json(); });
    PracticeMatch::Enter("Summer");
    // The order matters, as all three share one player: his first match doesn't tell him, the
    // second does, and the third must not tell him again.
    for (auto [lesson, isTold] :
         {std::pair(TutorialType::Common, false), {TutorialType::Tap, true}, {TutorialType::TargetPractice, false}}) {
        Newcomer::StartLesson(lesson, 3);
        Backend.World.Advance(1.0);
        EXPECT_EQ(UIManager::IsWindowOpened("HowToHoldDeviceWindow"), isTold) << EnumName(lesson);
        // Closes the window that the step waits for, so the first lesson can follow and be checked
        // below.
        UIManager::CloseAllWindows();
        Backend.World.Advance(0.1);
        EXPECT_TRUE(TutorialManager::Instance().IsStepOpened(TutorialStepId::MatchSwipeShots)) << EnumName(lesson);
        // Ends the match by hand, so the next lesson doesn't start in the middle of this one.
        Grid::JDG()->InterruptAndEndMatchWithScore(7, 0, false);
        Backend.World.Advance(0.1);
    }
    Backend.World.TakeReports();
}

constexpr Newcomer::Manner contrary{.IsContrary = true};

INSTANTIATE_TEST_SUITE_P(All, Lessons,
                         testing::Values(Case{TutorialType::Common, 5, {.Hands = Hands::Gamepad}},
                                         Case{TutorialType::Common, 5, contrary}, Case{TutorialType::Tap, 4, contrary},
                                         // who pushes the stick before he has hit
                                         Case{TutorialType::Tap, 4, {.Hands = Hands::Gamepad, .IsContrary = true}, 17},
                                         Case{TutorialType::SwipeSlice, 1, contrary},
                                         Case{TutorialType::SwipeLob, 1, {.Hands = Hands::Mouse}},
                                         Case{TutorialType::TargetPractice, 1, contrary},
                                         // who touches just where the hand does
                                         Case{TutorialType::BoostForehandPower, 1, {.Clumsiness = 0.0f}},
                                         // who gives up on a shot while the ball is tossed
                                         Case{TutorialType::BoostDropShot, 1, contrary, 7}),
                         [](const testing::TestParamInfo<Case>& info) {
                             // The names must differ within the suite, and the seed is no part of
                             // them: two cases that differ only in their seed would clash.
                             return EnumName(info.param.lesson) + EnumName(info.param.manner.Hands) +
                                    (info.param.manner.IsContrary ? "Contrary" : "");
                         });

} // namespace
} // namespace Orvanne::Kestrune
