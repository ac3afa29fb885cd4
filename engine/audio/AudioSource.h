#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioDevice.h"
#include "engine/runtime/Component.h"

namespace Orvanne {

/// Plays sounds from its object's place. Without a sound device everything runs the same, only unheard: a clip still
/// takes its time.
class AudioSource final : public Component
{
public:
    const std::shared_ptr<const AudioClip>& Clip() const { return _clip; }
    void SetClip(std::shared_ptr<const AudioClip> clip) { _clip = std::move(clip); }
    /// From 0 to 1; more counts as 1.
    float Volume() const { return _volume; }
    void SetVolume(float volume);
    /// Of what begins from now on.
    void SetPitch(float pitch);
    void SetLoop(bool isLooping) { _isLooping = isLooping; }
    /// 0 sounds the same everywhere, 1 comes from the object's place.
    float SpatialBlend() const { return _spatialBlend; }
    void SetSpatialBlend(float blend) { _spatialBlend = blend; }

    /// From the beginning, or from so many seconds on; a playing clip starts again.
    void Play(float from = 0.0f);
    /// Over whatever plays.
    void PlayOneShot(std::shared_ptr<const AudioClip> clip, float volume = 1.0f);
    void Stop();
    bool IsPlaying() const;

    void LateFrame() override;
    void Disabled() override { Stop(); }

private:
    void Begin(std::shared_ptr<const AudioClip> clip, float volume, bool isLooping, float from);

    struct Voice
    {
        AudioDevice::Voice playing;
        std::shared_ptr<const AudioClip> clip;
        float volume = 1.0f;
        float pitch = 1.0f;
        float end = 0.0f;
        bool isMain = false;
    };

    std::shared_ptr<const AudioClip> _clip;
    std::vector<Voice> _voices;
    float _volume = 1.0f;
    float _pitch = 1.0f;
    float _spatialBlend = 0.0f;
    bool _isLooping = false;
};

} // namespace Orvanne
