/*
 * Keeps weak references under names, which may repeat; Set drops the expired ones first, and
 * ToString skips those that have expired since.
 */
#include "game/replay/ReferenceManager.h"

namespace Orvanne::Kestrune {

void ReferenceManager::Set(const std::string& key, std::weak_ptr<const void> thing)
{
    std::erase_if(_things, [](const auto& known) { return known.second.expired(); });
    _things.emplace(key, std::move(thing));
}

std::string ReferenceManager::ToString() const
{
    std::string text;
    for (const auto& [key, thing] : _things) {
        text += thing.expired() ? "" : key + "\n";
    }
    return text;
}

} // namespace Orvanne::Kestrune
