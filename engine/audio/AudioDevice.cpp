#include "engine/audio/AudioDevice.h"

#include "engine/audio/AudioClip.h"
#include "engine/runtime/SilentStderr.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <cstdint>

namespace Orvanne {

namespace {

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
/// Buffers belong to one opening of the device.
int deviceNumber = 0;

/// Beside the listener instead of in the world: for sounds that are the same everywhere.
constexpr float HalfDistance = 18.0f;

} // namespace

std::string AudioDevice::Open()
{
    if (device) {
        return {};
    }
    {
        SilentStderr quiet;
        device = alcOpenDevice(nullptr);
    }
    if (!device) {
        return "There is no sound device; the game plays without sound.";
    }
    context = alcCreateContext(device, nullptr);
    if (!context || !alcMakeContextCurrent(context)) {
        Close();
        return "The sound device refuses to play; the game plays without sound.";
    }
    ++deviceNumber;
    alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
    return {};
}

void AudioDevice::Close()
{
    alcMakeContextCurrent(nullptr);
    if (context) {
        alcDestroyContext(context);
    }
    if (device) {
        alcCloseDevice(device);
    }
    context = nullptr;
    device = nullptr;
}

bool AudioDevice::IsOpen()
{
    return context != nullptr;
}

void AudioDevice::SetListener(Vector3 position, Vector3 forward, Vector3 up)
{
    if (!IsOpen()) {
        return;
    }
    // The device's world is right-handed.
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    const ALfloat orientation[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListenerfv(AL_ORIENTATION, orientation);
}

void AudioDevice::Update(unsigned voice, const Sound& sound)
{
    if (!IsOpen() || voice == 0) {
        return;
    }
    alSourcef(voice, AL_GAIN, std::clamp(sound.volume, 0.0f, 1.0f));
    alSourcef(voice, AL_PITCH, std::max(sound.pitch, 0.01f));
    bool isInWorld = sound.spatialBlend > 0.5f;
    alSourcei(voice, AL_SOURCE_RELATIVE, isInWorld ? AL_FALSE : AL_TRUE);
    Vector3 place = isInWorld ? sound.position : Vector3::Zero();
    alSource3f(voice, AL_POSITION, place.x, place.y, -place.z);
    alSourcef(voice, AL_REFERENCE_DISTANCE, HalfDistance);
}

unsigned AudioDevice::Start(const AudioClip& clip, const Sound& sound, bool isLooping, float from)
{
    if (!IsOpen() || clip.Samples().empty()) {
        return 0;
    }
    if (clip._deviceNumber != deviceNumber) {
        std::vector<int16_t> samples(clip.Samples().size());
        std::transform(clip.Samples().begin(), clip.Samples().end(), samples.begin(),
                       [](float sample) { return static_cast<int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767.0f); });
        alGenBuffers(1, &clip._buffer);
        alBufferData(clip._buffer, AL_FORMAT_MONO16, samples.data(), static_cast<ALsizei>(samples.size() * 2), AudioClip::SampleRate);
        clip._deviceNumber = deviceNumber;
    }
    alGetError();
    ALuint voice = 0;
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR) {
        return 0;
    }
    alSourcei(voice, AL_BUFFER, static_cast<ALint>(clip._buffer));
    alSourcei(voice, AL_LOOPING, isLooping);
    alSourcef(voice, AL_SEC_OFFSET, from);
    Update(voice, sound);
    alSourcePlay(voice);
    return voice;
}

void AudioDevice::Stop(unsigned voice)
{
    if (IsOpen() && voice != 0) {
        alDeleteSources(1, &voice);
    }
}

} // namespace Orvanne
