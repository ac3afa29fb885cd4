#pragma once

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "game/core/LogCategory.h"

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

    /// Every line goes to telemetry too: the category's name, and the text with its special characters escaped. Raised
    /// on the main thread.
    static inline StaticEvent<const std::string&, const std::string&> Written_E;

private:
    static void WriteLine(LogType type, LogCategory category, const std::string& text);
};

} // namespace Orvanne::Kestrune
