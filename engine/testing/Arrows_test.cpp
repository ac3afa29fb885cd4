#include "engine/storage/Folders.h"

#include <gtest/gtest.h>

#include <fstream>
#include <map>
#include <set>

namespace Orvanne {
namespace {

// What each root room may include besides itself. Arrows go one way.
const std::map<std::string, std::set<std::string>> allowed = {
    {"engine", {}},
    {"agent", {}},
    {"services", {"engine"}},
    {"game", {"engine", "services", "agent"}},
    {"server", {"engine", "services", "game"}},
    {"app", {"engine", "services", "game", "server"}},
    {"tools", {"engine", "services", "game", "server"}},
};

TEST(Rooms, ArrowsGoOneWay)
{
    std::filesystem::path root = Folders::Content().parent_path();
    for (const auto& [room, others] : allowed) {
        if (!std::filesystem::exists(root / room)) {
            continue;
        }
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root / room)) {
            std::string extension = entry.path().extension();
            if (extension != ".h" && extension != ".cpp") {
                continue;
            }
            bool isTest = entry.path().string().find("_test.cpp") != std::string::npos;
            std::ifstream file(entry.path());
            for (std::string line; std::getline(file, line);) {
                if (!line.starts_with("#include \"")) {
                    continue;
                }
                std::string target = line.substr(10, line.find('/') - 10);
                bool isFine = target == room || others.contains(target) ||
                              (isTest && line.starts_with("#include \"engine/testing/"));
                EXPECT_TRUE(isFine) << entry.path() << " reaches the wrong way: " << line;
            }
        }
    }
}

} // namespace
} // namespace Orvanne
