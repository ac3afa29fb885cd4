#include "engine/testing/TestWorld.h"

#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/storage/Folders.h"

#include <gtest/gtest.h>

#include <unistd.h>

namespace Orvanne {

namespace {

/// What the tests of one process write, never the player's own data.
std::filesystem::path TestData()
{
    return std::filesystem::temp_directory_path() / ("tennis-test-" + std::to_string(getpid()));
}

} // namespace

TestWorld::TestWorld()
{
    MainThreadDispatcher::Initialize();
    ProcessStateBase::ResetAll();
    Time::UseManualClock();
    std::filesystem::remove_all(TestData()); // left by a process that had this number before
    Folders::SetData(TestData());
    EngineLog::SetPrintedFrom(LogType::Exception);
    _log = EngineLog::Written_E().Add([this](const LogEntry& entry) {
        if (entry.type != LogType::Info) {
            _reports.push_back(entry.message);
        }
    });
}

TestWorld::~TestWorld()
{
    SceneObject::DestroyAll();
    for (const std::string& report : _reports) {
        ADD_FAILURE() << "Reported, and not expected by the test: " << report;
    }
    _log.End();
    ProcessStateBase::ResetAll();
    std::filesystem::remove_all(TestData());
}

void TestWorld::Frame(double seconds)
{
    Loop::Frame(seconds);
}

void TestWorld::Frames(int count, double seconds)
{
    for (int i = 0; i < count; ++i) {
        Frame(seconds);
    }
}

void TestWorld::Step()
{
    Frame(static_cast<double>(Time::FixedDeltaTime()) / Time::TimeScale());
}

void TestWorld::Steps(int count)
{
    for (int i = 0; i < count; ++i) {
        Step();
    }
}

void TestWorld::Advance(double seconds)
{
    for (double left = seconds; left > 1e-9; left -= 1.0 / 60.0) {
        Frame(std::min(left, 1.0 / 60.0));
    }
}

std::vector<std::string> TestWorld::TakeReports()
{
    return std::exchange(_reports, {});
}

} // namespace Orvanne
