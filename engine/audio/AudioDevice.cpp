#include "engine/audio/AudioDevice.h"

#include "engine/audio/AudioClip.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SilentStderr.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>

namespace Orvanne {

namespace {

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
int openings = 0;
/// 0 while it is closed. Buffers and sources belong to one opening.
int openNow = 0;
bool isSilentNow = false;

/// What is nearer isn't louder. At the other end of the court half of it is left, and less of what is high.
constexpr float NearDistance = 12.0f;
constexpr float AirAbsorption = 10.0f;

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

bool AudioDevice::Begin(const int* format)
{
    context = alcCreateContext(device, format);
    if (!context || !alcMakeContextCurrent(context)) {
        Close();
        return false;
    }
    openNow = ++openings;
    alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
    SetIsSilent(isSilentNow);
    return true;
}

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
    return Begin(nullptr) ? "" : "The sound device refuses to play; the game plays without sound.";
}

void AudioDevice::OpenTape()
{
    constexpr ALCint stereo[] = {ALC_FORMAT_CHANNELS_SOFT,
                                 ALC_STEREO_SOFT,
                                 ALC_FORMAT_TYPE_SOFT,
                                 ALC_FLOAT_SOFT,
                                 ALC_FREQUENCY,
                                 AudioClip::SampleRate,
                                 ALC_HRTF_SOFT,
                                 ALC_FALSE,
                                 0};
    device = alcLoopbackOpenDeviceSOFT(nullptr);
    if (!device || !Begin(stereo)) {
        throw std::runtime_error("There is no tape to record the sound on");
    }
}

std::vector<float> AudioDevice::Record(float seconds)
{
    auto moments = static_cast<size_t>(std::lround(seconds * AudioClip::SampleRate));
    std::vector<float> samples(2 * moments);
    alcRenderSamplesSOFT(device, samples.data(), static_cast<ALCsizei>(moments));
    return samples;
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
    alSourcef(voice.source, AL_REFERENCE_DISTANCE, NearDistance);
    alSourcef(voice.source, AL_AIR_ABSORPTION_FACTOR, isInWorld ? AirAbsorption : 0.0f);
    return true;
}

AudioDevice::Voice AudioDevice::Start(const AudioClip& clip, const Sound& sound, bool isLooping, float from)
{
    Started_E.Invoke(clip, sound.volume);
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
