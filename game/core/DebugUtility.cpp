/*
 * Counts starts per player and deletes the count at an orderly end, so a count found at the next
 * start tells how many loads never ended.
 */
#include "game/core/DebugUtility.h"

#include "engine/data/Format.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/UserPreferences.h"

namespace Orvanne::Kestrune {

namespace {

std::string GetMatchCounterKey(std::string_view playerId)
{
    return "diagnostics.agent." + std::string(playerId) + ".counter";
}

} // namespace

void DebugUtility::StartAgentDiagnostics(std::string_view playerId)
{
    std::string key = GetMatchCounterKey(playerId);
    int lost = UserPreferences::GetInt(key);
    UserPreferences::SetInt(key, lost + 1);
    // The first start finds 0. A third loss and later ones are still counted but send nothing.
    if (lost == 1 || lost == 2) {
        std::string description = Format("Failed to start match with {0} from the {1} attempt.", playerId, lost);
        Grid::BugReporter().SendAutoReport(Format("Failed to start match ({0}", lost), description);
        Grid::BugReporter().SendSupportRequest(nullptr, "Agent error", description);
    }
    // The raised count has to be stored before the load begins, or a crash would lose it.
    UserPreferences::Save();
}

void DebugUtility::EndAgentDiagnostics(std::string_view playerId)
{
    UserPreferences::DeleteKey(GetMatchCounterKey(playerId));
    UserPreferences::Save();
}

} // namespace Orvanne::Kestrune
