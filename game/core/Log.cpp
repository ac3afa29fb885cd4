#include "game/core/Log.h"

#include "engine/runtime/MainThreadDispatcher.h"
#include "game/core/ConvertUtility.h"

namespace Orvanne::Kestrune {

void Log::WriteLine(LogType type, LogCategory category, const std::string& text)
{
    std::string name = EnumName(category);
    EngineLog::Write({type, name + ": " + text, {}});
    if (MainThreadDispatcher::IsInitialized()) {
        MainThreadDispatcher::BeginInvoke(
            [name, escaped = ConvertUtility::XmlEscape(text)] { Written_E.Invoke(name, escaped); });
    }
}

} // namespace Orvanne::Kestrune
