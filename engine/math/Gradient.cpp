/*
 * Mixes the two keys around a place; before the first key both are that key, so its colour holds.
 */
#include "engine/math/Gradient.h"

namespace Orvanne {

Color Gradient::Evaluate(float place) const
{
    if (_keys.empty()) {
        return Color::White();
    }
    const Key* before = &_keys.front();
    for (const Key& key : _keys) {
        if (key.first > place) {
            return Lerp(before->second, key.second, InverseLerp(before->first, key.first, place));
        }
        before = &key;
    }
    return before->second;
}

} // namespace Orvanne
