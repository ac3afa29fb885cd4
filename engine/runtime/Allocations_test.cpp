/*
 * Checks that a running game with hooks, an event and a waiting routine allocates nothing from
 * step to step.
 */
#include "engine/testing/Allocations.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

struct Ball final : Component
{
    void FixedStep() override { Moved_E.Invoke(*this); }
    Event<Ball&> Moved_E;
};

struct Judge final : Component
{
    void Enabled() override { Listen(ball->Moved_E, &Judge::OnMoved); }
    void OnMoved(Ball&) { ++moves; }
    Ref<Ball> ball;
    int moves = 0;
};

Routine Watch(Judge& judge)
{
    while (true) {
        co_await NextFixedStep();
        co_await Seconds(0.05f);
        ++judge.moves;
    }
}

TEST(Allocations, NoneWhileTheGameRunsStepByStep)
{
    TestWorld world;
    Ball& ball = SceneObject::Create("Ball").Add<Ball>();
    Judge& judge = SceneObject::Create("Judge").Add<Judge>([&](Judge& added) { added.ball = ball; });
    judge.StartRoutine(Watch(judge));
    // Lets first steps and growing lists do their allocating before the count is taken.
    world.Steps(10);
    size_t before = AllocationCount();
    world.Steps(100);
    EXPECT_EQ(AllocationCount(), before);
    // The event accounts for one move in each of the 110 steps; more shows that the routine ran
    // too.
    EXPECT_GT(judge.moves, 110);
}

} // namespace
} // namespace Orvanne
