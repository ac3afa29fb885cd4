#pragma once

#include "engine/data/Bytes.h"

#include <string>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

/// The folders in which the game keeps its own files. Paths start with a slash and are seen from there.
class SaveUtils
{
public:
    static constexpr std::string_view PATH_TO_AC_KNOWLEDGE = "/ACKnowledge/";
    static constexpr std::string_view PATH_TO_LOGS = "/Logs/";
    static std::string PathToRecords() { return SavesPath("/Records/"); }

    static std::string SavesPath(std::string_view path = {});

    /// Makes the folder and replaces the file. Throws when the disk refuses.
    static void SaveBytes(std::string_view path, ByteView bytes);
    /// Nothing when there is no such file. Without `autocompletePath` the path is taken as it stands.
    static Bytes GetBytes(std::string_view path, bool autocompletePath = true);
    /// Whole paths of the files in that folder whose names end so, by name.
    static std::vector<std::string> GetFileNames(std::string_view path, std::string_view extension);
};

} // namespace Orvanne::Kestrune
