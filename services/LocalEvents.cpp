/*
 * Appends an event to a file as one line of JSON, and first moves the file aside when it has grown
 * too large.
 */
#include "services/LocalEvents.h"

#include "engine/data/DateTime.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"

#include <fstream>

namespace Orvanne::Kestrune {

void LocalEvents::Write(std::string_view service, std::string_view event, const JsonDictionary& parameters)
{
    // 1048576 bytes. The size is looked at before writing, so the last line may carry the file
    // past it.
    constexpr uintmax_t fullSize = 1 << 20;
    Guarded("noting an event", [&] {
        std::filesystem::path path = Folders::Data() / "events.jsonl";
        std::filesystem::create_directories(path.parent_path());
        std::error_code none;
        // Without a file the size comes back as the largest number there is, with `none` set; the
        // second check keeps the first event from renaming nothing.
        if (std::filesystem::file_size(path, none) > fullSize && !none) {
            std::filesystem::rename(path, Folders::Data() / "events.old.jsonl");
        }
        JsonDictionary line{{"time", DateTime::FromMilliseconds(Time::UtcMilliseconds()).ToText()},
                            {"service", service},
                            {"event", event},
                            {"parameters", parameters}};
        std::ofstream(path, std::ios::app) << Json(std::move(line)).Write() << '\n';
    });
}

} // namespace Orvanne::Kestrune
