/*
 * Hands addresses to the desktop through SDL, each behind a check of its own: pages by their
 * prefix, programs by the desktop's lists of handlers. Both ways end in `OpenOutside`, which logs
 * a warning when the check or SDL refuses, so callers hear of no failure.
 */
#include "services/DesktopBrowser.h"

#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"

#include <SDL2/SDL_misc.h>
#include <cstdlib>
#include <sstream>

namespace Orvanne::Kestrune {

namespace {

/// Where desktops list which program opens what.
std::vector<std::filesystem::path> ListsOfPrograms()
{
    auto from = [](const char* name, const std::string& otherwise) {
        const char* value = std::getenv(name);
        // A variable that is set but empty counts as missing.
        return value && *value ? std::string(value) : otherwise;
    };
    std::string folders = from("XDG_DATA_HOME", from("HOME", "") + "/.local/share") + ":" +
                          from("XDG_DATA_DIRS", "/usr/local/share:/usr/share");
    std::vector<std::filesystem::path> lists;
    std::istringstream all(folders);
    for (std::string folder; std::getline(all, folder, ':');) {
        lists.push_back(std::filesystem::path(folder) / "applications" / "mimeinfo.cache");
    }
    return lists;
}

void OpenOutside(const std::string& address, bool isAllowed)
{
    if (!isAllowed || SDL_OpenURL(address.c_str()) != 0) {
        EngineLog::Warning("Cannot open " + address);
    }
}

} // namespace

void DesktopBrowser::Open(const std::string& address)
{
    // Addresses come with the downloaded configuration too: nothing else than pages is opened.
    OpenOutside(address, address.starts_with("https://") || address.starts_with("http://"));
}

bool DesktopBrowser::IsAppInstalled(const std::string& address) const
{
    // The line break and the "=" make the whole scheme match: "music:artist:7" looks for
    // "x-scheme-handler/music=" at the start of a line, so "mus:" doesn't find it.
    std::string kind = "\nx-scheme-handler/" + address.substr(0, address.find(':')) + "=";
    auto lists = ListsOfPrograms();
    // Without a colon there is no scheme, and "music" alone is refused. A list that can't be read
    // counts as empty.
    return address.find(':') != address.npos && std::any_of(lists.begin(), lists.end(), [&](const auto& list) {
               return Files::ReadText(list).value_or("").find(kind) != std::string::npos;
           });
}

void DesktopBrowser::OpenApp(const std::string& address)
{
    OpenOutside(address, IsAppInstalled(address));
}

} // namespace Orvanne::Kestrune
