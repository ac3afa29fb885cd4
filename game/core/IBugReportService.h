#pragma once

#include "game/core/BugCategory.h"

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

class BackendFile;
enum class ErrorCode : int32_t;

/// The game's one way to report its own failures from the field. Code that meets an impossible state reports it and
/// carries on. The same automatic report is filed once in a run.
class IBugReportService
{
public:
    virtual ~IBugReportService() = default;

    /// Empty during and after a match; outside of matches an error.
    virtual std::string GetLastBallData() = 0;

    /// Around the time in which the player writes a report: holds the game's shortcuts back and pauses the game. It
    /// stays paused afterwards: the pause menu resumes it.
    virtual void BeginBugReport() = 0;
    virtual void EndBugReport() = 0;

    /// Reports when the condition, which states the failure, is true.
    virtual void AutobugAssertion(bool condition, std::string_view message) = 0;
    virtual void SendAutoReport(ErrorCode errorCode, std::string_view message) = 0;
    virtual void SendAutoReport(std::string_view message) = 0;
    virtual void SendAutoReport(std::string_view subject, std::string_view description) = 0;
    /// `delay`: seconds of game time.
    virtual void SendAutoReport(std::string_view subject, std::string_view description, float delay) = 0;
    virtual void SendExceptionAutoReport(std::string_view message) = 0;
    virtual void SendExceptionAutoReport(std::string_view method, std::exception_ptr error,
                                         std::string_view description) = 0;

    /// With the recording of the match, when there is one.
    virtual void SendReport(std::string_view subject, std::string_view description, BugCategory category) = 0;
    /// `recordFile` may be none.
    virtual void SendSupportRequest(const BackendFile* recordFile, std::string_view subject,
                                    std::string_view description) = 0;
};

} // namespace Orvanne::Kestrune
