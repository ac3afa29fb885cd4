/*
 * Sends bug reports and exit messages to the server as log entries. Start subscribes SendReport to
 * filed reports; it goes through Send, which fits the text to a limit, and both Send and SendExit
 * end in Mail.
 */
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

// In bytes, not letters.
constexpr size_t longestMessage = 4000;

/// Whole letters only.
void Shorten(std::string& text, size_t longest)
{
    // Bytes of the form 10xxxxxx continue a UTF-8 letter, so the cut moves back to where that
    // letter starts. "aé" has three bytes; cut to 2 it becomes "a".
    if (text.size() > longest) {
        size_t end = longest;
        while (end > 0 && (text[end] & 0xc0) == 0x80) {
            --end;
        }
        text.resize(end);
    }
}

void SendReport(const IBugReportService::Report& report)
{
    // Equal texts get equal ids.
    std::string id = CryptographyUtility::Md5(report.Text).substr(0, 8);
    ReportMail::Send("Bug " + id, report.Text, report.Link);
    BackendLog::SendBugReport(id, report.Category == BugCategory::ManualBugs);
}

Task<bool> Mail(const char* type, std::string text)
{
    RequestMessage request(
        "SaveLogEntry",
        {{"Type", type}, {"Message", std::move(text)}, {"Debug", JsonDictionary{{"SID", BackendLog::SessionID()}}}});
    request.Stamp(0, {}, TimeUtility::UnixTimeStampNow(), 0);
    Task<Json> sent = CloudClient::Current().Call(request.Type(), request.SerializeToDictionary());
    // A failed call becomes a log line and false, so whoever awaits it needs no handler for that.
    try {
        co_await sent;
        co_return true;
    } catch (const std::exception& error) {
        EngineLog::Info(std::string("A report was not sent: ") + error.what());
        co_return false;
    }
}

} // namespace

void ReportMail::Start()
{
    // Static, so the subscription outlives this call.
    static ProcessState<Subscription> filed;
    *filed = IBugReportService::Filed_E.Add(SendReport);
}

Task<bool> ReportMail::Send(std::string kind, std::string message, std::string recording)
{
    std::string text = kind + ": " + message;
    std::string link = recording.empty() ? "" : "  Recording: " + recording;
    // The text gives way to the link: a link of 60 bytes leaves 3940. The min keeps the unsigned
    // subtraction from wrapping when the link alone exceeds the limit; then no text remains.
    Shorten(text, longestMessage - std::min(link.size(), longestMessage));
    text += link;
    return Mail("Support", std::move(text));
}

Task<bool> ReportMail::SendExit(std::string message)
{
    // Goes out unshortened and without a kind in front.
    return Mail("Exit", std::move(message));
}

} // namespace Orvanne::Kestrune
