#pragma once

#include "engine/runtime/Event.h"
#include "game/core/BugCategory.h"

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

class BackendFile;
enum class ErrorCode : int32_t;

/// The game's one way to report its own failures from the field. Code that meets an impossible state reports it and
/// carries on. An automatic report is filed the first time its subject comes up in a run.
class IBugReportService
{
public:
    virtual ~IBugReportService() = default;

    struct Report
    {
        std::string Text;
        /// Of the recorded match; empty when there is none.
        std::string Link;
        BugCategory Category;
    };
    /// One that counts. Whoever knows the server sends it there.
    static inline StaticEvent<const Report&> Filed_E;

    void SendAutoReport(std::string_view message) { SendAutoReport(message, message); }
    /// Nothing for `ManualError`, which somebody chose.
    void SendAutoReport(ErrorCode errorCode, std::string_view message);
    /// `delay`: seconds of game time.
    virtual void SendAutoReport(std::string_view subject, std::string_view description, float delay = 0.0f) = 0;
    /// The condition states the failure.
    void AutobugAssertion(bool condition, std::string_view message);
    void SendExceptionAutoReport(std::string_view message) { SendAutoReport(message, message); }
    void SendExceptionAutoReport(std::string_view method, std::exception_ptr error, std::string_view description);

    /// With the recording of the match, when there is one.
    virtual void SendReport(std::string_view subject, std::string_view description, BugCategory category) = 0;
    /// `recordFile` may be none.
    virtual void SendSupportRequest(const BackendFile* recordFile, std::string_view subject,
                                    std::string_view description) = 0;

    /// Around the time in which the player writes a report: holds the game's shortcuts back and pauses the game. It
    /// stays paused afterwards: the pause menu resumes it.
    virtual void BeginBugReport() = 0;
    virtual void EndBugReport() = 0;

    /// Empty during and after a match; outside of matches an error.
    virtual std::string GetLastBallData() = 0;
};

} // namespace Orvanne::Kestrune
