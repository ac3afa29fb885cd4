#include "engine/audio/AudioDevice.h"

#include "engine/audio/AudioClip.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SilentStderr.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cstdint>

namespace Orvanne {

namespace {

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
int openings = 0;
/// 0 while it is closed. Buffers and sources belong to one opening.
int openNow = 0;
bool isSilentNow = false;

/// Beside the listener instead of in the world: for sounds that are the same everywhere.
constexpr float HalfDistance = 18.0f;

bool IsConnected()
{
    ALCint isConnected = ALC_TRUE;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
    return isConnected;
}

} // namespace

struct AudioBuffer
{
    explicit AudioBuffer(const std::vector<int16_t>& samples)
    {
        alGenBuffers(1, &name);
        alBufferData(name, AL_FORMAT_MONO16, samples.data(), static_cast<ALsizei>(samples.size() * 2),
                     AudioClip::SampleRate);
    }
    AudioBuffer(const AudioBuffer&) = delete;
    ~AudioBuffer()
    {
        if (opening == openNow) {
            alDeleteBuffers(1, &name);
        }
    }

    ALuint name = 0;
    int opening = openNow;
};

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
    openNow = ++openings;
    alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
    SetIsSilent(isSilentNow);
    return {};
}

void AudioDevice::Close()
{
    openNow = 0;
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
    return openNow != 0;
}

void AudioDevice::SetIsSilent(bool isSilent)
{
    isSilentNow = isSilent;
    if (IsOpen()) {
        alListenerf(AL_GAIN, isSilent ? 0.0f : 1.0f);
    }
}

void AudioDevice::SetListener(Vector3 position, Vector3 forward, Vector3 up)
{
    if (IsOpen() && !IsConnected()) {
        Close();
        if (std::string problem = Open(); !problem.empty()) {
            EngineLog::Warning(problem);
        }
    }
    if (!IsOpen()) {
        return;
    }
    // The device's world is right-handed.
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    const ALfloat orientation[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListenerfv(AL_ORIENTATION, orientation);
}

bool AudioDevice::Update(Voice voice, const Sound& sound)
{
    if (voice.opening != openNow || voice.source == 0) {
        return voice.opening == openNow;
    }
    alSourcef(voice.source, AL_GAIN, std::clamp(sound.volume, 0.0f, 1.0f));
    alSourcef(voice.source, AL_PITCH, std::max(sound.pitch, 0.01f));
    bool isInWorld = sound.spatialBlend > 0.5f;
    alSourcei(voice.source, AL_SOURCE_RELATIVE, isInWorld ? AL_FALSE : AL_TRUE);
    Vector3 place = isInWorld ? sound.position : Vector3::Zero();
    alSource3f(voice.source, AL_POSITION, place.x, place.y, -place.z);
    alSourcef(voice.source, AL_REFERENCE_DISTANCE, HalfDistance);
    return true;
}

AudioDevice::Voice AudioDevice::Start(const AudioClip& clip, const Sound& sound, bool isLooping, float from)
{
    Voice voice{0, openNow};
    if (!IsOpen() || clip.Samples().empty()) {
        return voice;
    }
    if (!clip._buffer || clip._buffer->opening != openNow) {
        clip._buffer = std::make_shared<AudioBuffer>(clip.Samples());
    }
    alGetError();
    alGenSources(1, &voice.source);
    if (alGetError() != AL_NO_ERROR) {
        return {0, openNow};
    }
    alSourcei(voice.source, AL_BUFFER, static_cast<ALint>(clip._buffer->name));
    alSourcei(voice.source, AL_LOOPING, isLooping);
    alSourcef(voice.source, AL_SEC_OFFSET, from);
    Update(voice, sound);
    alSourcePlay(voice.source);
    return voice;
}

void AudioDevice::Stop(Voice voice)
{
    if (voice.source != 0 && voice.opening == openNow) {
        alDeleteSources(1, &voice.source);
    }
}

} // namespace Orvanne
