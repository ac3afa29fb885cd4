#include "game/session/PracticeMatch.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/runtime/Time.h"
#include "engine/testing/TestWorld.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/scene/EnviromentController.h"
#include "game/session/SessionController.h"
#include "game/ui/match/ScoreTextUIController.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct Practice : testing::Test
{
    TestWorld world;

    Practice()
    {
        Screen::SetSize(540, 960);
        PracticeMatch::Enter("Summer");
        PracticeMatch::Play(5, {});
        world.Frames(3);
    }
    void Tap()
    {
        Vector2 court{270.0f, 420.0f};
        Input::Point({PointerEvent::Phase::Down, 0, court});
        Input::Point({PointerEvent::Phase::Up, 0, court});
    }
};

TEST_F(Practice, TellsANewcomerWhatHisFingerCanDo)
{
    const Judge& judge = *Grid::JDG();
    const std::string& hint = ScoreTextUIController::Instance()->Text();
    for (int i = 0; i < 6000 &&
                    !(IsBottom(judge.ServeSide()) && ServeGame::Instance()->Status() == ServeMiniGameStatus::WaitClick);
         ++i) {
        world.Frame();
    }
    world.Frames(10);
    EXPECT_EQ(hint, "Swipe up to toss the ball");
    Tap();
    for (int i = 0; i < 60 && hint != "Swipe up to serve"; ++i) {
        world.Frame();
    }
    EXPECT_EQ(hint, "Swipe up to serve");
    world.TakeReports();
}

TEST_F(Practice, HasEverythingInItsPlace)
{
    EXPECT_NE(Grid::SND(), nullptr);
    EXPECT_EQ(TimeUtility::SecondsToString(60), "1m 0s");
    world.TakeReports();
}

TEST_F(Practice, GoesOnInTheNextArena)
{
    int arena = Grid::ENV()->CurrentClubType();
    world.Frames(60);
    Grid::JDG()->InterruptAndEndMatchWithScore(7, 2, false);
    world.Frames(600);
    EXPECT_TRUE(Grid::JDG()->IsMatchPlaying());
    EXPECT_NE(Grid::ENV()->CurrentClubType(), arena);
    world.TakeReports();
}

TEST_F(Practice, StandsStillWhilePausedAlsoInTheMidstOfABreath)
{
    world.Frames(60);
    Grid::JDG()->MatchStatistics()->CurrentServeStatistics->BallHitStatistics.resize(15);
    AnimatedMovementSystem::ShotAnimationStart_E.Invoke({PlayerCourtSides::TopPlayer, false, {}});
    world.Frames(6);
    ASSERT_LT(Time::TimeScale(), 1.0f);
    Grid::SEC()->SetIsGamePaused(true);
    world.Frames(30);
    EXPECT_EQ(Time::TimeScale(), 0.0f);
    Grid::SEC()->SetIsGamePaused(false);
    world.Frames(30);
    EXPECT_EQ(Time::TimeScale(), 1.0f);
    world.TakeReports();
}

} // namespace
} // namespace Orvanne::Kestrune
