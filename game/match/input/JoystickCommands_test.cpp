/*
 * Plays practice matches through a simulated gamepad, frame by frame, and checks the game events
 * that come of it. Each test builds its own TestWorld, enters a match and counts events through
 * subscriptions. It sets the pad before world.Frame(), so that the frame acts on it. The first two
 * tests play on until Judge reports the end; the third stops at the player's serve and repeats the
 * toss there.
 */
#include "engine/testing/TestWorld.h"
#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterAutoServe.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/PressGamepad.h"
#include "game/replay/GameRecorder.h"
#include "game/session/PracticeMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(JoystickCommands, PlayAWholeMatch)
{
    TestWorld world;
    PracticeMatch::Enter("Summer");
    PracticeMatch::Play(6, {});
    int serves = 0;
    int returns = 0;
    Subscription hits = CharacterGameBehaviour::HitBall_E.Add([&](HitBallEventArgs& args) {
        if (IsBottom(args.ShotFromSide)) {
            ++(args.IsServeHit ? serves : returns);
        }
    });
    bool isOver = false;
    int won = 0;
    Subscription end = Judge::MatchEnded.Add([&](const MatchEndEventArgs&) {
        isOver = true;
        won = Grid::JDG()->MatchStatistics()->BottomPlayer.Points;
    });
    int steps = 0;
    int stepsAcross = 0;
    // 36,000 frames, ten minutes at 60 a second: a match that never ends fails the check of isOver
    // instead of hanging the test.
    constexpr int tenMinutes = 60 * 600;
    for (int i = 0; i < tenMinutes && !isOver; ++i) {
        PressGamepad();
        world.Frame();
        Character* player = Grid::JDG()->IsMatchPlaying() ? Grid::JDG()->BottomPlayer() : nullptr;
        if (player && player->AnimatedMovementSystem().IsContinuesMotionInExecution()) {
            const auto& goal = Grid::GMR()->GetLastRecordedFrame().BottomPlayer.ActionPoints.ExecutedMovePoint;
            ++steps;
            // The product is negative only while goal and player are on opposite sides of x = 0.
            // The margin forgives a goal just past the middle: with the player at 2, a goal at
            // -0.2 gives -0.4 and does not count, one at -0.3 gives -0.6 and does.
            stepsAcross += goal.Positon.x * player->RootTransform().Position().x < -0.5f;
        }
    }
    EXPECT_TRUE(isOver);
    EXPECT_GE(serves, 3);
    EXPECT_GE(returns, 8);
    EXPECT_GE(won, 2);
    // With too few samples the zero below would prove nothing.
    EXPECT_GT(steps, 100);
    EXPECT_EQ(stepsAcross, 0) << "his agent learns to run to the other side, not back to the middle";
}

TEST(JoystickCommands, WhoNeverLetsGoOfTheBumperStillHits)
{
    TestWorld world;
    PracticeMatch::Enter("Summer");
    PracticeMatch::Play(6, {});
    int untimed = 0;
    Subscription aims = CharacterGameBehaviour::SetHitPoint_E.Add([&](const SetHitPointEventArgs& args) {
        untimed += IsBottom(args.ShotSourceCourtSide) && !args.IsExecuted && args.ShotPoint &&
                   !Grid::JDG()->IsServing() && args.ShotPoint->ShotPointTiming == TimingState::None;
    });
    bool isOver = false;
    Subscription end = Judge::MatchEnded.Add([&](const MatchEndEventArgs&) { isOver = true; });
    constexpr int tenMinutes = 60 * 600;
    for (int i = 0; i < tenMinutes && !isOver; ++i) {
        PressGamepad();
        // Comes after PressGamepad(), so the bumper is down in each frame whatever that call did
        // with it.
        Gamepad::SetHeld(Gamepad::Button::RightBumper, true);
        world.Frame();
    }
    EXPECT_TRUE(isOver);
    EXPECT_GE(untimed, 5);
}

TEST(JoystickCommands, WhoRunsAndLetsHisTossFallTossesAgain)
{
    TestWorld world;
    PracticeMatch::Enter("Summer");
    PracticeMatch::Play(6, {});
    const Judge& judge = *Grid::JDG();
    while (!judge.IsServing() || !IsBottom(judge.ServeSide()) ||
           ServeGame::Instance()->Status() != ServeMiniGameStatus::WaitClick) {
        PressGamepad();
        world.Frame();
    }
    judge.BottomPlayer()->Object().Get<CharacterAutoServe>()->SetEnabled(false);
    int tosses = 0;
    Subscription starts = ServeGame::MiniGameStarted.Add([&] { ++tosses; });
    constexpr int rounds = 8;
    for (int round = 0; round < rounds; ++round) {
        // Round 0 tosses at once; round 7 runs in frames 0 to 6 and tosses in 7 to 29. From frame
        // 30 on both sticks rest, which gives the toss time to fall before the next round.
        for (int frame = 0; frame < 240; ++frame) {
            bool isRunning = frame < round;
            bool isTossing = !isRunning && frame < 30;
            Gamepad::SetSticks({isRunning ? round % 2 * 2.0f - 1.0f : 0.0f, 0.0f}, {0.0f, isTossing ? 1.0f : 0.0f});
            world.Frame();
        }
    }
    EXPECT_EQ(tosses, rounds);
}

} // namespace
} // namespace Orvanne::Kestrune
