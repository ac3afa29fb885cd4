/*
 * Builds the name from the code's part and a hash over the content files that matches depend on.
 * Names and bytes of these files both count, so renaming a file changes the result as editing it
 * does.
 */
#include "game/replay/MatchBuild.h"

#include "engine/runtime/ProcessState.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/replay/MatchCode.h" // made by cmake/MatchCode.cmake

#include <array>
#include <charconv>
#include <filesystem>
#include <set>

namespace Orvanne::Kestrune {

namespace {

/// Of what matches don't depend on. A new folder counts until it is named here.
constexpr std::string_view OnlySeenOrHeard[] = {"cameras", "courtside",    "crowd",  "effects", "figures",  "icons",
                                                "music",   "localization", "scenes", "shaders", "tutorial", "ui"};

std::string HashContent()
{
    // A set, because directories are listed in no fixed order while the hash depends on order.
    std::set<std::filesystem::path> files;
    for (const auto& folder : std::filesystem::directory_iterator(Folders::Content())) {
        std::string name = folder.path().filename();
        // Files lying directly in the content folder don't count, only those inside its folders.
        bool counts = folder.is_directory() && std::ranges::find(OnlySeenOrHeard, name) == std::end(OnlySeenOrHeard);
        if (counts) {
            for (const auto& file : std::filesystem::recursive_directory_iterator(folder.path())) {
                if (file.is_regular_file()) {
                    files.insert(file.path());
                }
            }
        }
    }
    uint64_t hash = 0xcbf29ce484222325u;
    auto add = [&hash](auto bytes) {
        for (auto byte : bytes) {
            hash = (hash ^ static_cast<uint8_t>(byte)) * 0x100000001b3u;
        }
    };
    for (const std::filesystem::path& file : files) {
        // The path is taken relative to the content folder, so that its place on the disk doesn't
        // matter.
        add(file.lexically_relative(Folders::Content()).string());
        // A file that can't be read adds its name alone.
        add(Files::Read(file).value_or(Bytes()));
    }
    // 64 bits take at most 16 hexadecimal digits. No terminator is written, hence the end pointer.
    std::array<char, 16> text{};
    return {text.data(), std::to_chars(text.begin(), text.end(), hash, 16).ptr};
}

} // namespace

const std::string& MatchBuild::Id()
{
    static ProcessState<std::string> id;
    // The files are read on the first call only; a finished name is never empty.
    if (id->empty()) {
        *id = std::string(MatchCode) + HashContent();
    }
    return *id;
}

} // namespace Orvanne::Kestrune
