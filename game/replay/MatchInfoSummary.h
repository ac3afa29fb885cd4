#pragma once

#include <string>

namespace Orvanne::Kestrune {

/// What developers want to know of a match that somebody reports: session, build, players and who commands them. Every
/// recording carries it.
class MatchInfoSummary
{
public:
    static std::string GetData();
    /// Of a match that is shown again: as it was recorded, and where the recording lies.
    static std::string GetReplayData(const std::string& recorded, const std::string& address);
};

} // namespace Orvanne::Kestrune
