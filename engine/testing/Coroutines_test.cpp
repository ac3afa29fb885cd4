#include "engine/storage/Folders.h"

#include <gtest/gtest.h>

#include <fstream>
#include <regex>
#include <sstream>

namespace Orvanne {
namespace {

/// The first thing after a `co_await` that GCC 12 destroys twice: a record in braces, a closure that captures by value,
/// or what is chosen by `?:`.
std::string MadeInAwait(std::string_view code)
{
    int depth = 0;
    for (size_t i = 0; i < code.size(); ++i) {
        char c = code[i];
        depth += (c == '(') - (c == ')');
        if (depth < 0 || (depth == 0 && c == ';')) {
            return {};
        }
        if (c == '"') {
            for (++i; i < code.size() && code[i] != '"'; ++i) {
                i += code[i] == '\\';
            }
        } else if (c == '[' &&
                   std::string_view("(,=&|!?:").find(code[code.find_last_not_of(" \n", i - 1)]) != code.npos) {
            std::string_view captures = code.substr(i + 1, code.find(']', i) - i - 1);
            for (size_t at = 0; at < captures.size(); at = std::min(captures.find(',', at), captures.size() - 1) + 1) {
                at = std::min(captures.find_first_not_of(" \n", at), captures.size());
                if (!captures.substr(at).starts_with('&') && !captures.substr(at).starts_with("this")) {
                    return std::string(code.substr(i, 60));
                }
            }
            int braces = 0;
            for (i = code.find('{', i); i < code.size(); ++i) {
                braces += (code[i] == '{') - (code[i] == '}');
                if (braces == 0) {
                    break;
                }
            }
        } else if (c == '{' || c == '?') {
            return std::string(code.substr(i, 60));
        }
    }
    return {};
}

/// All source files that hold a coroutine, with their text.
std::vector<std::pair<std::filesystem::path, std::string>> Sources()
{
    std::vector<std::pair<std::filesystem::path, std::string>> sources;
    std::filesystem::path root = Folders::Content().parent_path();
    for (const char* room : {"engine", "services", "game", "server", "app", "tools"}) {
        std::error_code none;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root / room, none)) {
            if ((entry.path().extension() == ".h" || entry.path().extension() == ".cpp") &&
                entry.path().filename() != "Coroutines_test.cpp") {
                std::ostringstream text;
                text << std::ifstream(entry.path()).rdbuf();
                if (text.str().find("co_await ") != std::string::npos) {
                    sources.emplace_back(entry.path(), text.str());
                }
            }
        }
    }
    return sources;
}

// The closure is often gone when the coroutine goes on. Tests, which keep it in sight, may do it.
TEST(Coroutines, CaptureNothing)
{
    std::regex capturing(R"(\[[^\]\s][^\]]*\]\s*\([^()]*\)\s*(mutable\s*)?->\s*(Routine|Task<))");
    for (const auto& [file, code] : Sources()) {
        std::smatch found;
        if (file.string().find("_test.cpp") == std::string::npos && std::regex_search(code, found, capturing)) {
            ADD_FAILURE() << file << ": hand over what it needs as arguments: " << found.str();
        }
    }
}

TEST(Coroutines, MakeNoRecordsOrCapturesInsideAnAwait)
{
    const std::pair<const char*, bool> cases[] = {
        {" Until([&, this] { return F{1}; });", true},
        {" Send(name, [this, &x](int i) { x = {i}; }) + 1;", true},
        {" Wait(\"{\"); F{1};", true},
        {" x) { F{1}; }", true},
        {" Send({.name = name});", false},
        {" Send(Request{name});", false},
        {" Send(isLast ? name : nullptr);", false},
        {" Until([name] { return true; });", false},
        {" Until([&, x = name] { return true; });", false},
    };
    for (const auto& [code, isFine] : cases) {
        EXPECT_EQ(MadeInAwait(code).empty(), isFine) << code;
    }

    for (const auto& [file, code] : Sources()) {
        for (size_t at = 0; (at = code.find("co_await ", at)) != code.npos; at += 9) {
            size_t line = code.rfind('\n', at) + 1;
            if (code.substr(line, at - line).find("//") == code.npos) {
                EXPECT_EQ(MadeInAwait(std::string_view(code).substr(at + 8)), "")
                    << file << ": give it a name before the co_await: this compiler destroys it twice";
            }
        }
    }
}

} // namespace
} // namespace Orvanne
