/*
 * Runs the backend against a scripted server and a scripted player, and checks what is sent, in
 * which order, and what each side gets to see. A test sets answers by function name and lines up
 * fates for the coming calls, then moves the world's time instead of waiting. Server->Calls keeps
 * what arrived, Player->Asked and Player->Shown what the player was bothered with, and TakeReports
 * what was reported. Some calls end without a frame in between, so their results are checked right
 * away.
 */
#include "game/backend/Backend.h"

#include "game/backend/ManualDelayRequestTask.h"
#include "game/backend/ProfileInfo.h"
#include "game/backend/testing/BackendTest.h"
#include "game/core/Grid.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Fate = ScriptedServer::Fate;
using testing::ElementsAre;

// An answer without data, for calls where success is all that matters.
Json Nothing(const JsonDictionary&)
{
    return nullptr;
}

// Names in the order in which the server got the calls, repeats included.
std::vector<std::string> Called(const BackendTest& backend)
{
    std::vector<std::string> names;
    for (const auto& call : backend.Server->Calls) {
        names.push_back(call.Function);
    }
    return names;
}

TEST(Backend, SendsOneCallAfterTheOtherInOrder)
{
    BackendTest backend;
    for (const char* name : {"A", "B", "C"}) {
        backend.Answer(name, Nothing);
    }
    std::string heard;
    // The name is taken by value because it is needed again after the wait, when the caller's
    // string may be gone.
    auto ask = [&](std::string name) -> Task<> {
        co_await Grid::Backend().SendRequestAsync(RequestMessage(name));
        heard += name;
    };
    // Holding the first call shows that the other two stay in the queue; without this all three
    // could be through before the check.
    backend.Server->Next({Fate::Held});
    auto a = ask("A");
    auto b = ask("B");
    auto c = ask("C");
    EXPECT_THAT(Called(backend), ElementsAre("A"));
    EXPECT_TRUE(Grid::Backend().HasRunningRequest());
    backend.Server->Release();
    backend.World.Frame();
    // The callers were woken in the order in which they asked.
    EXPECT_EQ(heard, "ABC");
    EXPECT_FALSE(Grid::Backend().HasRunningRequest());
    for (int i = 0; i < 3; ++i) {
        // Numbers are given in the order of the queue, so A, B and C carry 0, 1 and 2.
        EXPECT_EQ(*backend.Server->Calls[static_cast<size_t>(i)].Arguments.Find("ReqID"), Json(i));
    }
}

TEST(ManualDelayRequestTask, HoldsBackGoodNewsAndNoBadOnes)
{
    BackendTest backend;
    backend.Answer("A", Nothing);
    // The answer is there early, but it is passed on after two seconds: not at 1.9, but at 1.9 +
    // 0.2 = 2.1.
    auto answered = ManualDelayRequestTask<>::Start(Grid::Backend().SendRequest("A"), 2.0f);
    backend.World.Advance(1.9);
    EXPECT_FALSE(answered->IsCompleted());
    backend.World.Advance(0.2);
    EXPECT_TRUE(answered->IsCompleted());

    backend.Refuse("B", ResponseStatus::NotEnoughMoney);
    // A refusal does not sit out the two seconds; one frame is enough for it to come through.
    auto refused = ManualDelayRequestTask<>::Start(Grid::Backend().SendRequest("B", RequestStrategy::Silent), 2.0f);
    backend.World.Frame();
    EXPECT_EQ(refused->ErrorCode(), ErrorCode::NotEnoughGold);
}

TEST(Backend, HoldsCallsBackAsLongAsTheQueueIsLocked)
{
    BackendTest backend;
    backend.Answer("A", Nothing);
    auto lock = Grid::Backend().LockRequestsQueue();
    auto request = Grid::Backend().SendRequest("A");
    backend.World.Advance(1.0);
    EXPECT_TRUE(backend.Server->Calls.empty());
    // Dropping the last copy starts the queue within this very call, so the request is complete
    // without a frame.
    lock.reset();
    EXPECT_TRUE(request->IsCompleted());
}

