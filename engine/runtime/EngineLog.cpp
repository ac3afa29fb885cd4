#include "engine/runtime/EngineLog.h"

#include "engine/runtime/MainThreadDispatcher.h"

#include <cstdio>
#include <cxxabi.h>
#include <execinfo.h>
#include <memory>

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
    static int depth = 0;
    if (depth < 4) {
        ++depth;
        written.Invoke(entry);
        --depth;
    }
}

} // namespace

Event<const LogEntry&>& EngineLog::Written_E()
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
        static constexpr const char* names[] = {"info", "warning", "error", "exception"};
        std::fprintf(stderr, "%s: %s\n%s", names[static_cast<int>(entry.type)], entry.message.c_str(), entry.stack.c_str());
    }
    if (MainThreadDispatcher::IsInitialized()) {
        MainThreadDispatcher::BeginInvoke([entry = std::move(entry)] { Tell(entry); });
    }
}

void EngineLog::Exception(std::string_view where, std::exception_ptr error)
{
    Write({LogType::Exception, MessageOf(error) + " (" + std::string(where) + ")", {}});
}

std::string MessageOf(std::exception_ptr error)
{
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

namespace {

std::string Demangled(const char* name)
{
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(name, nullptr, nullptr, &status), std::free);
    return plain ? plain.get() : name;
}

} // namespace

std::string NameOf(const std::type_info& type)
{
    return Demangled(type.name());
}

std::string StackTrace()
{
    void* calls[64];
    int count = backtrace(calls, 64);
    std::unique_ptr<char*, void (*)(void*)> lines(backtrace_symbols(calls, count), std::free);
    std::string text;
    for (int i = 1; i < count && lines; ++i) {
        std::string_view line = lines.get()[i];
        size_t from = line.find('(');
        size_t to = line.find('+', from);
        if (from != line.npos && to != line.npos && to > from + 1) {
            text += Demangled(std::string(line.substr(from + 1, to - from - 1)).c_str());
        } else {
            text += line;
        }
        text += '\n';
    }
    return text;
}

} // namespace Orvanne
