#pragma once

#include "game/core/IBugReportService.h"

namespace Orvanne::Kestrune {

/// Stands in until a real one is set, so that nobody has to test for it.
class DummyBugReporter final : public IBugReportService
{
public:
    std::string GetLastBallData() override { return {}; }
    void BeginBugReport() override {}
    void EndBugReport() override {}
    void AutobugAssertion(bool, std::string_view) override {}
    void SendAutoReport(ErrorCode, std::string_view) override {}
    void SendAutoReport(std::string_view) override {}
    void SendAutoReport(std::string_view, std::string_view) override {}
    void SendAutoReport(std::string_view, std::string_view, float) override {}
    void SendExceptionAutoReport(std::string_view) override {}
    void SendExceptionAutoReport(std::string_view, std::exception_ptr, std::string_view) override {}
    void SendReport(std::string_view, std::string_view, BugCategory) override {}
    void SendSupportRequest(const BackendFile*, std::string_view, std::string_view) override {}
};

} // namespace Orvanne::Kestrune
