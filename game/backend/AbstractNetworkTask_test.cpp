/*
 * Ends requests in several ways and checks what the request itself and those who wait for it are
 * told. The small request below opens its setters, so a test can end it by hand or let it wait for
 * a task. Composites are built from the same requests, which are then ended out of order. A
 * TestWorld comes first in each test, and where a waiting routine has to go on, the test moves
 * that world by a frame.
 */
#include "game/backend/AbstractNetworkTask.h"

#include "engine/runtime/Routine.h"
#include "engine/testing/TestWorld.h"
#include "game/backend/BackendException.h"
#include "game/backend/CompositeTask.h"

#include <gtest/gtest.h>

#include <thread>

namespace Orvanne::Kestrune {
namespace {

struct Request final : AbstractNetworkTask<int>
{
    using AbstractNetworkTask<int>::SetCompleted;
    using AbstractNetworkTask<int>::SetStatus;
    using AbstractNetworkTask<int>::SetStatusFromTask;

    /// Works on by itself.
    Task<> Run(Task<int> answer)
    {
        try {
            SetCompleted(co_await answer);
        } catch (...) {
            // Nobody awaits Run in these tests, so what the answer throws has to become the end of
            // the request; left in the coroutine, it would not reach those who wait.
            SetFaulted(std::current_exception());
        }
    }
    bool Cancel() override
    {
        SetCanceled();
        return true;
    }
};

TEST(AbstractNetworkTask, TellsByItsCodeHowItEnded)
{
    TestWorld world;
    TaskSource<int> failed;
    failed.TrySetError(std::make_exception_ptr(TaskTimedOut()));
    TaskSource<int> canceled;
    canceled.TrySetCanceled();
    // Per row: how the request is ended, its code, whether it counts as faulted, whether as
    // canceled. A cancel is not a fault, and a response status is translated, so NotEnoughMoney is
    // read back as NotEnoughGold.
    const std::tuple<std::function<void(Request&)>, ErrorCode, bool, bool> cases[] = {
        {[](Request& r) { r.SetCompleted(3); }, ErrorCode::NoError, false, false},
        {[](Request& r) { r.SetStatus(ErrorCode::Canceled, "x"); }, ErrorCode::Canceled, false, true},
        {[](Request& r) { r.SetStatus(ResponseStatus::NotEnoughMoney, "x"); }, ErrorCode::NotEnoughGold, true, false},
        {[&](Request& r) { r.SetStatusFromTask(failed.Task()); }, ErrorCode::TimeOut, true, false},
        {[&](Request& r) { r.SetStatusFromTask(canceled.Task()); }, ErrorCode::Canceled, false, true},
    };
    for (const auto& [end, code, isFaulted, isCanceled] : cases) {
        auto request = std::make_shared<Request>();
        EXPECT_FALSE(request->IsCompleted());
        // Taken before the end, so that the end itself has to complete it.
        Task<int> waiting = request->WaitAsync();
        end(*request);
        // The first end holds: this second one must change neither the code nor the flags.
        request->SetStatus(ErrorCode::UnknownError, "too late");
        EXPECT_EQ(request->ErrorCode(), code);
        EXPECT_EQ(request->IsFaulted(), isFaulted);
        EXPECT_EQ(request->IsCanceled(), isCanceled);
        EXPECT_EQ(waiting.IsCanceled(), isCanceled);
        if (isFaulted) {
            try {
                waiting.Result();
                ADD_FAILURE();
            } catch (const BackendException& error) {
                EXPECT_EQ(error.ErrorCode(), code);
            }
        }
    }
}

TEST(AbstractNetworkTask, LivesAsLongAsItsWorkAndWakesWhoAwaitsIt)
{
    TestWorld world;
    TaskSource<int> answer;
    std::string heard;
    std::weak_ptr<Request> life;
    // The closure has a name because a coroutine reaches its captures through it; a temporary one
    // would be gone when the routine goes on.
    auto waits = [&](std::shared_ptr<Request> task) -> Routine {
        co_await task;
        heard += "routine " + std::to_string(task->Result()) + " ";
    };
    {
        auto request = std::make_shared<Request>();
        life = request;
        request->Run(answer.Task());
        // The routine's frame keeps its own copy of the pointer, so the request outlives this
        // block, although Run knows it by a bare this.
        RoutineRunner::StartRoutine(waits(request));
    }
    auto task = [&](std::shared_ptr<Request> task) -> Task<> {
        co_await task;
        heard += "task ";
    };
    task(life.lock());
    // The answer is set on another thread, which is joined before the frame. The task is then
    // heard ahead of the routine, although the routine was started first.
    std::thread([&] { answer.TrySetResult(7); }).join();
    world.Frame();
    EXPECT_EQ(heard, "task routine 7 ");
    world.Frame();
    EXPECT_TRUE(life.expired());
}

TEST(CompositeTask, EndsWithTheFirstInOrderThatFails)
{
    TestWorld world;
    EXPECT_TRUE(CompositeTask::Start({})->IsCompleted());
    std::shared_ptr<Request> parts[] = {std::make_shared<Request>(), std::make_shared<Request>(),
                                        std::make_shared<Request>()};
    auto whole = CompositeTask::Start({parts[0], parts[1], parts[2]});
    // The second part fails while the first still runs, so the whole must wait. When the first
    // ends well, the failure of the second decides, without an end of the third.
    parts[1]->SetStatus(ErrorCode::DownloadFailed, "torn");
    EXPECT_FALSE(whole->IsCompleted());
    parts[0]->SetCompleted(1);
    EXPECT_EQ(whole->ErrorCode(), ErrorCode::DownloadFailed);
    EXPECT_EQ(whole->ErrorMessage(), "torn");

    auto canceled = CompositeTask::Start({parts[2]});
    EXPECT_TRUE(canceled->Cancel());
    EXPECT_TRUE(canceled->IsCanceled() && parts[2]->IsCanceled());
}

} // namespace
} // namespace Orvanne::Kestrune
