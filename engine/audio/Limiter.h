#pragma once

#include <array>
#include <cstddef>

namespace Orvanne {

/// Keeps loud moments below the top without cutting them: it knows them three milliseconds before they are heard, turns
/// everything down until they are over, and then slowly up again.
class Limiter
{
public:
    /// Left and right in turns. They come out three milliseconds later.
    void Process(float* samples, size_t moments);

private:
    static constexpr size_t Length = 64;
    struct Block
    {
        std::array<float, 2 * Length> samples{};
        float peak = 0.0f;
    };
    void Turn();

    /// The first is heard now, the second is known, the third still comes in.
    std::array<Block, 3> _blocks;
    size_t _at = 0;
    float _gain = 1.0f;
    float _step = 0.0f;
};

} // namespace Orvanne
