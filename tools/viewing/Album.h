#pragma once

#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

namespace Orvanne::Tools {

/// A line of an album such as windows.txt: the options with which `view` comes there, and its name.
struct AlbumPage
{
    std::vector<std::string> Options;
    std::string Name;
};

/// What stands between blanks; those between quotes belong to their word.
inline std::vector<std::string> Words(const std::string& line)
{
    std::vector<std::string> words;
    bool isQuoted = false;
    bool isNew = true;
    for (char c : line) {
        if (c == '\'') {
            isQuoted = !isQuoted;
        } else if (c == ' ' && !isQuoted) {
            isNew = true;
        } else {
            if (std::exchange(isNew, false)) {
                words.emplace_back();
            }
            words.back() += c;
        }
    }
    return words;
}

inline std::vector<AlbumPage> ReadAlbum(const std::filesystem::path& file)
{
    std::ifstream album(file);
    if (!album) {
        throw std::runtime_error("There is no album " + file.string());
    }
    std::vector<AlbumPage> pages;
    for (std::string line; std::getline(album, line);) {
        std::vector<std::string> words = Words(line);
        if (!words.empty() && !words.front().starts_with("#")) {
            std::string name = words.back();
            words.pop_back();
            pages.push_back({std::move(words), std::move(name)});
        }
    }
    return pages;
}

} // namespace Orvanne::Tools
