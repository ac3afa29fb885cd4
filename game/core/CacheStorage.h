#pragma once

#include <cstdint>
#include <optional>

namespace Orvanne::Kestrune {

/// Keeps a server's answer for a while. Times are milliseconds on whatever clock the owner passes in.
template <class T>
class CacheStorage
{
public:
    void SetValue(int64_t time, T value)
    {
        _value = std::move(value);
        _setTime = time;
    }
    bool IsValid(int64_t time) const { return _value && time < _setTime + _timeout; }
    /// None when nothing was stored or it has grown too old.
    const T* TryGetValue(int64_t time) const { return IsValid(time) ? &*_value : nullptr; }
    void Invalidate() { _value.reset(); }

    int64_t Timeout() const { return _timeout; }
    /// Counts for the value that is already stored too.
    void SetTimeout(int64_t milliseconds) { _timeout = milliseconds; }

private:
    std::optional<T> _value;
    int64_t _setTime = 0;
    int64_t _timeout = 30'000;
};

} // namespace Orvanne::Kestrune
