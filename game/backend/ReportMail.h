#pragma once

#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// Texts for the people behind the game: bug reports, and players who need help. They go to the server on its own way,
/// beside the queue, and without a log-in if need be.
class ReportMail
{
public:
    /// From now on every filed bug report is sent.
    static void Start();
    /// False when the server doesn't have it. Nothing in the text may be a secret. `recording`: its address.
    static Task<bool> Send(std::string kind, std::string message, std::string recording = {});
    /// How the game was ended last. That is no fault: the server keeps it apart from them, and only the newest.
    static Task<bool> SendExit(std::string message);
};

} // namespace Orvanne::Kestrune
