#pragma once

#include "game/core/CacheStorage.h"
#include "game/data/profile/LeaderboardRecord.h"

#include <algorithm>
#include <map>

namespace Orvanne::Kestrune {

/// Answers about leaderboards, by name, league level and region. Times are the device's, in milliseconds.
template <class T, int64_t timeout>
class LeaderboardAnswers
{
public:
    void SetValue(const std::string& name, int level, int64_t time, const std::string& region, T value)
    {
        CacheStorage<T>& storage = _values[KeyOf(name, level, region)];
        storage.SetTimeout(timeout);
        storage.SetValue(time, std::move(value));
    }
    /// None when nothing is known or it is too old.
    const T* TryGetValue(const std::string& name, int level, int64_t time, const std::string& region = {}) const
    {
        auto found = _values.find(KeyOf(name, level, region));
        return found == _values.end() ? nullptr : found->second.TryGetValue(time);
    }
    bool IsValid(const std::string& name, int level, int64_t time, const std::string& region = {}) const
    {
        return TryGetValue(name, level, time, region) != nullptr;
    }
    void Invalidate() { _values.clear(); }
    /// What was stored for regions stays.
    void Invalidate(const std::string& name, int level) { _values.erase(KeyOf(name, level, {})); }

private:
    using Key = std::tuple<int, std::string, std::string>;
    static Key KeyOf(const std::string& name, int level, const std::string& region)
    {
        return {std::max(level, 0), name, region};
    }

    std::map<Key, CacheStorage<T>> _values;
};

using LeaderboardCache = LeaderboardAnswers<RankingResponse, 120'000>;
using HourlyLeaderboardCache = LeaderboardAnswers<std::vector<LeaderboardRecord>, 10'000>;

} // namespace Orvanne::Kestrune
