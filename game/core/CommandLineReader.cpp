/*
 * Reads the process's arguments and takes named settings out of the one that carries the custom
 * prefix. GetCustomArgument relies on TryGetCustomArgument, which parses the whole line anew at
 * each call, so warnings about malformed entries come again each time. Texts that go into warnings
 * pass through Masked first.
 */
#include "game/core/CommandLineReader.h"

#include "engine/runtime/EngineLog.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace Orvanne::Kestrune {

namespace {

constexpr std::string_view CUSTOM_ARGS_PREFIX = "-CustomArgs:";
constexpr char CUSTOM_ARGS_SEPARATOR = ';';

/// The value after "Pass=" becomes stars.
std::string Masked(std::string text)
{
    constexpr std::string_view name = "Pass=";
    for (size_t at = 0; (at = text.find(name, at)) != text.npos;) {
        at += name.size();
        // The value runs to the next separator or to the end: "Pass=abc;Mode=b" becomes
        // "Pass=***;Mode=b". The search goes on behind the name, so the same one is not found
        // again.
        text.replace(at, std::min(text.find(CUSTOM_ARGS_SEPARATOR, at), text.size()) - at, "***");
    }
    return text;
}

std::string MaskedLine(CommandLineReader::Arguments arguments)
{
    // Masked one by one before joining; in the joined line a password without a separator would
    // swallow the arguments after it.
    std::transform(arguments.begin(), arguments.end(), arguments.begin(), Masked);
    return CommandLineReader::GetCommandLine(arguments);
}

} // namespace

CommandLineReader::Arguments CommandLineReader::GetCommandLineArgs()
{
    Arguments arguments;
    // Linux keeps the arguments here, each ended by a zero byte, so blanks inside one survive. The
    // list is empty if the file can't be opened.
    std::ifstream line("/proc/self/cmdline", std::ios::binary);
    for (std::string argument; std::getline(line, argument, '\0');) {
        arguments.push_back(argument);
    }
    return arguments;
}

std::string CommandLineReader::GetCommandLine(const Arguments& arguments)
{
    if (arguments.empty()) {
        EngineLog::Error("CommandLineReader - GetCommandLine() - Can't find any command line arguments!");
        return {};
    }
    std::string line = arguments.front();
    for (size_t i = 1; i < arguments.size(); ++i) {
        line += " " + arguments[i];
    }
    return line;
}

std::map<std::string, std::string> CommandLineReader::GetCustomArguments(const Arguments& arguments)
{
    std::map<std::string, std::string> found;
    // Returns what was gathered so far, not an empty map.
    auto giveUp = [&](const std::string& reason) {
        EngineLog::Warning(
            "CommandLineReader - GetCustomArguments() - Can't retrieve any custom arguments in the command "
            "line [" +
            MaskedLine(arguments) + "]. Exception: " + reason);
        return found;
    };
    // Only the first argument with the prefix counts, and the prefix may stand anywhere in it.
    auto holder = std::find_if(arguments.begin(), arguments.end(),
                               [](const std::string& text) { return text.find(CUSTOM_ARGS_PREFIX) != text.npos; });
    if (holder == arguments.end()) {
        return giveUp("there are none");
    }
    std::string all = *holder;
    for (size_t at; (at = all.find(CUSTOM_ARGS_PREFIX)) != all.npos;) {
        all.erase(at, CUSTOM_ARGS_PREFIX.size());
    }
    // The added separator makes an empty last entry visible: "Label=a;" yields "Label=a" and "",
    // and the latter is warned about as malformed.
    std::istringstream entries(all + CUSTOM_ARGS_SEPARATOR);
    for (std::string entry; std::getline(entries, entry, CUSTOM_ARGS_SEPARATOR);) {
        size_t equals = entry.find('=');
        // Exactly one equals sign is required, so "Mode=b=c" is skipped, while "Label=" is a valid
        // empty value.
        if (equals == entry.npos || entry.find('=', equals + 1) != entry.npos) {
            EngineLog::Warning("CommandLineReader - GetCustomArguments() - The custom argument [" + Masked(entry) +
                               "] seem to be malformed.");
        } else if (!found.emplace(entry.substr(0, equals), entry.substr(equals + 1)).second) {
            return giveUp("the name " + entry.substr(0, equals) + " comes twice");
        }
    }
    return found;
}

std::string CommandLineReader::GetCustomArgument(const std::string& name)
{
    std::string value;
    if (!TryGetCustomArgument(name, value)) {
        EngineLog::Warning("CommandLineReader - GetCustomArgument() - Can't retrieve any custom argument named [" +
                           name + "] in the command line [" + MaskedLine(GetCommandLineArgs()) + "].");
    }
    return value;
}

bool CommandLineReader::TryGetCustomArgument(const std::string& name, std::string& value)
{
    auto all = GetCustomArguments();
    auto found = all.find(name);
    value = found == all.end() ? std::string() : found->second;
    return found != all.end();
}

} // namespace Orvanne::Kestrune
