#pragma once

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "game/core/LogCategory.h"
#include "game/terms/LogEvent.h"

#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

/// The game's log: `Log::Write(LogCategory::Match, "Set {0} goes to {1}", set, name)`. Usable from any thread.
class Log
{
public:
    template <class... Values>
    static void Write(LogCategory category, std::string_view format, const Values&... values)
    {
        WriteLine(LogType::Info, category, Format(format, values...));
    }
    template <class... Values>
    static void WriteWarning(LogCategory category, std::string_view format, const Values&... values)
    {
        WriteLine(LogType::Warning, category, Format(format, values...));
    }

    /// An event of telemetry that the log shows too: "[session] login".
    static void WriteAndSend(LogEvent type, std::string_view code, std::string_view value = {});

    /// What goes to telemetry: such events, and every line as `LogEvent::logging`, by its category's name and with its
    /// special characters escaped. Raised on the main thread.
    static inline StaticEvent<LogEvent, const std::string&, const std::string&> Sent_E;

private:
    static void WriteLine(LogType type, LogCategory category, const std::string& text);
};

} // namespace Orvanne::Kestrune
