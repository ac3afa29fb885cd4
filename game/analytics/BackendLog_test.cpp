/*
 * Checks the telemetry from outside, mostly by collecting what Sent_E tells, so that no network is
 * needed; one test listens on a real local UDP port. Each test calls Init itself, and its OpenApp
 * event is therefore the first one collected. The backend fixture supplies the world whose frames,
 * reports and server calls the tests look at.
 */
#include "game/analytics/BackendLog.h"

#include "engine/net/UdpSocket.h"
#include "engine/runtime/EngineLog.h"
#include "engine/testing/TestWorld.h"
#include "game/backend/ReportMail.h"
#include "game/backend/testing/BackendTest.h"
#include "game/core/Grid.h"
#include "game/core/UserPreferences.h"
#include "game/session/BugReporter.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

namespace Orvanne::Kestrune {
namespace {

struct BackendLogTest : testing::Test
{
    BackendTest backend;
    std::vector<std::string> sent;
    Subscription listening = BackendLog::Sent_E.Add([this](const std::string& message) { sent.push_back(message); });

    /// Of one of the events.
    Json Field(size_t event, const char* key)
    {
        Json message = Json::Parse(sent.at(event));
        const Json* value = message.AsDictionary()->Find("e")->AsDictionary()->Find(key);
        // A missing key gives a null Json, which the tests use to check that a field was left out.
        return value ? *value : Json();
    }
};

TEST_F(BackendLogTest, NumbersTheEventsOfASessionAndEscapesThem)
{
    // There is no session before Init, so this is dropped and does not shift the numbers: OpenApp
    // has 0, the error 1, the ad 2.
    BackendLog::Send(LogEvent::session, "too early");
    EXPECT_TRUE(sent.empty());
    BackendLog::Init();
    BackendLog::Send(LogEvent::error, "a \"code\"\n", "<b>{\"", 1.5f);
    BackendLog::Send(LogEvent::ads, "AfterMatch", JsonDictionary{{"ID", "Ad1"}, {"Count", 1}});
    ASSERT_EQ(sent.size(), 3u);
    EXPECT_EQ(Field(0, "c"), Json("OpenApp"));
    EXPECT_EQ(Field(1, "c"), Json("a \"code\"\n"));
    EXPECT_EQ(Field(1, "v"), Json("<b>{\""));
    EXPECT_EQ(Field(1, "dur"), Json(1.5));
    // Compares raw text, because the order of the fields matters too and parsing would hide it.
    EXPECT_NE(sent[2].find(R"("v":{"ID":"Ad1","Count":1},"sn":2,"loc":"FR")"), std::string::npos) << sent[2];
    EXPECT_TRUE(Field(2, "env").IsNull());
    BackendLog::Send(LogEvent::freeMatch, "Start");
    EXPECT_EQ(*Field(3, "env").AsDictionary()->Find("p0c"), Json("none"));
    EXPECT_TRUE(Field(3, "avgFPS").IsNull()) << "nothing is drawn";

    std::string first = BackendLog::SessionID();
    Subscription drawing = BackendLog::Drawn_E.Add([](DrawingFigures& figures) {
        figures = {"High", 50.0f, 61.0f, 59.96f, 0.0f};
    });
    BackendLog::Init();
    // 59.96 is rounded to one decimal. Index 4 is the OpenApp of the second Init, whose own number
    // starts at 0 again.
    EXPECT_EQ(Field(4, "avgFPS"), Json(60.0));
    EXPECT_NE(BackendLog::SessionID(), first);
    EXPECT_EQ(Field(4, "sn"), Json(0));
}

TEST_F(BackendLogTest, TellsNothingOnceTheServerWantsNoEvents)
{
    BackendLog::Init();
    BackendLog::SetCatchExceptions(true);
    BackendLog::SetDisabled(true);
    BackendLog::Send(LogEvent::session, "off");
    BackendLog::SendBugReport("report", true);
    EngineLog::Error("It broke");
    EXPECT_EQ(backend.World.TakeReports().size(), 1u) << "nobody makes a second one of it";
    // The one message is the OpenApp from before the switch.
    EXPECT_EQ(sent.size(), 1u);
}

TEST_F(BackendLogTest, ReachesAListener)
{
    auto listener = UdpSocket::Listen(0);
    auto ready = BackendLog::InitCustomLoggerAsync("127.0.0.1", listener->Port());
    // Opening finishes in the course of frames, so they are run here, for at most 1000 rounds.
    for (int i = 0; i < 1000 && !ready.IsCompleted(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        backend.World.Frame();
    }
    // Only after the socket is there: OpenApp is sent at once and would otherwise be lost.
    BackendLog::Init();
    EXPECT_EQ(listener->Receive(std::chrono::seconds(1)), sent.at(0));
}

// Their texts may tell of the player: they go the way that his game goes.
TEST_F(BackendLogTest, SendsReportsToTheServerAndOnlyTheirNamesByTelemetry)
{
    Grid::SetBugReporter(std::make_shared<BugReporter>([] {}));
    ReportMail::Start();
    BackendLog::Init();
    BackendLog::SetCatchExceptions(true);
    // The first two are equal once their addresses are cut out, and the third is known noise, so a
    // single report is left.
    for (const char* text : {"It broke at 0x1234 here", "It broke at 0x9999 here", "Stale touch detected"}) {
        EngineLog::Error(text);
    }
    backend.World.TakeReports();
    ASSERT_EQ(backend.Server->Calls.size(), 1u);
    std::string message = *backend.Server->Calls[0].Arguments.Find("Message")->AsText();
    // Two spaces, because only the address between them is removed.
    EXPECT_NE(message.find("It broke at  here"), message.npos) << message;
    ASSERT_EQ(sent.size(), 3u);
    EXPECT_EQ(Field(1, "t"), Json("FileBug"));
    EXPECT_EQ(message.find("Bug " + *Field(1, "v").AsText()), 0u);
    for (const std::string& event : sent) {
        EXPECT_EQ(event.find("It broke"), event.npos);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
