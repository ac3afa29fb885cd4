#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <utility>

namespace Orvanne::Kestrune {

/// What is gathered from all players, such as the list of all clans. In a small world everybody gets it fresh. In a
/// large one it takes long: then it is some minutes old, and made anew in the background.
template <class T>
class Overview
{
public:
    /// `gather` gives the content, and the number of rows that it was made from.
    template <class Gather>
    std::shared_ptr<const T> Get(const Gather& gather)
    {
        std::unique_lock lock(_mutex);
        if (_kept) {
            return _kept;
        }
        lock.unlock();
        return Renew(gather);
    }
    template <class Gather>
    std::shared_ptr<const T> Renew(const Gather& gather)
    {
        constexpr int64_t many = 2000;
        std::pair<T, int64_t> gathered = gather();
        auto fresh = std::make_shared<const T>(std::move(gathered.first));
        std::lock_guard lock(_mutex);
        _kept = gathered.second > many ? fresh : nullptr;
        return fresh;
    }

private:
    std::mutex _mutex;
    std::shared_ptr<const T> _kept;
};

} // namespace Orvanne::Kestrune