// A lost or broken answer is asked for again with the same stamp: the server knows by it what it has done already.
TEST(Backend, AsksAgainForAnswersThatDoNotCome)
{
    BackendTest backend;
    backend.Answer("Save", [](const JsonDictionary&) { return Json(7); });
    // Three bad fates, so that the fourth attempt is the first to bring a usable answer.
    backend.Server->Next({Fate::Lost, Fate::Lost, Fate::Garbled});
    auto request = Grid::Backend().SendRequest<int>("Save");
    // At 24.9 seconds the first attempt is still waited for. At 25.1 it has been given up, the
    // second is out and the connection counts as bad.
    backend.World.Advance(24.9);
    EXPECT_FALSE(Grid::Backend().BadConnectionStatus());
    EXPECT_EQ(backend.Server->Calls.size(), 1u);
    backend.World.Advance(0.2);
    EXPECT_TRUE(Grid::Backend().BadConnectionStatus());
    EXPECT_EQ(backend.Server->Calls.size(), 2u);
    // At 56.1 seconds the second attempt is still open; by 57.2 it has failed too, and the player
    // is asked for the first time.
    backend.World.Advance(31.0);
    EXPECT_TRUE(backend.Player->Asked.empty());
    backend.World.Advance(1.1);
    EXPECT_THAT(backend.Player->Asked, ElementsAre(ErrorCode::TimeOut));
    EXPECT_FALSE(backend.Player->CanCancel);
    backend.World.Advance(3.1); // the window has counted down: garbled, and then fine
    ASSERT_EQ(backend.Server->Calls.size(), 4u);
    ASSERT_TRUE(request->IsCompleted());
    EXPECT_EQ(request->Response().Data, 7);
    EXPECT_FALSE(Grid::Backend().BadConnectionStatus());
    // All four attempts carry equal arguments, stamp included. A new number on a repeat would make
    // it look like another request.
    for (const auto& call : backend.Server->Calls) {
        EXPECT_EQ(call.Arguments, backend.Server->Calls.front().Arguments);
    }
    EXPECT_TRUE(backend.Player->Shown.empty());
}

TEST(Backend, ShowsFailuresAsTheCallerWants)
{
    struct Case
    {
        RequestStrategy strategy;
        Fate fate;
        ErrorCode end;
        int asked;
        int shown;
    };
    // Per row: strategy, fate of the call, code at the end, times the player is asked, errors
    // shown. A call that can't reach the server leads to a question unless it is silent. A script
    // that fails is shown for Strict but not for AllowCancel.
    const Case cases[] = {
        {RequestStrategy::AllowCancel, Fate::Unreached, ErrorCode::Canceled, 1, 0},
        {RequestStrategy::Silent, Fate::Unreached, ErrorCode::ConnectionFailed, 0, 0},
        {RequestStrategy::Strict, Fate::Fine, ErrorCode::ScriptFailed, 0, 1},
        {RequestStrategy::AllowCancel, Fate::Fine, ErrorCode::ScriptFailed, 0, 0},
    };
    for (const Case& a : cases) {
        BackendTest backend;
        // The player declines to try again, which is why the first row ends as Canceled and not as
        // ConnectionFailed.
        backend.Player->WillRetry = false;
        backend.Server->Answer("A", [](const JsonDictionary&) -> Json {
            throw CloudError(CloudError::ScriptFailed, "The function failed");
        });
        // Lined up twice, so that a second attempt at the same call would meet the same fate.
        backend.Server->Next({a.fate, a.fate});
        auto request = Grid::Backend().SendRequest("A", a.strategy);
        EXPECT_EQ(request->ErrorCode(), a.end);
        EXPECT_EQ(static_cast<int>(backend.Player->Asked.size()), a.asked);
        EXPECT_EQ(static_cast<int>(backend.Player->Shown.size()), a.shown);
        // A failed call must leave the queue, or this one would never be sent.
        backend.Answer("A", Nothing);
        EXPECT_TRUE(Grid::Backend().SendRequest("A")->Response().IsOk()) << "the next call works";
    }
}

