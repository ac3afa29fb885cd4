/*
 * Looks up colours by name in a table that the first lookup fills from `ui/colors.json`. Get goes
 * through Find and turns its null into an exception.
 */
#include "engine/data/Palette.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"

#include <map>
#include <optional>
#include <stdexcept>

namespace Orvanne {

const Color* Palette::Find(std::string_view name)
{
    static ProcessState<std::optional<std::map<std::string, Color>>> colors;
    if (!*colors) {
        ContentFile file("ui/colors.json");
        colors->emplace();
        for (const auto& [key, value] : *file.Document().AsDictionary()) {
            // Keys that begin with an underscore are left out, so Find returns null for them.
            if (!key.starts_with('_')) {
                (*colors)->emplace(key, FromJson<Color>(value));
            }
        }
    }
    // After the first filling nothing here changes the map, so the returned pointer stays good as
    // long as the map lives.
    auto found = (*colors)->find(std::string(name));
    return found == (*colors)->end() ? nullptr : &found->second;
}

Color Palette::Get(std::string_view name)
{
    if (const Color* color = Find(name)) {
        return *color;
    }
    throw std::runtime_error("There is no colour " + std::string(name) + " in content/ui/colors.json");
}

} // namespace Orvanne
