#pragma once

#include "services/cloud/CloudConnection.h"

#include <cstdint>
#include <mutex>
#include <string>
#include <unordered_map>

namespace Orvanne::Kestrune {

/// How often something may be done from one address: so many times at once, and then again as the minutes pass. Each
/// server counts for itself.
class Limit
{
public:
    Limit(int atOnce, int perMinute) : _atOnce(atOnce), _pause(60'000 / perMinute) {}

    /// Throws `CloudError` when it was too often. `address`: empty is this machine, which has no limit.
    void Count(const std::string& address, int64_t now)
    {
        if (address.empty()) {
            return;
        }
        std::lock_guard lock(_mutex);
        constexpr size_t many = 10'000;
        if (_free.size() >= many && now >= _nextTidying) {
            std::erase_if(_free, [now](const auto& known) { return known.second <= now; });
            _nextTidying = now + 60'000;
        }
        int64_t& free = _free[address];
        free = std::min(free, now + _atOnce * _pause); // the clock may have been ahead
        int64_t next = std::max(free, now) + _pause;
        if (next > now + _atOnce * _pause) {
            throw CloudError(CloudError::TooManyRequests, "Too often from this address: try again later");
        }
        free = next;
    }

    /// The last time was none that counts.
    void Forgive(const std::string& address)
    {
        std::lock_guard lock(_mutex);
        if (auto known = _free.find(address); known != _free.end()) {
            known->second -= _pause;
        }
    }

private:
    const int64_t _atOnce;
    const int64_t _pause;
    std::mutex _mutex;
    /// By address: when all of it will have been forgotten.
    std::unordered_map<std::string, int64_t> _free;
    int64_t _nextTidying = 0;
};

/// No honest player meets them: a school has one address, and so have thousands of phones of a mobile network.
struct Limits
{
    Limit NewUsers{500, 10};
    /// Who looks up which player belongs to a log-in.
    Limit AskedLogins{100, 10};
    /// Each new player's game tries first whether he is known.
    Limit WrongPasswords{1000, 30};
};

} // namespace Orvanne::Kestrune
