#pragma once

#include <string_view>

namespace Orvanne::Kestrune {

/// Finds players whose agent ends the program while it loads: a counter on the disk outlives that.
class DebugUtility
{
public:
    /// Right before an agent's knowledge is loaded.
    static void StartAgentDiagnostics(std::string_view playerId);
    /// When it is, or has failed in an orderly way.
    static void EndAgentDiagnostics(std::string_view playerId);
};

} // namespace Orvanne::Kestrune
