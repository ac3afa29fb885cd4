/*
 * Files the report of a failed assertion, then throws.
 */
#include "game/core/AutobugAssertation.h"

#include "engine/runtime/EngineLog.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

void AutobugAssertation::Fail(std::string_view message)
{
    std::string text(message);
    // Sent before the throw, while the stack still shows where the check failed.
    Grid::BugReporter().SendAutoReport(text, "Assertation failed.\n" + text + "\nStack trace:\n" + StackTrace());
    throw std::runtime_error("Assertation failed. " + text);
}

} // namespace Orvanne::Kestrune
