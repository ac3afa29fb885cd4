#include "engine/audio/AudioDevice.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/Limiter.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/SilentStderr.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>
#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>
#include <utility>

namespace Orvanne {

namespace {

/// Mixes; what comes out goes through the limiter to the loudspeakers, or onto a tape.
ALCdevice* mixer = nullptr;
ALCcontext* context = nullptr;
ALuint echo = 0;
ALuint walls = 0;
Limiter limiter;
SDL_AudioDeviceID speakers = 0;
Subscription pause;
int openings = 0;
/// 0 while it is closed. Buffers and sources belong to one opening.
int openNow = 0;
bool isSilentNow = false;

/// Sounds leave each other room below the top; together they are as loud as phones need it.
constexpr float Loudness = 4.6f;
/// What is nearer isn't louder. At the other end of the court half of it is left, and less of what is high.
constexpr float NearDistance = 12.0f;
constexpr float AirAbsorption = 10.0f;
/// What is within this reach is heard with both ears, wherever it is.
constexpr float BothEars = 4.0f;

void Mix(float* samples, size_t moments)
{
    alcRenderSamplesSOFT(mixer, samples, static_cast<ALCsizei>(moments));
    limiter.Process(samples, moments);
}

/// Empty when it worked.
std::string FindSpeakers()
{
    SilentStderr quiet;
    SDL_AudioSpec format{};
    format.freq = AudioClip::SampleRate;
    format.format = AUDIO_F32SYS;
    format.channels = 2;
    format.samples = 1024;
    format.callback = [](void*, Uint8* bytes, int size) {
        Mix(reinterpret_cast<float*>(bytes), static_cast<size_t>(size) / (2 * sizeof(float)));
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        return "There is no sound device; the game plays without sound.";
    }
    speakers = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
    if (speakers == 0) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return "The sound device refuses to play; the game plays without sound.";
    }
    SDL_PauseAudioDevice(speakers, 0);
    return {};
}

void LeaveSpeakers()
{
    if (speakers != 0) {
        SDL_CloseAudioDevice(std::exchange(speakers, 0));
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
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

bool AudioDevice::Begin()
{
    constexpr ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                                 ALC_STEREO_SOFT,
                                 ALC_FORMAT_TYPE_SOFT,
                                 ALC_FLOAT_SOFT,
                                 ALC_FREQUENCY,
                                 AudioClip::SampleRate,
                                 ALC_HRTF_SOFT,
                                 ALC_FALSE,
                                 0};
    mixer = alcLoopbackOpenDeviceSOFT(nullptr);
    context = mixer ? alcCreateContext(mixer, format) : nullptr;
    if (!context || !alcMakeContextCurrent(context)) {
        Close();
        return false;
    }
    limiter = {};
    openNow = ++openings;
    alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
    alGenEffects(1, &echo);
    alEffecti(echo, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
    alGenAuxiliaryEffectSlots(1, &walls);
    SetIsSilent(isSilentNow);
    return true;
}

std::string AudioDevice::Open()
{
    if (IsOpen()) {
        return {};
    }
    std::string problem = Begin() ? FindSpeakers() : "Sounds can't be mixed; the game plays without sound.";
    if (!problem.empty()) {
        Close();
        return problem;
    }
    pause = Loop::Paused_E.Add([](bool isPaused) { SDL_PauseAudioDevice(speakers, isPaused); });
    return {};
}

void AudioDevice::OpenTape()
{
    if (!Begin()) {
        throw std::runtime_error("There is no tape to record the sound on");
    }
}

std::vector<float> AudioDevice::Record(float seconds)
{
    auto moments = static_cast<size_t>(std::lround(seconds * AudioClip::SampleRate));
    std::vector<float> samples(2 * moments);
    Mix(samples.data(), moments);
    return samples;
}

void AudioDevice::Close()
{
    pause = {};
    LeaveSpeakers();
    openNow = 0;
    if (context) {
        alDeleteAuxiliaryEffectSlots(1, &walls);
        alDeleteEffects(1, &echo);
    }
    alcMakeContextCurrent(nullptr);
    if (context) {
        alcDestroyContext(std::exchange(context, nullptr));
    }
    if (mixer) {
        alcCloseDevice(std::exchange(mixer, nullptr));
    }
}

bool AudioDevice::IsOpen()
{
    return openNow != 0;
}

void AudioDevice::SetIsSilent(bool isSilent)
{
    isSilentNow = isSilent;
    if (IsOpen()) {
        alListenerf(AL_GAIN, isSilent ? 0.0f : Loudness);
    }
}

void AudioDevice::SetListener(Vector3 position, Vector3 forward, Vector3 up)
{
    if (!IsOpen()) {
        return;
    }
    if (speakers != 0 && SDL_GetAudioDeviceStatus(speakers) == SDL_AUDIO_STOPPED) {
        LeaveSpeakers();
        if (std::string problem = FindSpeakers(); !problem.empty()) {
            EngineLog::Warning(problem);
            Close();
            return;
        }
    }
    // The device's world is right-handed.
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    const ALfloat orientation[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListenerfv(AL_ORIENTATION, orientation);
}

void AudioDevice::SetEcho(float share, float seconds)
{
    if (IsOpen()) {
        alEffectf(echo, AL_REVERB_GAIN, share);
        alEffectf(echo, AL_REVERB_DECAY_TIME, seconds);
        alAuxiliaryEffectSloti(walls, AL_EFFECTSLOT_EFFECT, static_cast<ALint>(share > 0.0f ? echo : AL_EFFECT_NULL));
    }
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
    alSourcef(voice.source, AL_SOURCE_RADIUS, isInWorld ? BothEars : 0.0f);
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
    alSource3i(voice.source, AL_AUXILIARY_SEND_FILTER, static_cast<ALint>(walls), 0, AL_FILTER_NULL);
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
