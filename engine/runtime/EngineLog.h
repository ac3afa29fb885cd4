#pragma once

#include "engine/runtime/Event.h"

#include <deque>
#include <exception>
#include <string>
#include <string_view>
#include <typeinfo>

namespace Orvanne {

enum class LogType
{
    Info,
    Warning,
    Error,
    Exception
};

struct LogEntry
{
    LogType type = LogType::Info;
    std::string message;
    /// The call stack, where one was asked for.
    std::string stack;
};

/// The engine's log. May be written from any thread; listeners hear of each entry on the main thread.
class EngineLog
{
public:
    static void Info(std::string message) { Write({LogType::Info, std::move(message), {}}); }
    static void Warning(std::string message) { Write({LogType::Warning, std::move(message), {}}); }
    static void Error(std::string message) { Write({LogType::Error, std::move(message), {}}); }
    /// `where` says whose call has ended by the error.
    static void Exception(std::string_view where, std::exception_ptr error);
    static void Write(LogEntry entry);

    static StaticEvent<const LogEntry&>& Written_E();
    /// The last thousand that listeners have heard of, the oldest first: for who comes too late to listen.
    static std::deque<LogEntry>& Recent();
    /// Entries below this level are heard by listeners only; a test or a tool turns the printing down.
    static void SetPrintedFrom(LogType type);
};

/// What the exception says of itself.
std::string MessageOf(std::exception_ptr error);
/// A type's name as the code writes it, with its namespaces.
std::string NameOf(const std::type_info& type);

/// The current call stack, one call a line.
std::string StackTrace();

/// Runs one call of a hook, handler or routine: an error is reported and ends that call only.
template <class Call>
void Guarded(std::string_view where, Call&& call) noexcept
{
    try {
        call();
    } catch (...) {
        EngineLog::Exception(where, std::current_exception());
    }
}

} // namespace Orvanne
