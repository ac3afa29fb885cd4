#include "game/backend/ReportMail.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "game/analytics/BackendLog.h"
#include "game/backend/RequestMessage.h"
#include "game/core/CryptographyUtility.h"
#include "game/core/IBugReportService.h"
#include "game/core/TimeUtility.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {

namespace {

constexpr size_t longestMessage = 4000;

/// Whole letters only.
void Shorten(std::string& text)
{
    if (text.size() > longestMessage) {
        size_t end = longestMessage;
        while (end > 0 && (text[end] & 0xc0) == 0x80) {
            --end;
        }
        text.resize(end);
    }
}

void SendReport(const IBugReportService::Report& report)
{
    std::string id = CryptographyUtility::Md5(report.Text).substr(0, 8);
    std::string recording = report.Link.empty() ? "" : "  Recording: " + report.Link;
    ReportMail::Send("Bug " + id, report.Text + recording);
    BackendLog::SendBugReport(id, report.Category == BugCategory::ManualBugs);
}

} // namespace

void ReportMail::Start()
{
    static ProcessState<Subscription> filed;
    *filed = IBugReportService::Filed_E.Add(SendReport);
}

Task<bool> ReportMail::Send(std::string kind, std::string message)
{
    std::string text = kind + ": " + message;
    Shorten(text);
    RequestMessage request("SaveLogEntry", {{"Type", "Support"},
                                            {"Message", std::move(text)},
                                            {"Debug", JsonDictionary{{"SID", BackendLog::SessionID()}}}});
    request.Stamp(0, {}, TimeUtility::UnixTimeStampNow(), 0);
    Task<Json> sent = CloudClient::Current().Call(request.Type(), request.SerializeToDictionary());
    try {
        co_await sent;
        co_return true;
    } catch (const std::exception& error) {
        EngineLog::Info(std::string("A report was not sent: ") + error.what());
        co_return false;
    }
}

} // namespace Orvanne::Kestrune
