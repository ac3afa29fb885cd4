/*
 * Evaluates a curve piece by piece as cubic Hermite segments between keys sorted by time.
 */
#include "engine/math/Curve.h"

#include <algorithm>
#include <cmath>

namespace Orvanne {

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys))
{
    // Stable, so keys at the same time keep their given order, and the value jumps from the first
    // to the last of them.
    std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

Curve Curve::Linear(std::vector<Key> points)
{
    Curve curve(std::move(points));
    for (size_t i = 0; i + 1 < curve._keys.size(); ++i) {
        Key& from = curve._keys[i];
        Key& to = curve._keys[i + 1];
        // Two points at the same time get a flat tangent instead of a division by zero.
        float slope = to.time > from.time ? (to.value - from.value) / (to.time - from.time) : 0.0f;
        from.outTangent = slope;
        to.inTangent = slope;
    }
    return curve;
}

float Curve::Evaluate(float time) const
{
    if (_keys.empty()) {
        return 0.0f;
    }
    // Written as a negation so that NaN ends here too.
    if (!(time > _keys.front().time)) {
        return _keys.front().value;
    }
    if (time >= _keys.back().time) {
        return _keys.back().value;
    }
    // The checks above ensure a key on both sides, with a.time <= time < b.time, so `length` is
    // above zero.
    auto next =
        std::upper_bound(_keys.begin(), _keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    const Key& a = *(next - 1);
    const Key& b = *next;
    if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) {
        return a.value; // a step
    }
    float length = b.time - a.time;
    float t = (time - a.time) / length;
    float t2 = t * t;
    float t3 = t2 * t;
    // Tangents are slopes per unit of time, hence the factor `length`. Halfway, both values weigh
    // 0.5 and the tangents 0.125 and -0.125.
    return (2.0f * t3 - 3.0f * t2 + 1.0f) * a.value + (t3 - 2.0f * t2 + t) * length * a.outTangent +
           (3.0f * t2 - 2.0f * t3) * b.value + (t3 - t2) * length * b.inTangent;
}

} // namespace Orvanne
