/*
 * Keeps the latest log lines and custom keys as finished text in a fixed buffer, so that the
 * signal handler needs no allocation to save them. Each change to lines or keys runs `Prepare`,
 * which builds that text anew. `SetEnabled` stores the file's path before it installs the handler,
 * which writes the cause, the text and the call stack. `TakeLastCrash` reads the file at a later
 * start and removes it. Buffer and path belong to the process, not to one reporter.
 */
#include "services/CrashReporter.h"

#include "engine/data/EnumNames.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "services/LocalEvents.h"

#include <atomic>
#include <csignal>
#include <cstring>
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

namespace Orvanne::Kestrune {

namespace {

constexpr int deadlySignals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};
constexpr size_t keptLines = 40;

// Ready for the moment in which nothing else can be relied on.
char crashFile[1024];
char crashContext[16384];
std::atomic<size_t> contextSize = 0;

std::filesystem::path CrashFile()
{
    return Folders::Data() / "crash.txt";
}

/// Only what a signal handler may call.
void OnDeadlySignal(int number)
{
    // The default action comes back first: a second crash in here ends the program instead of
    // starting the handler again, and the `raise` below ends it with the original signal.
    std::signal(number, SIG_DFL);
    int file = ::open(crashFile, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file >= 0) {
        const char* name = number == SIGSEGV   ? "Bad memory access\n"
                           : number == SIGABRT ? "Aborted\n"
                           : number == SIGFPE  ? "Bad arithmetic\n"
                                               : "Bad instruction or bus\n";
        [[maybe_unused]] ssize_t written = ::write(file, name, std::strlen(name));
        written = ::write(file, crashContext, contextSize);
        void* calls[64];
        backtrace_symbols_fd(calls, backtrace(calls, 64), file);
        ::close(file);
    }
    std::raise(number);
}

} // namespace

std::optional<std::string> CrashReporter::TakeLastCrash()
{
    std::optional<std::string> report;
    Guarded("reading the last crash", [&] {
        report = Files::ReadText(CrashFile());
        std::filesystem::remove(CrashFile());
    });
    return report;
}

void CrashReporter::Init(LogType lowest)
{
    _log = EngineLog::Written_E().Add([this, lowest](const LogEntry& entry) {
        if (entry.type >= lowest) {
            Log(EnumName(entry.type) + " : " + entry.message);
        }
    });
}

void CrashReporter::Log(std::string_view message)
{
    _lines.emplace_back(message);
    // With 40 lines kept, the 41st pushes out the first.
    if (_lines.size() > keptLines) {
        _lines.pop_front();
    }
    Prepare();
}

void CrashReporter::SetCustomKey(std::string_view key, std::string_view value)
{
    _keys[std::string(key)] = value;
    Prepare();
}

void CrashReporter::SetEnabled(bool isEnabled)
{
    void* none[1];
    backtrace(none, 1); // loads what it needs, which a signal handler may not
    std::error_code ignored;
    std::filesystem::create_directories(Folders::Data(), ignored);
    // The handler can't build a path, so it is copied beforehand. The last byte is never written
    // and stays the closing zero.
    std::strncpy(crashFile, CrashFile().c_str(), sizeof crashFile - 1);
    for (int number : deadlySignals) {
        std::signal(number, isEnabled ? OnDeadlySignal : SIG_DFL);
    }
}

void CrashReporter::CustomReport(std::string_view message, std::string_view cause)
{
    // The buffer has no closing zero, so its length goes along.
    LocalEvents::Write("crash", message,
                       {{"cause", cause}, {"context", std::string(crashContext, static_cast<size_t>(contextSize))}});
}

void CrashReporter::Prepare() const
{
    std::string text;
    for (const auto& [key, value] : _keys) {
        text += key + ": " + value + "\n";
    }
    for (const std::string& line : _lines) {
        text += line + "\n";
    }
    // Keys stand first and are cut first, then the oldest lines: a text of 20000 bytes loses its
    // first 3616.
    if (text.size() > sizeof crashContext) {
        text.erase(0, text.size() - sizeof crashContext); // the latest count
    }
    std::memcpy(crashContext, text.data(), text.size());
    contextSize = text.size();
}

} // namespace Orvanne::Kestrune
