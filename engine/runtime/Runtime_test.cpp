/*
 * Plays through the lives of components, routines, tasks and events in a TestWorld, whose Step and
 * Frame calls move time by hand. Hooks, coroutines and the CleanUp destructor add words to the
 * shared text `heard`, so that the order of the words is the order of the calls. Tests fetch that
 * text with TakeHeard, which also empties it, and fetch reported exceptions with TakeReports.
 */
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <thread>

namespace Orvanne {
namespace {

std::string heard;

struct Actor : Component
{
    void Created() override { heard += "created "; }
    void Enabled() override { heard += "enabled "; }
    void Started() override { heard += "started "; }
    void FixedStep() override { heard += "step "; }
    void Frame() override { heard += "frame "; }
    void LateFrame() override { heard += "late "; }
    void Disabled() override { heard += "disabled "; }
    void Destroyed() override { heard += "destroyed "; }
};

std::string TakeHeard() { return std::exchange(heard, {}); }

TEST(Component, GetsItsHooksInTheOrderOfItsLife)
{
    TestWorld world;
    TakeHeard();
    SceneObject& object = SceneObject::Create("Court");
    object.Add<Actor>();
    EXPECT_EQ(TakeHeard(), "created enabled ");
    world.Step();
    EXPECT_EQ(TakeHeard(), "started step frame late ");
    object.SetActive(false);
    world.Step();
    EXPECT_EQ(TakeHeard(), "disabled ");
    object.SetActive(true);
    Ref<SceneObject> ref = object;
    // Destroy switches the object off before it ends it, hence "disabled" before "destroyed". The
    // Ref is empty right after, although the memory is kept for a while.
    object.Destroy();
    EXPECT_EQ(TakeHeard(), "enabled disabled destroyed ");
    EXPECT_FALSE(ref);
}

struct Thrower : Component
{
    void Frame() override { throw std::runtime_error("broken string"); }
};

TEST(Component, AThrowingHookIsReportedAndTheFrameGoesOn)
{
    TestWorld world;
    SceneObject& object = SceneObject::Create("Court");
    object.Add<Thrower>();
    object.Add<Actor>();
    TakeHeard();
    world.Step();
    EXPECT_EQ(TakeHeard(), "started step frame late ");
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"broken string (Frame)"});
}

struct CleanUp
{
    ~CleanUp() { heard += "cleaned "; }
};

Routine Inner()
{
    CleanUp cleanUp;
    heard += "inner ";
    co_await NextFrame();
    heard += "inner-end ";
}

Routine Outer()
{
    CleanUp cleanUp;
    heard += "outer ";
    co_await Inner();
    heard += "between ";
    co_await Seconds(0.1f);
    heard += "outer-end ";
}

TEST(Routine, RunsNestedOnesAndCleansUpWhenStopped)
{
    TestWorld world;
    TakeHeard();
    RoutineHandle handle = RoutineRunner::StartRoutine(Outer());
    EXPECT_EQ(TakeHeard(), "outer inner ");
    // Inner wakes and ends, its CleanUp goes, and Outer continues within the same frame up to its
    // own wait.
    world.Frame();
    EXPECT_EQ(TakeHeard(), "inner-end cleaned between ");
    world.Frame(0.05);
    EXPECT_EQ(TakeHeard(), "");
    // 0.05 and 0.06 make 0.11, past the 0.1 that Outer waits for.
    world.Frame(0.06);
    EXPECT_EQ(TakeHeard(), "outer-end cleaned ");
    EXPECT_FALSE(handle.IsRunning());

    RoutineHandle stopped = RoutineRunner::StartRoutine(Outer());
    // Both coroutines are suspended here. Stopping destroys their locals, so "cleaned" comes twice
    // and "inner-end" never.
    stopped.Stop();
    EXPECT_EQ(TakeHeard(), "outer inner cleaned cleaned ");
}

Task<int> Add(Task<int> a, Task<int> b)
{
    // C++ leaves open which operand is awaited first; the sum is the same either way.
    co_return co_await a + co_await b;
}

TEST(Task, ContinuesOnTheMainThread)
{
    TestWorld world;
    TaskSource<int> a;
    TaskSource<int> b;
    Task<int> sum = Add(a.Task(), b.Task());
    std::thread([&] { a.TrySetResult(2); }).join();
    // b has no result yet, so the sum must still be waiting.
    EXPECT_FALSE(sum.IsCompleted());
    world.Frame();
    b.TrySetResult(3);
    EXPECT_EQ(sum.Result(), 5);
}

TEST(Event, ListenersMayComeAndGoWhileItIsRaised)
{
    TestWorld world;
    Event<int> event;
    std::string order;
    Subscription second;
    Subscription late;
    Subscription first = event.Add([&](int) {
        order += "first ";
        // Ended before its turn, `second` is not called in this round; `late`, added during the
        // round, has to wait for the next.
        second.End();
        late = event.Add([&](int) { order += "late "; });
    });
    second = event.Add([&](int) { order += "second "; });
    Subscription third = event.Add([&](int value) {
        order += "third ";
        throw std::runtime_error("no racket");
    });
    event.Invoke(1);
    EXPECT_EQ(order, "first third ");
    EXPECT_EQ(world.TakeReports().size(), 1u);
    order.clear();
    first.End();
    event.Invoke(2);
    EXPECT_EQ(order, "third late ");
    world.TakeReports();
}

} // namespace
} // namespace Orvanne
