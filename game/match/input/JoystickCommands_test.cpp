#include "engine/input/Gamepad.h"
#include "engine/testing/TestWorld.h"
#include "game/core/Grid.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/replay/GameRecorder.h"
#include "game/session/PracticeMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Button = Gamepad::Button;

/// Two thumbs and two fingers: they toss, aim and strike, and run back to the middle.
void Press()
{
    const Judge& judge = *Grid::JDG();
    Vector2 run;
    Vector2 aim;
    bool isStriking = false;
    if (judge.IsServing()) {
        if (IsBottom(judge.ServeSide())) {
            aim = {0.3f, 0.6f};
            isStriking = ServeGame::Instance()->Timing() == TimingState::Perfect;
        }
    } else if (const Ball* ball = Grid::BM()->CurrentBall(); ball && ball->HitInfo()) {
        float place = judge.BottomPlayer()->RootTransform().Position().x;
        if (IsTop(ball->HitInfo()->ShotFromCourtSide)) {
            aim = {place > 0.0f ? -0.5f : 0.5f, 0.5f};
        } else if (std::fabs(place) > 1.0f) {
            run.x = place > 0.0f ? -1.0f : 1.0f;
        }
    }
    Gamepad::SetSticks(run, aim);
    Gamepad::SetHeld(Button::RightTrigger, isStriking);
}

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
    constexpr int tenMinutes = 60 * 600;
    for (int i = 0; i < tenMinutes && !isOver; ++i) {
        Press();
        world.Frame();
        Character* player = Grid::JDG()->IsMatchPlaying() ? Grid::JDG()->BottomPlayer() : nullptr;
        if (player && player->AnimatedMovementSystem().IsContinuesMotionInExecution()) {
            const auto& goal = Grid::GMR()->GetLastRecordedFrame().BottomPlayer.ActionPoints.ExecutedMovePoint;
            ++steps;
            stepsAcross += goal.Positon.x * player->RootTransform().Position().x < -0.5f;
        }
    }
    EXPECT_TRUE(isOver);
    EXPECT_GE(serves, 3);
    EXPECT_GE(returns, 8);
    EXPECT_GE(won, 2);
    EXPECT_GT(steps, 100);
    EXPECT_EQ(stepsAcross, 0) << "his agent learns to run to the other side, not back to the middle";
}

} // namespace
} // namespace Orvanne::Kestrune
