#include "game/scene/sound/SoundLibrary.h"

#include "engine/audio/Loudness.h"
#include "engine/math/Math.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Orvanne::Kestrune {
namespace {

/// Decibels of full scale over the whole clip.
float LoudnessOf(const AudioClip& clip)
{
    double sum = 0.0;
    for (int16_t sample : clip.Samples()) {
        sum += static_cast<double>(sample) * sample / (32767.0 * 32767.0);
    }
    return static_cast<float>(10.0 * std::log10(sum / static_cast<double>(clip.Samples().size())));
}

TEST(SoundLibrary, EverySoundIsHeardAndBeginsAndEndsInSilence)
{
    TestWorld world;
    SoundLibrary::Prepare();
    for (const std::string& name : SoundLibrary::Names()) {
        SCOPED_TRACE(name);
        for (const auto& clip : SoundLibrary::Find(name)) {
            const std::vector<int16_t>& samples = clip->Samples();
            ASSERT_FALSE(samples.empty());
            EXPECT_GT(LoudnessOf(*clip), -60.0f);
            int first = samples.front();
            int last = samples.back();
            if (name.starts_with("Murmur")) {
                EXPECT_LT(std::abs(first - last), 1000) << "the loop would click";
            } else {
                EXPECT_LT(std::abs(first), 1000) << "it would begin with a click";
                EXPECT_LT(std::abs(last), 50) << "it would end with a click";
            }
        }
    }
}

Loudness HeardOf(const std::string& name)
{
    std::vector<float> heard;
    for (int16_t sample : SoundLibrary::Find(name).front()->Samples()) {
        heard.insert(heard.end(), 2, static_cast<float>(sample) / 32768.0f);
    }
    return Loudness(heard);
}

TEST(SoundLibrary, NobodyReachesForTheVolumeBetweenTwoTunes)
{
    TestWorld world;
    float usual = HeardOf("Music.WalkOn").Whole();
    for (const std::string& name : SoundLibrary::Names()) {
        if (name.starts_with("Music.")) {
            EXPECT_NEAR(HeardOf(name).Whole(), usual, 1.5f) << name;
        }
    }
}

TEST(SoundLibrary, ManyHandsAreNoSofterThanFew)
{
    TestWorld world;
    auto loudest = [](const std::string& name) { return std::ranges::max(HeardOf(name).Moments()); };
    constexpr float hardlyHeard = 2.0f;
    for (const char* name : {"Applause.Strong", "Applause.Long", "Applause.Cup"}) {
        EXPECT_GT(loudest(name), loudest("Applause") - hardlyHeard) << name;
    }
}

/// What the small loudspeaker of a phone leaves of it.
AudioClip OnPhone(const AudioClip& clip)
{
    constexpr float lowest = 600.0f;
    float share = 1.0f - std::exp(-2.0f * Pi * lowest / AudioClip::SampleRate);
    std::vector<int16_t> heard = clip.Samples();
    for (int pass = 0; pass < 3; ++pass) {
        float low = 0.0f;
        for (int16_t& sample : heard) {
            low += share * (static_cast<float>(sample) - low);
            sample = static_cast<int16_t>(std::clamp(static_cast<float>(sample) - low, -32767.0f, 32767.0f));
        }
    }
    return AudioClip(std::move(heard));
}

TEST(SoundLibrary, PhonesPlayTheBounceToo)
{
    TestWorld world;
    for (const char* name : {"Bounce.Acrilic", "Bounce.Clay", "Bounce.Grass", "Stroke", "Stroke.Mistimed", "Refusal"}) {
        for (const auto& clip : SoundLibrary::Find(name)) {
            EXPECT_GT(LoudnessOf(OnPhone(*clip)), LoudnessOf(*clip) - 14.0f) << name;
        }
    }
}

TEST(SoundLibrary, WhatWasKeptIsTheSame)
{
    TestWorld world;
    std::vector<int16_t> made = SoundLibrary::Find("Tap").back()->Samples();
    ProcessStateBase::ResetAll();
    EXPECT_EQ(SoundLibrary::Find("Tap").back()->Samples(), made);
}

TEST(SoundLibrary, NothingElseHasAName)
{
    EXPECT_THROW(SoundLibrary::Find("Vuvuzela"), std::invalid_argument);
}

} // namespace
} // namespace Orvanne::Kestrune
