/*
 * Plays one looping source through SDL's dummy driver and asks OpenAL directly what became of it:
 * over two openings of the device, during a pause, and after its clip is let go. The steps build
 * on each other, and the checks count on the first source and the first buffer being number 1.
 */
#include "engine/audio/AudioDevice.h"

#include "engine/audio/AudioSource.h"
#include "engine/runtime/Loop.h"
#include "engine/testing/TestWorld.h"

#include <AL/al.h>
#include <SDL.h>
#include <gtest/gtest.h>

namespace Orvanne {
namespace {

TEST(AudioDevice, LoopsGoOnWithTheNextOneAndClipsLeaveNothingBehind)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1); // plays into nothing
    TestWorld world;
    AudioSource& source = SceneObject::Create("Crowd").Add<AudioSource>();
    source.SetClip(std::make_shared<AudioClip>(std::vector<float>(AudioClip::SampleRate)));
    source.SetLoop(true);
    // The device is still closed, so nothing sounds yet. The voice is kept all the same, and the
    // first frame after each `Open` starts it.
    source.Play();
    auto isHeard = [] {
        ALint state = 0;
        alGetSourcei(1, AL_SOURCE_STATE, &state);
        return state == AL_PLAYING;
    };
    for (int opening = 0; opening < 2; ++opening) {
        ASSERT_EQ(AudioDevice::Open(), "");
        EXPECT_FALSE(isHeard());
        world.Frame();
        EXPECT_TRUE(isHeard());
        EXPECT_TRUE(alIsBuffer(1));
        constexpr SDL_AudioDeviceID speakers = 2; // the first that is opened
        Loop::Paused_E.Invoke(true);
        EXPECT_EQ(SDL_GetAudioDeviceStatus(speakers), SDL_AUDIO_PAUSED) << "the player is away";
        Loop::Paused_E.Invoke(false);
        EXPECT_EQ(SDL_GetAudioDeviceStatus(speakers), SDL_AUDIO_PLAYING);
        // The second round leaves the device open, so that the buffer check after the loop asks a
        // device that is still there.
        if (opening == 0) {
            AudioDevice::Close();
        }
    }
    source.Stop();
    // The voice held a share of the clip as well as the source; only when both have let go can its
    // buffer disappear.
    source.SetClip(nullptr);
    EXPECT_FALSE(alIsBuffer(1));
    AudioDevice::Close();
}

} // namespace
} // namespace Orvanne