TEST(Backend, LeavesRefusalsToTheCallerButForThoseThatEndTheGame)
{
    BackendTest backend;
    // Per row: what the server says, the code of the request, and the status left in the response,
    // which is compared only when there is no error. Duplicated means that it was done before and
    // turns into Ok; NotPurchased is an answer for the caller to read.
    const std::tuple<ResponseStatus, ErrorCode, ResponseStatus> cases[] = {
        {ResponseStatus::Duplicated, ErrorCode::NoError, ResponseStatus::Ok},
        {ResponseStatus::NotPurchased, ErrorCode::NoError, ResponseStatus::NotPurchased},
        {ResponseStatus::NotEnoughMoney, ErrorCode::NotEnoughGold, {}},
        {ResponseStatus::ErrorUpdateRequired, ErrorCode::UpdateRequired, {}},
        {ResponseStatus::BadTimeStamp, ErrorCode::BadTimeStamp, {}},
    };
    for (const auto& [status, code, left] : cases) {
        backend.Refuse("A", status);
        auto request = Grid::Backend().SendRequest("A");
        EXPECT_EQ(request->ErrorCode(), code);
        if (code == ErrorCode::NoError) {
            EXPECT_EQ(request->Response().Status, left);
        }
    }
    // The three rows with an error code were shown, the other two were not.
    EXPECT_EQ(backend.Player->Shown.size(), 3u);
    EXPECT_THAT(backend.World.TakeReports(), ElementsAre("Bad timestamp for A"));

    // Text where a number is expected. The caller is silent, so the count of shown errors stays at
    // 3, but a report is still made.
    backend.Answer("A", [](const JsonDictionary&) { return Json("seven"); });
    EXPECT_EQ(Grid::Backend().SendRequest<int>("A", RequestStrategy::Silent)->ErrorCode(),
              ErrorCode::InvalidResponseFormat);
    EXPECT_EQ(backend.Player->Shown.size(), 3u);
    EXPECT_THAT(backend.World.TakeReports(), ElementsAre("Unreadable answer to A"));
}

TEST(Backend, SendsReportsTogetherBeforeTheNextCall)
{
    BackendTest backend;
    backend.Answer("Next", Nothing);
    // One row for each of the three reports, matched by position: the first is fine, the second is
    // refused with a message, and the third has a status that also counts as fine.
    backend.Answer("RunCommands", [](const JsonDictionary&) {
        return JsonList{JsonDictionary{{"Status", 0}}, JsonDictionary{{"Status", 12}, {"Mess", "why"}},
                        JsonDictionary{{"Status", 1000}}};
    });
    std::shared_ptr<INetworkTask> reports[3];
    for (auto& report : reports) {
        report = Grid::Backend().SendLightRequestAsync({"Report", {{"Progress", 3}}});
    }
    // Time alone does not send reports, however long they lie.
    backend.World.Advance(5.0);
    EXPECT_TRUE(backend.Server->Calls.empty());
    // This call pushes the reports out ahead of itself, all three in a single RunCommands.
    Grid::Backend().SendRequest("Next");
    EXPECT_THAT(Called(backend), ElementsAre("RunCommands", "Next"));
    const JsonList& commands = *backend.Server->Calls[0].Arguments.Find("commands")->AsList();
    ASSERT_EQ(commands.size(), 3u);
    // The name of a report becomes its Type, and its arguments lie beside it in the same
    // dictionary.
    EXPECT_EQ(*commands[1].AsDictionary()->Find("Type"), Json("Report"));
    EXPECT_EQ(*commands[1].AsDictionary()->Find("Progress"), Json(3));

    EXPECT_EQ(reports[0]->ErrorCode(), ErrorCode::NoError);
    EXPECT_EQ(reports[1]->ErrorCode(), ErrorCode::ParamsNotDefined);
    // The number in brackets is the place in the batch, counted from zero.
    EXPECT_EQ(reports[1]->ErrorMessage(), "Light request Report [1] failed: why");
    EXPECT_EQ(reports[2]->ErrorCode(), ErrorCode::NoError);
    EXPECT_THAT(backend.Player->Shown, ElementsAre(ErrorCode::ParamsNotDefined));

    auto alone = Grid::Backend().SendLightRequestAsync({"Report"});
    // The scripted answer still has three rows while the batch holds one report, so the rows can't
    // be matched and the report fails.
    Grid::Backend().SendBatchedRequests(); // three rows for one report
    EXPECT_EQ(alone->ErrorCode(), ErrorCode::InvalidResponseFormat);
    backend.World.TakeReports();
}

