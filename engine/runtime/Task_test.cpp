#include "engine/runtime/Task.h"

#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/Routine.h"
#include "engine/runtime/Workers.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <thread>

namespace Orvanne {
namespace {

struct Tasks : testing::Test
{
    std::string heard;
    TestWorld world;

    std::string Heard() { return std::exchange(heard, {}); }

    /// Tells how the task ended, and that its own clean-up ran.
    Task<> Follow(Task<int> task)
    {
        struct CleanUp
        {
            std::string& heard;
            ~CleanUp() { heard += "cleaned "; }
        } cleanUp{heard};
        try {
            int result = co_await task;
            heard += std::to_string(result) + " ";
        } catch (const TaskCanceled&) {
            heard += "canceled ";
        } catch (const std::exception& error) {
            heard += std::string(error.what()) + " ";
        }
    }
    Routine FollowInRoutine(Task<int> task)
    {
        int result = co_await task;
        heard += std::to_string(result) + " ";
    }
};

Task<int> Add(Task<int> a, Task<int> b)
{
    co_return co_await a + co_await b;
}

TEST_F(Tasks, ContinueOnTheMainThread)
{
    TaskSource<int> a;
    TaskSource<int> b;
    Task<int> sum = Add(a.Task(), b.Task());
    std::thread([&] { a.TrySetResult(2); }).join();
    EXPECT_FALSE(sum.IsCompleted());
    world.Frame();
    b.TrySetResult(3);
    EXPECT_EQ(sum.Result(), 5);
    EXPECT_FALSE(b.TrySetCanceled());
}

TEST_F(Tasks, EndForAllWhoAwaitThemHoweverAndWhereverTheyEnd)
{
    auto failed = std::make_exception_ptr(std::runtime_error("net down"));
    const std::pair<std::function<void(TaskSource<int>&)>, std::string> ends[] = {
        {[](auto& source) { source.TrySetResult(7); }, "7 "},
        {[&](auto& source) { source.TrySetError(failed); }, "net down "},
        {[](auto& source) { source.TrySetCanceled(); }, "canceled "},
        {[](auto& source) { source = {}; }, "canceled "}, // abandoned
    };
    for (const auto& [end, told] : ends) {
        for (bool isOnWorker : {false, true}) {
            TaskSource<int> source;
            Task<> first = Follow(source.Task());
            Task<> second = Follow(source.Task());
            EXPECT_EQ(Heard(), "");
            if (isOnWorker) {
                std::thread([&] { end(source); }).join();
                EXPECT_EQ(Heard(), "");
                world.Frame();
            } else {
                end(source);
            }
            EXPECT_EQ(Heard(), told + "cleaned " + told + "cleaned ");
            EXPECT_TRUE(first.IsCompleted() && second.IsCompleted());
        }
    }
}

TEST_F(Tasks, AreAwaitedByRoutinesWhichTheirErrorsEnd)
{
    TaskSource<int> good;
    TaskSource<int> bad;
    RoutineRunner::StartRoutine(FollowInRoutine(good.Task()));
    RoutineHandle failing = RoutineRunner::StartRoutine(FollowInRoutine(bad.Task()));
    std::thread([&] {
        good.TrySetResult(4);
        bad.TrySetCanceled();
    }).join();
    world.Frame();
    EXPECT_EQ(Heard(), "4 ");
    EXPECT_FALSE(failing.IsRunning());
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"The task was canceled (routine)"});
}

TEST_F(Tasks, AwaitEngineWaitsRoutinesAndWorkers)
{
    auto routine = [&](bool fails) -> Routine {
        co_await NextFrame();
        heard += "routine ";
        if (fails) {
            throw std::runtime_error("slipped");
        }
    };
    auto task = [&]() -> Task<int> {
        co_await Seconds(0.5f);
        heard += "waited ";
        co_await WaitAsync(routine(false));
        try {
            co_await WaitAsync(routine(true));
        } catch (const std::runtime_error& error) {
            heard += std::string(error.what()) + " ";
        }
        auto main = std::this_thread::get_id();
        auto isElsewhere = [main] { return std::this_thread::get_id() != main; };
        bool wasElsewhere = co_await Workers::Run(isElsewhere);
        co_return wasElsewhere&& std::this_thread::get_id() == main ? 1 : 0;
    };
    Task<int> running = task();
    world.Advance(0.4);
    EXPECT_EQ(Heard(), "");
    world.Advance(0.3);
    EXPECT_EQ(Heard(), "waited routine routine slipped ");
    while (!running.IsCompleted()) {
        world.Frame();
    }
    EXPECT_EQ(running.Result(), 1);
}

struct Window : Component
{
    std::string* heard;

    Task<> Blink()
    {
        while (true) {
            co_await RealSeconds(0.01f);
            *heard += "blink ";
        }
    }
    Task<> Buy(Task<int> answer)
    {
        struct CleanUp
        {
            Window& window;
            ~CleanUp() { *window.heard += "cleaned "; }
        } cleanUp{*this};
        int price = co_await answer;
        *heard += "bought for " + std::to_string(price) + " ";
    }
};

