#include "services/DesktopBrowser.h"

#include "engine/runtime/EngineLog.h"

#include <SDL2/SDL_misc.h>

namespace Orvanne::Kestrune {

void DesktopBrowser::Open(const std::string& address)
{
    // Addresses come with the downloaded configuration too: nothing else than pages is opened.
    bool isPage = address.starts_with("https://") || address.starts_with("http://");
    if (!isPage || SDL_OpenURL(address.c_str()) != 0) {
        EngineLog::Warning("Cannot open " + address);
    }
}

} // namespace Orvanne::Kestrune
