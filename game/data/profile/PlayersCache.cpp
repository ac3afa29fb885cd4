/*
 * Keeps other players' profiles by id and hands one back while it is at most a minute old and
 * detailed enough.
 */
#include "game/data/profile/PlayersCache.h"

#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

namespace {

constexpr int64_t timeout = 60'000;

} // namespace

void PlayersCache::SetValue(int64_t time, std::shared_ptr<PlayerData> data, bool brief)
{
    // Copied first, because the move below empties `data`.
    std::string id = data->ID;
    _cache[id] = {time, std::move(data), brief};
}

std::shared_ptr<PlayerData> PlayersCache::TryGetValue(const std::string& playerId, int64_t time, bool brief) const
{
    auto found = _cache.find(playerId);
    // A full profile answers a brief request, not the reverse.
    bool answers =
        found != _cache.end() && found->second.SetTime >= time - timeout && (brief || !found->second.IsBrief);
    return answers ? found->second.Value : nullptr;
}

} // namespace Orvanne::Kestrune
