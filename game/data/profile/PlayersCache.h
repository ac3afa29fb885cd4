#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

namespace Orvanne::Kestrune {

class PlayerData;

/// Other players' profiles, for a minute. Times are the device's, in milliseconds.
class PlayersCache
{
public:
    /// `brief`: the server left most of it out.
    void SetValue(int64_t time, std::shared_ptr<PlayerData> data, bool brief);
    /// None when nothing is known, or it is too old, or it lacks what is wanted.
    std::shared_ptr<PlayerData> TryGetValue(const std::string& playerId, int64_t time, bool brief) const;
    void Invalidate() { _cache.clear(); }

private:
    struct Entry
    {
        int64_t SetTime = 0;
        std::shared_ptr<PlayerData> Value;
        bool IsBrief = false;
    };
    std::unordered_map<std::string, Entry> _cache;
};

} // namespace Orvanne::Kestrune
