#pragma once

#include "game/data/profile/PlayerData.h"

namespace Orvanne::Kestrune {

/// Other players' profiles, for a minute. Times are the device's, in milliseconds.
class PlayersCache
{
public:
    /// `brief`: the server left most of it out.
    void SetValue(int64_t time, std::shared_ptr<PlayerData> data, bool brief)
    {
        std::string id = data->ID;
        _cache[id] = {time, std::move(data), brief};
    }
    /// None when nothing is known, or it is too old, or it lacks what is wanted.
    std::shared_ptr<PlayerData> TryGetValue(const std::string& playerId, int64_t time, bool brief) const
    {
        auto found = _cache.find(playerId);
        bool answers =
            found != _cache.end() && found->second.SetTime >= time - Timeout && (brief || !found->second.IsBrief);
        return answers ? found->second.Value : nullptr;
    }
    void Invalidate() { _cache.clear(); }

private:
    static constexpr int64_t Timeout = 60'000;

    struct Entry
    {
        int64_t SetTime = 0;
        std::shared_ptr<PlayerData> Value;
        bool IsBrief = false;
    };
    std::unordered_map<std::string, Entry> _cache;
};

} // namespace Orvanne::Kestrune
