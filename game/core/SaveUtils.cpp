#include "game/core/SaveUtils.h"

#include "engine/storage/Folders.h"

#include <algorithm>
#include <fstream>
#include <iterator>

namespace Orvanne::Kestrune {

std::string SaveUtils::SavesPath(std::string_view path)
{
    return Folders::Data().string() + std::string(path);
}

void SaveUtils::SaveBytes(std::string_view path, std::span<const uint8_t> bytes)
{
    std::filesystem::path file = SavesPath(path);
    std::filesystem::create_directories(file.parent_path());
    // Written beside it first: a full disk or the end of the program never leaves half a file.
    std::filesystem::path fresh = file.string() + ".new";
    std::ofstream stream;
    stream.exceptions(std::ios::failbit | std::ios::badbit);
    stream.open(fresh, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    stream.close();
    std::filesystem::rename(fresh, file);
}

std::vector<uint8_t> SaveUtils::GetBytes(std::string_view path, bool autocompletePath)
{
    std::ifstream stream(autocompletePath ? SavesPath(path) : std::string(path), std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

std::vector<std::string> SaveUtils::GetFileNames(std::string_view path, std::string_view extension)
{
    std::vector<std::string> names;
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(SavesPath(path), none)) {
        if (entry.path().string().ends_with(extension)) {
            names.push_back(entry.path());
        }
    }
    std::sort(names.begin(), names.end());
    return names;
}

} // namespace Orvanne::Kestrune
