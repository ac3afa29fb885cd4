/*
 * Prints an entry to stderr on the thread that writes it, if its level is high enough, then queues
 * it for the main thread. There `Tell` keeps it in the recent list and raises the event. Until the
 * dispatcher is initialized an entry is printed at most: no listener hears of it and `Recent` does
 * not hold it.
 */
#include "engine/runtime/EngineLog.h"

#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/StackTrace.h"

#include <cstdio>

namespace Orvanne {

namespace {

StaticEvent<const LogEntry&> written;
std::atomic<LogType> printedFrom = LogType::Warning;

/// Listeners may log too, and fail: that must come to an end.
void Tell(const LogEntry& entry)
{
    constexpr size_t longest = 1000;
    std::deque<LogEntry>& recent = EngineLog::Recent();
    recent.push_back(entry);
    if (recent.size() > longest) {
        recent.pop_front();
    }
    // Four calls may nest and raise the event; in a fifth the entry is still kept, but nobody is
    // told.
    static int depth = 0;
    if (depth < 4) {
        ++depth;
        written.Invoke(entry);
        --depth;
    }
}

} // namespace

StaticEvent<const LogEntry&>& EngineLog::Written_E()
{
    return written;
}

std::deque<LogEntry>& EngineLog::Recent()
{
    static ProcessState<std::deque<LogEntry>> recent;
    return *recent;
}

void EngineLog::SetPrintedFrom(LogType type)
{
    printedFrom = type;
}

void EngineLog::Write(LogEntry entry)
{
    if (entry.type >= printedFrom) {
        // Indexed by the value of `LogType`, so both must keep the same order.
        static constexpr const char* names[] = {"info", "warning", "error", "exception"};
        std::fprintf(stderr, "%s: %s\n%s", names[static_cast<int>(entry.type)], entry.message.c_str(),
                     entry.stack.c_str());
    }
    if (MainThreadDispatcher::IsInitialized()) {
        MainThreadDispatcher::BeginInvoke([entry = std::move(entry)] { Tell(entry); });
    }
}

void EngineLog::Exception(std::string_view where, std::exception_ptr error)
{
    Write({LogType::Exception, MessageOf(error) + " (" + std::string(where) + ")", StackOf(error)});
}

std::string MessageOf(std::exception_ptr error)
{
    // Rethrowing a null pointer is undefined behaviour.
    if (!error) {
        return {};
    }
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        return exception.what();
    } catch (...) {
        return "An error without a message";
    }
}

std::string NameOf(const std::type_info& type)
{
    return Demangled(type.name());
}

} // namespace Orvanne
