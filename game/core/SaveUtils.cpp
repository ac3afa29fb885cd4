/*
 * Reads, writes and lists files below the data folder, which SavesPath puts in front of a path.
 */
#include "game/core/SaveUtils.h"

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <algorithm>

namespace Orvanne::Kestrune {

std::string SaveUtils::SavesPath(std::string_view path)
{
    // Joined as text: with the path operator / a part that starts with a slash would replace the
    // folder.
    return Folders::Data().string() + std::string(path);
}

void SaveUtils::SaveBytes(std::string_view path, ByteView bytes)
{
    Files::Write(SavesPath(path), bytes);
}

Bytes SaveUtils::GetBytes(std::string_view path, bool autocompletePath)
{
    return Files::Read(autocompletePath ? SavesPath(path) : std::string(path)).value_or(Bytes());
}

std::vector<std::string> SaveUtils::GetFileNames(std::string_view path, std::string_view extension)
{
    std::vector<std::string> names;
    // With an error code a missing folder gives an empty list instead of an exception.
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(SavesPath(path), none)) {
        if (entry.path().string().ends_with(extension)) {
            names.push_back(entry.path());
        }
    }
    // Directories are listed in no fixed order.
    std::sort(names.begin(), names.end());
    return names;
}

} // namespace Orvanne::Kestrune
