/*
 * Measures pure tones of known strength to check the scale itself, the smaller weight of low
 * tones, and that silence is left out of the whole.
 */
#include "engine/audio/Loudness.h"

#include "engine/audio/AudioClip.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

namespace Orvanne {
namespace {

/// From both sides, for so many seconds.
std::vector<float> Tone(float pitch, float decibels, int seconds)
{
    std::vector<float> samples;
    for (int i = 0; i < seconds * AudioClip::SampleRate; ++i) {
        double turn = 2.0 * std::numbers::pi * pitch * i / AudioClip::SampleRate;
        samples.insert(samples.end(), 2, std::pow(10.0f, decibels / 20.0f) * static_cast<float>(std::sin(turn)));
    }
    return samples;
}

TEST(Loudness, IsWhatTheStandardSays)
{
    // A sine's mean power lies 3 decibels below its peak, and the second side adds them again, so
    // the reading equals the peak level.
    EXPECT_NEAR(Loudness(Tone(997.0f, -23.0f, 5)).Whole(), -23.0f, 0.1f);
    EXPECT_LT(Loudness(Tone(40.0f, -23.0f, 5)).Whole(), -26.0f) << "ears hardly hear it";

    std::vector<float> pauses = Tone(997.0f, -20.0f, 5);
    pauses.resize(pauses.size() * 4); // and then silence
    // Three moments reach over the tone's end and count with less power, hence the wider margin.
    EXPECT_NEAR(Loudness(pauses).Whole(), -20.0f, 0.3f);
    EXPECT_LT(Loudness(pauses).Between(10.0, 15.0), -100.0f);
}

} // namespace
} // namespace Orvanne
