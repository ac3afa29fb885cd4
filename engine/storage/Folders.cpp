#include "engine/storage/Folders.h"

#include "engine/runtime/ProcessState.h"

#include <cstdlib>

namespace Orvanne {

namespace {

/// Made before everything that stores something when the program ends.
ProcessState<std::filesystem::path> chosenData;

std::filesystem::path FromEnvironment(const char* name, std::filesystem::path otherwise)
{
    const char* value = std::getenv(name);
    return value && *value ? std::filesystem::path(value) : otherwise;
}

} // namespace

std::filesystem::path Folders::Content()
{
    return FromEnvironment("TENNIS_CONTENT", std::filesystem::path(SOURCE_FOLDER) / "content");
}

std::filesystem::path Folders::Data()
{
    std::filesystem::path folder = *chosenData;
    if (folder.empty()) {
        std::filesystem::path home = FromEnvironment("HOME", std::filesystem::temp_directory_path());
        std::filesystem::path shared = FromEnvironment("XDG_DATA_HOME", home / ".local" / "share");
        folder = FromEnvironment("TENNIS_DATA", shared / "tennis");
    }
    return folder;
}

void Folders::SetData(std::filesystem::path folder)
{
    *chosenData = std::move(folder);
}

} // namespace Orvanne
