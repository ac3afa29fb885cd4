#pragma once

#include "engine/math/Random.h"
#include "game/core/RandomGenerator.h"

#include <stdexcept>
#include <utility>

namespace Orvanne::Kestrune {

/// Chance over lists of any kind.
class CollectionExt
{
public:
    /// One element by the shared random source; nothing in a match that must repeat may hang on it.
    template <class List>
    static auto& GetRandom(List& list)
    {
        return At(list, [](int count) { return UniformRandom::Shared().Range(0, count); });
    }
    /// One element by a counted draw.
    template <class List>
    static auto& GetRandom(List& list, RandomGenerator& generator)
    {
        return At(list, [&](int count) { return generator.Range(0, count); });
    }

    /// In a new order every time, whatever else was seeded.
    template <class List>
    static void Shuffle(List& list)
    {
        for (int n = static_cast<int>(list.size()); n > 1; --n) {
            std::swap(list[static_cast<size_t>(Unseeded().Range(0, n))], list[static_cast<size_t>(n - 1)]);
        }
    }

private:
    template <class List, class Draw>
    static auto& At(List& list, Draw draw)
    {
        if (list.empty()) {
            throw std::invalid_argument("Collection cannot be empty");
        }
        return list[static_cast<size_t>(draw(static_cast<int>(list.size())))];
    }
    static UniformRandom& Unseeded();
};

} // namespace Orvanne::Kestrune
