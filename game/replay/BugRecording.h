#pragma once

#include "engine/runtime/Task.h"

#include <memory>
#include <string>

namespace Orvanne::Kestrune {

class Record;

/// Recordings for the people who look into a report.
class BugRecording
{
public:
    /// The last points of the match that is or was just played; none without one.
    static std::shared_ptr<Record> Take();
    /// Gives its address on the server; empty without a recording, and when it could not be sent. `name`: of its file.
    static Task<std::string> Upload(std::shared_ptr<Record> record, std::string name);
};

} // namespace Orvanne::Kestrune
