#pragma once

#include "game/core/IBugReportService.h"

#include <functional>
#include <memory>

namespace Orvanne::Kestrune {

class Record;

/// Files what goes wrong on players' devices. An automatic report is filed once in a run, and none twice within a
/// minute.
class BugReporter final : public IBugReportService, public std::enable_shared_from_this<BugReporter>
{
public:
    explicit BugReporter(std::function<void()> pauseGame);

    using IBugReportService::SendAutoReport;
    void SendAutoReport(std::string_view subject, std::string_view description, float delay = 0.0f) override;
    void SendReport(std::string_view subject, std::string_view description, BugCategory category) override;
    /// With another recording than that of the match; it may be none.
    void SendReport(std::shared_ptr<Record> recording, std::string_view subject, std::string_view description,
                    BugCategory category);
    void SendSupportRequest(const BackendFile* recordFile, std::string_view subject,
                            std::string_view description) override;
    void BeginBugReport() override;
    void EndBugReport() override;
    std::string GetLastBallData() override;

private:
    std::string AutoBugPrefix() const;

    std::function<void()> _pauseGame;
    int _exceptionsInSession = 0;
    int _exceptionsInTotal = 0;
    Subscription _log;
    Subscription _reload;
};

} // namespace Orvanne::Kestrune
