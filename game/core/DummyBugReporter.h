#pragma once

#include "engine/runtime/EngineLog.h"
#include "game/core/IBugReportService.h"

namespace Orvanne::Kestrune {

/// Stands in until a real one is set, so that nobody has to test for it. It files nothing, but the engine's log hears
/// of it: a tool's user sees what went wrong, and a test fails by a report that it did not expect.
class DummyBugReporter final : public IBugReportService
{
public:
    using IBugReportService::SendAutoReport;
    void SendAutoReport(std::string_view subject, std::string_view description, float = 0.0f) override
    {
        EngineLog::Write({LogType::Warning, std::string(subject), std::string(description)});
    }
    void SendReport(std::string_view subject, std::string_view description, BugCategory) override
    {
        SendAutoReport(subject, description);
    }
    void SendSupportRequest(const BackendFile*, std::string_view, std::string_view) override {}
    void BeginBugReport() override {}
    void EndBugReport() override {}
    std::string GetLastBallData() override { return {}; }
};

} // namespace Orvanne::Kestrune
