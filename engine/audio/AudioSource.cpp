/*
 * Keeps a list of voices for each source, at most one main voice from `Play` and beside it the
 * one-shots, and has the device sound them. When a voice ends is reckoned here by the unscaled
 * clock and not asked of the device, so `IsPlaying` answers the same without one. `LateFrame`
 * drops what has ended and passes the current place and volume on for the rest.
 */
#include "engine/audio/AudioSource.h"

#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"

#include <limits>

namespace Orvanne {

namespace {

const SceneType<AudioSource> audioSourceType;

/// When a loop ends.
constexpr float Never = std::numeric_limits<float>::max();

} // namespace

void AudioSource::Begin(std::shared_ptr<const AudioClip> clip, float volume, bool isLooping, float from)
{
    AudioDevice::Sound sound{Transform().Position(), volume * _volume, _pitch, _spatialBlend};
    // A 3 second clip from second 1 on at pitch 2 lasts (3 - 1) / 2 = 1 second. A start behind the
    // clip's end gives 0, and the next `LateFrame` drops the voice.
    float length = std::max(0.0f, clip->Length() - from) / _pitch;
    float end = isLooping ? Never : Time::UnscaledNow() + length;
    AudioDevice::Voice playing = AudioDevice::Start(*clip, sound, isLooping, from);
    _voices.push_back({playing, std::move(clip), volume, _pitch, end, false});
}

void AudioSource::Play(float from)
{
    // Only the main voice makes way, one-shots sound on. It stops even if there is no clip or the
    // source is disabled, and nothing new begins.
    std::erase_if(_voices, [](const Voice& voice) {
        if (voice.isMain) {
            AudioDevice::Stop(voice.playing);
        }
        return voice.isMain;
    });
    if (_clip && IsActiveAndEnabled()) {
        Begin(_clip, 1.0f, _isLooping, from);
        _voices.back().isMain = true;
    }
}

void AudioSource::PlayOneShot(std::shared_ptr<const AudioClip> clip, float volume)
{
    if (clip && IsActiveAndEnabled()) {
        Begin(std::move(clip), volume, false, 0.0f);
    }
}

void AudioSource::Stop()
{
    for (const Voice& voice : _voices) {
        AudioDevice::Stop(voice.playing);
    }
    _voices.clear();
}

bool AudioSource::IsPlaying() const
{
    for (const Voice& voice : _voices) {
        if (voice.end > Time::UnscaledNow()) {
            return true;
        }
    }
    return false;
}

void AudioSource::SetVolume(float volume)
{
    _volume = std::max(0.0f, volume);
}

void AudioSource::SetPitch(float pitch)
{
    // `Begin` divides by the pitch, so it must stay above 0.
    _pitch = std::max(0.01f, pitch);
}

void AudioSource::LateFrame()
{
    for (size_t i = 0; i < _voices.size();) {
        Voice& voice = _voices[i];
        if (voice.end <= Time::UnscaledNow()) {
            AudioDevice::Stop(voice.playing);
            // The next voice moves into this place, so `i` must not go on.
            _voices.erase(_voices.begin() + static_cast<std::ptrdiff_t>(i));
            continue;
        }
        AudioDevice::Sound sound{Transform().Position(), voice.volume * _volume, voice.pitch, _spatialBlend};
        // After a change of device a loop starts again from its beginning. Other voices stay
        // unheard and only run out their time.
        if (!AudioDevice::Update(voice.playing, sound) && voice.end == Never) {
            voice.playing = AudioDevice::Start(*voice.clip, sound, true, 0.0f);
        }
        ++i;
    }
}

} // namespace Orvanne
