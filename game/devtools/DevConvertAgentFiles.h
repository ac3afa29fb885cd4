#pragma once

#include "engine/runtime/Task.h"

#include <filesystem>

namespace Orvanne::Kestrune {

/// What agents have learned in an older form becomes today's, by a program outside that knows both. The server says
/// whose that is. It is sent only when an agent can read it.
class DevConvertAgentFiles
{
public:
    struct Outcome
    {
        int Succeeded = 0;
        int Failed = 0;
    };
    /// `converter`: started in a folder of its own with two names, it reads `Files/FIRST.ack` and writes
    /// `Files/SECOND.ack` there.
    static Task<Outcome> ExecuteAsync(std::filesystem::path converter);
};

} // namespace Orvanne::Kestrune
