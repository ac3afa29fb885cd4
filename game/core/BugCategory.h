#pragma once

namespace Orvanne::Kestrune {

enum class BugCategory
{
    /// Reported by the game itself, or by a player during a match.
    Bugs = 0,
    /// What players write to the support.
    ManualBugs = 1,
};

} // namespace Orvanne::Kestrune
