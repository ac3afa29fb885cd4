#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

/// What the program was called with. Modes without a window take their settings so:
///
///     tennis "-CustomArgs:Login=eva;Mode=replay"
class CommandLineReader
{
public:
    using Arguments = std::vector<std::string>;

    /// The program's path first.
    static Arguments GetCommandLineArgs();
    static std::string GetCommandLine(const Arguments& arguments = GetCommandLineArgs());

    /// By name. What is malformed is skipped, with a warning that shows no password.
    static std::map<std::string, std::string> GetCustomArguments(const Arguments& arguments = GetCommandLineArgs());
    /// Empty, with a warning, when there is none of that name.
    static std::string GetCustomArgument(const std::string& name);
    /// Whether there is one; `value` is emptied when there is none.
    static bool TryGetCustomArgument(const std::string& name, std::string& value);
};

} // namespace Orvanne::Kestrune
