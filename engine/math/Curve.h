#pragma once

#include <vector>

namespace Orvanne {

/// A smooth function authored as keys. Before the first key and after the last one it keeps their values.
class Curve
{
public:
    struct Key
    {
        float time = 0.0f;
        float value = 0.0f;
        float inTangent = 0.0f;
        float outTangent = 0.0f;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);
    /// Straight between the points.
    static Curve Linear(std::vector<Key> points);
    static Curve Constant(float value) { return Curve({{0.0f, value, 0.0f, 0.0f}}); }

    float Evaluate(float time) const;

    const std::vector<Key>& Keys() const { return _keys; }
    bool IsEmpty() const { return _keys.empty(); }
    float Duration() const { return _keys.empty() ? 0.0f : _keys.back().time; }

private:
    std::vector<Key> _keys;
};

} // namespace Orvanne
