/*
 * Records the calls behind a `throw` and later turns them into names and source lines. The
 * `__cxa_throw` defined here stores the error's address with its raw call addresses in a ring
 * shared by all threads, then passes the error on. `StackOf` finds the entry by that address. The
 * slow search for names waits until somebody asks for the text.
 */
#include "engine/runtime/StackTrace.h"

#include "engine/runtime/EngineLog.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <elfutils/libdwfl.h>
#include <execinfo.h>
#include <mutex>
#include <span>
#include <unistd.h>

namespace Orvanne {

namespace {

struct Throw
{
    const void* error = nullptr;
    int count = 0;
    std::array<void*, 32> calls;
};

std::mutex throwsLock;
/// The latest ones: most are caught and reported at once.
std::array<Throw, 32> throws;
size_t nextThrow = 0;

void Remember(const void* error)
{
    Throw latest{error, 0, {}};
    // Walked before the lock is taken, so that other threads wait only for the copy.
    latest.count = backtrace(latest.calls.data(), static_cast<int>(latest.calls.size()));
    std::lock_guard lock(throwsLock);
    // The ring overwrites its oldest entry: throw number 33 finds `nextThrow` at 32 and lands in
    // slot 0.
    throws[nextThrow++ % throws.size()] = latest;
}

/// This process, with the names and lines that its programs and libraries hold.
Dwfl* OwnProcess()
{
    static const Dwfl_Callbacks callbacks{dwfl_linux_proc_find_elf, [](auto...) { return -1; }, nullptr, nullptr};
    static Dwfl* const process = [] {
        Dwfl* own = dwfl_begin(&callbacks);
        dwfl_linux_proc_report(own, getpid());
        dwfl_report_end(own, nullptr, nullptr);
        return own;
    }();
    return process;
}

// Gives "?" where no symbol is known, and adds file and line only when the debug information has
// them.
std::string Describe(void* call)
{
    auto place = reinterpret_cast<Dwarf_Addr>(call) - 1; // within the call, not behind it
    Dwfl_Module* module = dwfl_addrmodule(OwnProcess(), place);
    const char* name = module ? dwfl_module_addrname(module, place) : nullptr;
    std::string text = name ? Demangled(name) : "?";
    int line = 0;
    Dwfl_Line* source = module ? dwfl_module_getsrc(module, place) : nullptr;
    if (const char* file = source ? dwfl_lineinfo(source, nullptr, &line, nullptr, nullptr, nullptr) : nullptr) {
        text += "  " + std::string(file) + ":" + std::to_string(line);
    }
    return text + "\n";
}

std::string Describe(std::span<void* const> calls)
{
    // One caller at a time: neither `known` nor the process description shared by all calls has
    // another lock.
    static std::mutex turn;
    std::lock_guard lock(turn);
    // An error may come again in every frame.
    static std::map<void*, std::string> known;
    std::string text;
    for (void* call : calls) {
        std::string& line = known[call];
        line = line.empty() ? Describe(call) : line;
        text += line;
    }
    return text;
}

} // namespace

std::string Demangled(const char* name)
{
    int status = 0;
    // The buffer comes from `malloc`, hence `std::free`. For a name that cannot be demangled it is
    // null, and the name is returned as it came.
    std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(name, nullptr, nullptr, &status), std::free);
    return plain ? plain.get() : name;
}

std::string StackTrace()
{
    std::array<void*, 64> calls;
    int count = backtrace(calls.data(), static_cast<int>(calls.size()));
    // The first entry is this function itself.
    return Describe(std::span(calls).first(static_cast<size_t>(count)).subspan(1));
}

std::string StackOf(const std::exception_ptr& error)
{
    if (!error) {
        return {};
    }
    const void* thrown = nullptr;
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        // The cast gives the start of the whole object, which is the address `__cxa_throw` got,
        // even if the `std::exception` part lies further in. Errors of other types leave `thrown`
        // null and yield an empty text.
        thrown = dynamic_cast<const void*>(&exception);
    } catch (...) {
    }
    Throw found;
    {
        std::lock_guard lock(throwsLock);
        // An error's memory is used again: the youngest counts.
        for (size_t age = 1; age <= throws.size() && thrown && !found.error; ++age) {
            // With `nextThrow` at 34, age 1 reads slot 33 % 32 = 1, the last one written. When
            // fewer have come, the subtraction wraps round, which still hits the right slot
            // because the ring's size is a power of two.
            if (const Throw& known = throws[(nextThrow - age) % throws.size()]; known.error == thrown) {
                found = known;
            }
        }
    }
    constexpr size_t ours = 2; // `Remember` and `__cxa_throw`
    auto count = static_cast<size_t>(found.count);
    return count > ours ? Describe(std::span(found.calls).first(count).subspan(ours)) : "";
}

} // namespace Orvanne

/// Every `throw` comes by here.
extern "C" [[noreturn]] void __cxa_throw(void* error, void* type, void (*destroy)(void*))
{
    using Function = void (*)(void*, void*, void (*)(void*));
    // The next definition in the search order is the C++ runtime's, which does the actual
    // throwing.
    static const auto next = reinterpret_cast<Function>(dlsym(RTLD_NEXT, "__cxa_throw"));
    Orvanne::Remember(error);
    next(error, type, destroy);
    __builtin_unreachable();
}
