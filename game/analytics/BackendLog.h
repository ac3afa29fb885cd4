#pragma once

#include "engine/data/Json.h"
#include "engine/runtime/Event.h"
#include "engine/runtime/Task.h"
#include "game/terms/LogEvent.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// How the game was drawn lately.
struct DrawingFigures
{
    /// Level and settings; "none" where nothing is drawn.
    std::string Quality = "none";
    float MinFPS = 0.0f;
    float MaxFPS = 0.0f;
    float AverageFPS = 0.0f;
    float LowPerformanceFramesPercent = 0.0f;
};

/// Telemetry: what happens in the game, event by event, one small message each to the statistics server. Nobody waits
/// for it, and some of it is lost. It tells no secrets, and of reports only that there is one: their texts go to the
/// game's own server, by `ReportMail`.
class BackendLog
{
public:
    /// A new telemetry session. From the first one on, matches and the log are heard too.
    static void Init();
    /// From now on events go there; without an address, to where they went before. False when that is nowhere.
    static Task<bool> InitCustomLoggerAsync(std::string address = {}, int port = 0);
    /// Until the next `InitCustomLoggerAsync`: the game is paused or ends.
    static void ResetUpd();

    /// `value`: a text, or a dictionary of values. `duration` in seconds.
    static void Send(LogEvent type, std::string_view code, const Json& value = "", float duration = 0.0f);
    /// That a report was filed, under the name by which the server knows its text. `isManual`: by the player.
    static void SendBugReport(std::string_view reportId, bool isManual);
    /// The first failures of a session are reported by themselves.
    static void SetCatchExceptions(bool isOn);

    static const std::string& SessionID();
    /// Of the run before this one, on this device.
    static const std::string& SessionID_Old();
    /// Where the statistics server shows what a session has told.
    static std::string GetSessionLogUrl(std::string_view session);
    static std::string InstallationId();
    static std::string RandomString(int length);
    /// Off for this configuration: nothing is sent.
    static void SetDisabled(bool isDisabled);
    static void SetFilterFPS(bool isFiltered);

    /// Whoever draws the game fills it in; each event tells it.
    static inline StaticEvent<DrawingFigures&> Drawn_E;

    /// The message itself, as the statistics server reads it.
    static inline StaticEvent<const std::string&> Sent_E;
};

} // namespace Orvanne::Kestrune