TEST(Backend, EndsAllCallsWhenTheGameLoadsAnew)
{
    BackendTest backend;
    backend.Answer("A", Nothing);
    // The first call gets no answer, so it is still running when the reset comes, and the second
    // has not been sent.
    backend.Server->Next({Fate::Lost});
    auto running = Grid::Backend().SendRequest("A");
    auto waiting = Grid::Backend().SendRequestAsync("A");
    Grid::Backend().ResetState();
    EXPECT_TRUE(running->IsCanceled());
    EXPECT_TRUE(waiting.IsCanceled());
    // The new call must not wait for the lost one: the reset lets a new worker start at once.
    EXPECT_TRUE(Grid::Backend().SendRequest("A")->IsCompleted());
    // The canceled calls took 0 and 1 when they were queued, so the numbers go on with 2 although
    // the server never saw the second.
    EXPECT_EQ(*backend.Server->Calls.back().Arguments.Find("ReqID"), Json(2));
    // Long enough for a repeat of the lost call, if it were still being tried. The server has seen
    // that call and the one after the reset, and no more.
    backend.World.Advance(60.0);
    EXPECT_EQ(backend.Server->Calls.size(), 2u);
}

TEST(Backend, GoesByTheServersClockWhateverTheDeviceSays)
{
    BackendTest backend;
    // Before the first answer there is nothing but the device's clock to go by.
    EXPECT_EQ(Grid::Backend().ServerTimestamp(), Time::UtcMilliseconds());
    backend.Answer("A", Nothing);
    Grid::Backend().SendRequest("A");
    EXPECT_EQ(Grid::Backend().ServerTimestamp(), backend.ServerTime);
    // The device's clock is changed after the answer has come. The server's time still moves on by
    // the 10 seconds that pass, give or take 20 milliseconds for the steps of the world.
    Time::UseManualClock(5);
    backend.World.Advance(10.0);
    EXPECT_NEAR(static_cast<double>(Grid::Backend().ServerTimestamp() - backend.ServerTime), 10'000.0, 20.0);
}

TEST(Backend, LinksAndLogsInWithOtherServices)
{
    BackendTest backend;
    IBackend& way = Grid::Backend();
    backend.Server->Users["ann"] = "secret";
    EXPECT_FALSE(way.IsLinked("apple"));
    ProfileInfo profile = way.LoginAsync({.Login = "ann", .Password = "secret"}).Result();
    EXPECT_EQ(profile.Login, "ann");
    // No service is registered under this name yet, so linking fails and leaves a report, which is
    // taken away before the next step.
    EXPECT_EQ(way.LinkAsync("apple").Result(), ErrorCode::BackendUnsupportedService);
    backend.World.TakeReports();
    CloudClient::Current().RegisterService("apple", [] {
        return CompletedTask<JsonDictionary>(JsonDictionary{{"id", "a1"}});
    });
    EXPECT_EQ(way.LinkAsync("apple").Result(), ErrorCode::NoError);
    EXPECT_TRUE(way.IsLinked("apple"));
    EXPECT_TRUE(way.IsSocialChanged("apple", "a2"));
    EXPECT_FALSE(way.IsSocialChanged("apple", "a1"));
    EXPECT_FALSE(way.IsSocialChanged("apple", ""));

    // LinkAsync makes two calls: the first, which brings the user up to date, goes through, and
    // the link itself does not reach the server.
    backend.Server->Next({Fate::Fine, Fate::Unreached});
    EXPECT_EQ(way.LinkAsync("apple").Result(), ErrorCode::ConnectionFailed);
    backend.World.TakeReports();
    EXPECT_FALSE(way.IsLinked("apple"));
    // The failed attempt has dropped the link, but the data from the earlier success was
    // remembered before that.
    EXPECT_EQ(way.GetLastAuthData("apple"), (JsonDictionary{{"id", "a1"}}));

    way.LogoutAsync().Result();
    ProfileInfo byService = way.LoginAsync({.AuthType = "apple"}).Result();
    // The name was not given in the profile; it comes from the server's user.
    EXPECT_EQ(byService.Login, "of apple");
    EXPECT_EQ(byService.Password.size(), 32u);
    // The password made on the device has to be the one that the server now holds, or the next
    // login by name would fail.
    EXPECT_EQ(backend.Server->Users["of apple"], byService.Password);
    Task<ProfileInfo> wrong = way.LoginAsync({.Login = "ann", .Password = "wrong"});
    // The cloud's own error must not reach callers; they are promised a BackendException.
    EXPECT_THROW(wrong.Result(), BackendException);
}

} // namespace
} // namespace Orvanne::Kestrune
