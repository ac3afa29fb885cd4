#include "game/scene/sound/SoundLibrary.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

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
