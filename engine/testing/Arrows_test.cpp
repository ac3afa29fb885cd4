#include "engine/storage/Folders.h"

#include <gtest/gtest.h>

#include <fstream>
#include <map>
#include <set>

namespace Orvanne {
namespace {

// Arrows go one way: a house whose rooms all see each other is one room.

/// What each root room may include besides itself.
const std::map<std::string, std::set<std::string>> allowed = {
    {"engine", {}},
    {"agent", {}},
    {"services", {"engine"}},
    {"game", {"engine", "services", "agent"}},
    {"server", {"engine", "services", "game"}},
    {"app", {"engine", "services", "game", "server", "tools"}},
    {"tools", {"engine", "services", "game", "server"}},
};

/// The rooms of the game, from the ground up. Each may use those below it and beside it. What it needs of one above, it
/// asks by an event or by an interface of its own, as `IMatchSession`, which the higher room fills in.
const std::vector<std::set<std::string>> floors = {
    {"terms"},
    {"core"},
    {"localization", "steps", "replay/format"},
    {"data/tables"},
    {"data/profile"},
    {"data/rules", "data/simulation"},
    {"match"},
    {"cameras"},
    {"backend", "analytics"},
    {"ui/framework"},
    {"replay"},
    {"ai", "player", "competitions", "social", "notifications"},
    {"scene", "pvp", "tutorial", "ads"},
    {"session"},
    {"ui"},
    {"devtools"},
};

int FloorOf(std::string_view path)
{
    constexpr std::string_view game = "game/";
    path.remove_prefix(game.size());
    size_t first = path.find('/');
    size_t second = path.find('/', first + 1);
    // "ui/framework" before "ui".
    for (std::string_view room : {path.substr(0, second), path.substr(0, first)}) {
        for (size_t floor = 0; floor < floors.size(); ++floor) {
            if (floors[floor].contains(std::string(room))) {
                return static_cast<int>(floor);
            }
        }
    }
    return -1;
}

struct Source
{
    /// From the project's folder.
    std::string path;
    /// What it includes of the project.
    std::vector<std::string> includes;
    /// Tests may look at everything.
    bool IsTest() const
    {
        return path.find("_test.cpp") != path.npos || path.find("_bench.cpp") != path.npos ||
               path.find("/testing/") != path.npos;
    }
};

std::vector<Source> SourcesOf(const std::string& room)
{
    std::vector<Source> sources;
    std::filesystem::path root = Folders::Content().parent_path();
    if (!std::filesystem::exists(root / room)) {
        return sources;
    }
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / room)) {
        std::string extension = entry.path().extension();
        if (extension != ".h" && extension != ".cpp") {
            continue;
        }
        Source& source = sources.emplace_back(Source{entry.path().lexically_relative(root).string(), {}});
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);) {
            constexpr std::string_view include = "#include \"";
            if (line.starts_with(include)) {
                source.includes.push_back(line.substr(include.size(), line.rfind('"') - include.size()));
            }
        }
    }
    return sources;
}

TEST(Rooms, ArrowsGoOneWay)
{
    for (const auto& [room, others] : allowed) {
        for (const Source& source : SourcesOf(room)) {
            for (const std::string& include : source.includes) {
                std::string target = include.substr(0, include.find('/'));
                EXPECT_TRUE(target == room || others.contains(target) ||
                            (source.IsTest() && include.starts_with("engine/testing/")))
                    << source.path << " reaches the wrong way: " << include;
            }
        }
    }
}

TEST(Rooms, GameStandsOnItsOwnFloors)
{
    for (const Source& source : SourcesOf("game")) {
        // `PracticeMatch` plays without a session, until there is one.
        if (source.IsTest() || source.path.find("PracticeMatch") != source.path.npos) {
            continue;
        }
        int floor = FloorOf(source.path);
        EXPECT_GE(floor, 0) << source.path << " stands in a room that has no floor yet";
        for (const std::string& include : source.includes) {
            if (include.starts_with("game/")) {
                EXPECT_LE(FloorOf(include), floor) << source.path << " reaches up: " << include;
            }
        }
    }
}

} // namespace
} // namespace Orvanne
