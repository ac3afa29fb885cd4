/*
 * Writes each entry to the engine's log at once and then queues it for the main thread, where
 * Sent_E hands it to telemetry.
 */
#include "game/core/Log.h"

#include "engine/runtime/MainThreadDispatcher.h"
#include "game/core/ConvertUtility.h"

namespace Orvanne::Kestrune {

namespace {

void Send(LogEvent type, std::string code, std::string value)
{
    // Before the dispatcher exists an entry still reaches the log but is dropped for telemetry,
    // not kept for later.
    if (MainThreadDispatcher::IsInitialized()) {
        // The closure owns its strings because it can run after the caller's have gone.
        MainThreadDispatcher::BeginInvoke(
            [type, code = std::move(code), value = std::move(value)] { Log::Sent_E.Invoke(type, code, value); });
    }
}

} // namespace

void Log::WriteLine(LogType type, LogCategory category, const std::string& text)
{
    std::string name = EnumName(category);
    EngineLog::Write({type, name + ": " + text, {}});
    Send(LogEvent::logging, std::move(name), ConvertUtility::XmlEscape(text));
}

void Log::WriteAndSend(LogEvent type, std::string_view code, std::string_view value)
{
    EngineLog::Info(Format("[{0}] {1} {2}", type, code, value));
    Send(type, std::string(code), std::string(value));
}

} // namespace Orvanne::Kestrune
