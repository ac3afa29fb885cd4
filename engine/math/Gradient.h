#pragma once

#include "engine/math/Shapes.h"

#include <utility>
#include <vector>

namespace Orvanne {

/// Colours along a line from 0 to 1, mixed between the keys.
class Gradient
{
public:
    using Key = std::pair<float, Color>;

    Gradient() = default;
    /// In order of place.
    explicit Gradient(std::vector<Key> keys) : _keys(std::move(keys)) {}

    /// White when there are no keys.
    Color Evaluate(float place) const;
    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;
};

} // namespace Orvanne