// The answer may come when the window that asked is gone.
TEST_F(Tasks, EndWithTheComponentWhoseFunctionTheyAre)
{
    for (bool isAnsweredInTheSameFrame : {false, true}) {
        TaskSource<int> answer;
        Window& window = SceneObject::Create("Shop").Add<Window>([&](Window& added) { added.heard = &heard; });
        Task<> buying = window.Buy(answer.Task());
        Task<> blinking = window.Blink();
        window.Object().Destroy();
        if (isAnsweredInTheSameFrame) {
            answer.TrySetResult(5);
        }
        world.Frame();
        EXPECT_EQ(Heard(), "cleaned ");
        EXPECT_TRUE(buying.IsCanceled());
        EXPECT_TRUE(blinking.IsCanceled());
        answer.TrySetError(std::make_exception_ptr(std::runtime_error("sold out")));
        world.Frame();
        EXPECT_EQ(Heard(), "");
    }
}

// What it waits for may still come, into another world.
TEST_F(Tasks, EndWithTheWorldThatTheyBeganIn)
{
    TaskSource<int> late;
    Task<> waiting = Follow(late.Task());
    ProcessStateBase::ResetAll();
    EXPECT_EQ(Heard(), "cleaned ");
    EXPECT_TRUE(waiting.IsCanceled());
    std::thread([&] { late.TrySetResult(1); }).join();
    world.Frame();
    EXPECT_EQ(Heard(), "");
}

TEST_F(Tasks, ReportAnErrorThatNobodySaw)
{
    auto fails = []() -> Task<> {
        throw std::runtime_error("lost");
        co_return;
    };
    fails();
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"lost (task that nobody waited for)"});
    Task<> seen = fails();
    EXPECT_EQ(MessageOf(seen.Error()), "lost");
}

TEST_F(Tasks, EndBeforeTheStateOfTheProcessThatTheyBelongTo)
{
    struct Keeper
    {
        bool isThere = true;
        ~Keeper() { isThere = false; }

        Task<> Keep(Task<int> task, std::string& heard)
        {
            try {
                co_await task;
            } catch (const TaskCanceled&) {
                heard = isThere ? "canceled" : "gone";
            }
        }
    };
    TaskSource<int> answer;
    Task<> first = Follow(answer.Task()); // whoever waits is known to an older state
    ProcessState<Keeper> keeper;
    auto ask = [](TaskSource<int> source) -> Task<int> { co_return co_await source.Task(); };
    keeper->Keep(ask(answer), heard);
    ProcessStateBase::ResetAll();
    EXPECT_TRUE(Heard().ends_with("canceled"));
}

TEST_F(Tasks, TimeOutUnlessTheyEndEarlier)
{
    TaskSource<int> never;
    EXPECT_EQ(TimeoutAfter(never.Task(), -1), never.Task());
    EXPECT_THROW(TimeoutAfter(never.Task(), 0).Result(), TaskTimedOut);
    EXPECT_EQ(TimeoutAfter(CompletedTask<int>(3), 0).Result(), 3);

    TaskSource<int> source;
    Task<int> limited = TimeoutAfter(source.Task(), 60'000);
    std::thread([&] { source.TrySetResult(8); }).join();
    EXPECT_EQ(limited.Result(), 8);

    Task<int> late = TimeoutAfter(never.Task(), 1);
    while (!late.IsCompleted()) {
        std::this_thread::yield();
    }
    never.TrySetResult(1);
    EXPECT_THROW(late.Result(), TaskTimedOut);
}

TEST_F(Tasks, WorkersHandActionsOverInOrder)
{
    Task<> canceled = CompletedTask<void>();
    std::thread([&] {
        for (int i = 0; i < 3; ++i) {
            MainThreadDispatcher::BeginInvoke([&, i] {
                heard += std::to_string(i) + " ";
                // An action may wait for a worker that hands over something itself.
                std::thread([&] { MainThreadDispatcher::BeginInvoke([&] { heard += "next "; }); }).join();
                if (i == 1) {
                    throw std::runtime_error("torn");
                }
            });
        }
        CancellationSource cancellation;
        canceled = MainThreadDispatcher::RunAsync([&] { heard += "runs all the same "; }, cancellation.get_token());
        cancellation.request_stop();
    }).join();
    EXPECT_TRUE(canceled.IsCanceled());
    EXPECT_EQ(Heard(), "");
    world.Frame();
    EXPECT_EQ(Heard(), "0 1 2 runs all the same ");
    EXPECT_TRUE(canceled.IsCanceled());
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"torn (action of another thread)"});
    world.Frame();
    EXPECT_EQ(Heard(), "next next next ");

    Task<> failed = MainThreadDispatcher::RunAsync([] { throw std::runtime_error("at once"); });
    EXPECT_EQ(MessageOf(failed.Error()), "at once");
}

} // namespace
} // namespace Orvanne
