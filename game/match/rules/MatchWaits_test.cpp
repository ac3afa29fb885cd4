/*
 * Checks when waits end: those for a hit by the side that made it, and those for a task by its
 * completion, cancellation or time limit.
 */
#include "game/match/rules/MatchWaits.h"

#include "engine/testing/TestWorld.h"
#include "game/core/WaitForTask.h"
#include "game/match/characters/HitBallEventArgs.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(MatchWaits, EndWithTheHitThatTheyWaitFor)
{
    TestWorld world;
    HitBallEventArgs hit;
    WaitForHit top(PlayerCourtSides::TopPlayer);
    WaitForHitOrGoal topOrGoal(PlayerCourtSides::TopPlayer);
    WaitForHitOrGoal any(PlayerCourtSides::None);
    hit.ShotFromSide = PlayerCourtSides::BottomPlayer;
    CharacterGameBehaviour::HitBall_E.Invoke(hit);
    EXPECT_FALSE(top.IsOver() || topOrGoal.IsOver());
    EXPECT_TRUE(any.IsOver());
    hit.ShotFromSide = PlayerCourtSides::TopPlayer;
    CharacterGameBehaviour::HitBall_E.Invoke(hit);
    EXPECT_TRUE(top.IsOver() && topOrGoal.IsOver());
}

TEST(WaitForTask, EndsWithTheTaskInAnyStateOrWithItsTime)
{
    TestWorld world;
    TaskSource<int> source;
    WaitForTaskTimed<int> none(source.Task(), 0.0f);
    WaitForTaskTimed<int> timed(source.Task(), 0.1f);
    WaitForTask<int> patient(source.Task());
    EXPECT_TRUE(none.IsOver());
    world.Frame(0.06);
    EXPECT_FALSE(timed.IsOver());
    world.Frame(0.06);
    // Two frames make 0.12 s, more than the limit of 0.1, yet the first question still gets a no
    // and only the second a yes. Asking therefore matters, and these two lines cannot be swapped
    // or merged.
    EXPECT_FALSE(timed.IsOver());
    EXPECT_TRUE(timed.IsOver());
    EXPECT_FALSE(patient.IsOver());
    source.TrySetCanceled();
    EXPECT_TRUE(patient.IsOver());
}

} // namespace
} // namespace Orvanne::Kestrune
