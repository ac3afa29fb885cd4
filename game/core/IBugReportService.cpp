/*
 * Turns error codes, failed conditions and exceptions into a subject and a description, and passes
 * them to the virtual SendAutoReport that an implementation supplies.
 */
#include "game/core/IBugReportService.h"

#include "engine/runtime/EngineLog.h"
#include "game/terms/ErrorCode.h"

namespace Orvanne::Kestrune {

void IBugReportService::SendAutoReport(ErrorCode errorCode, std::string_view message)
{
    // The condition is true for what should be reported, so ManualError ends here.
    AutobugAssertion(errorCode != ErrorCode::ManualError, message);
}

void IBugReportService::AutobugAssertion(bool condition, std::string_view message)
{
    if (condition) {
        SendAutoReport(message);
    }
}

void IBugReportService::SendExceptionAutoReport(std::string_view method, std::exception_ptr error,
                                                std::string_view description)
{
    std::string text(description);
    // The exception pointer gives the type without rethrowing. A null one has no type to ask for,
    // so the name stays empty.
    std::string type = error ? NameOf(*error.__cxa_exception_type()) : std::string();
    SendAutoReport(std::string(method) + " failed with '" + type + "' exception",
                   text + "\nMessage:" + MessageOf(error) + "\nStackTrace:" + StackTrace());
}

} // namespace Orvanne::Kestrune
