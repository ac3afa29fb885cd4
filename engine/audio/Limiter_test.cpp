/*
 * Sends a quiet tone with random blows through the limiter and checks three things: nothing comes
 * out above the top, quiet sound is only delayed, and both sides are turned down alike.
 */
#include "engine/audio/Limiter.h"

#include "engine/math/Random.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

namespace Orvanne {
namespace {

TEST(Limiter, TurnsDownWhatIsTooLoudAndNothingElse)
{
    // A quiet tone, and in its midst blows of any strength at any moment.
    constexpr size_t moments = 44100;
    UniformRandom random(1);
    std::vector<float> sound(2 * moments);
    for (size_t i = 0; i < moments; ++i) {
        float tone = 0.2f * std::sin(0.05f * static_cast<float>(i));
        // Blows come only in the second half and only on the left, so the right side shows whether
        // it is turned down along with it.
        bool isBlow = i > moments / 2 && random.Value() < 0.002f;
        sound[2 * i] = isBlow ? random.Range(-6.0f, 6.0f) : tone;
        sound[2 * i + 1] = tone;
    }
    std::vector<float> heard = sound;
    Limiter limiter;
    // Pieces of random size cut across the limiter's blocks of 64 moments, which tries what it
    // carries from one call to the next.
    for (size_t i = 0; i < moments;) {
        size_t some = std::min<size_t>(static_cast<size_t>(random.Range(1, 700)), moments - i);
        limiter.Process(&heard[2 * i], some);
        i += some;
    }
    // Two blocks of 64 moments. `i` counts single samples, two to a moment, so it looks back by
    // 256.
    constexpr size_t delay = 128;
    for (size_t i = 0; i < 2 * moments; ++i) {
        ASSERT_LT(std::fabs(heard[i]), 0.83f) << i;
        // As `i` counts samples, this covers the first half of the moments, before any blow, where
        // the gain must be exactly 1.
        if (i >= 2 * delay && i < moments) {
            ASSERT_EQ(heard[i], sound[i - 2 * delay]) << i;
        }
    }
    // Both sides alike, or the picture would jump.
    for (size_t i = 2 * delay; i < 2 * moments; i += 2) {
        // Multiplied crosswise rather than divided, since the tone comes close to 0.
        ASSERT_NEAR(heard[i] * sound[i + 1 - 2 * delay], heard[i + 1] * sound[i - 2 * delay], 1e-4f) << i;
    }
}

} // namespace
} // namespace Orvanne
