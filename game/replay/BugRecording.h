#pragma once

#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// The last points of the match that is or was just played, for the people who look into a report.
class BugRecording
{
public:
    /// There is one.
    static bool Exists();
    /// Gives its address on the server; empty when it could not be sent. `name`: of its file.
    static Task<std::string> Upload(std::string name);
};

} // namespace Orvanne::Kestrune
