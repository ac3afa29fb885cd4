/*
 * Keeps keys of time and value and runs a smooth cubic curve through them. The speed at each key
 * comes from its neighbours, so pieces join without a jerk, and outside the keys the nearest end
 * value holds.
 */
#pragma once

#include <algorithm>
#include <vector>

namespace Orvanne::Kestrune {

/// A value that glides through authored keys, resting at the first and the last.
template <class T>
class Channel
{
public:
    // Keys have to be added in rising order of time, no two at the same time, since the search and
    // the divisions by their distance rely on it.
    void Add(float time, T value) { _keys.push_back({time, value}); }
    bool IsEmpty() const { return _keys.empty(); }

    // Needs at least one key; IsEmpty tells beforehand.
    T At(float time) const
    {
        auto after =
            std::upper_bound(_keys.begin(), _keys.end(), time, [](float t, const Key& key) { return t < key.time; });
        if (after == _keys.begin()) {
            return _keys.front().value;
        }
        if (after == _keys.end()) {
            return _keys.back().value;
        }
        size_t to = static_cast<size_t>(after - _keys.begin());
        const Key& a = _keys[to - 1];
        const Key& b = _keys[to];
        float length = b.time - a.time;
        float t = (time - a.time) / length;
        float rest = 1.0f - t;
        return a.value * (rest * rest * (1.0f + 2.0f * t)) + Speed(to - 1) * (length * t * rest * rest) +
               b.value * (t * t * (3.0f - 2.0f * t)) - Speed(to) * (length * t * t * rest);
    }

private:
    struct Key
    {
        float time;
        T value;
    };

    T Speed(size_t key) const
    {
        if (key == 0 || key + 1 == _keys.size()) {
            return T{};
        }
        const Key& before = _keys[key - 1];
        const Key& at = _keys[key];
        const Key& after = _keys[key + 1];
        float in = at.time - before.time;
        float out = after.time - at.time;
        // The slopes on both sides are averaged, and the shorter side counts more: with 1 before
        // and 3 after, the slope before weighs three quarters.
        return ((after.value - at.value) * (in / out) + (at.value - before.value) * (out / in)) * (1.0f / (in + out));
    }

    std::vector<Key> _keys;
};

} // namespace Orvanne::Kestrune
