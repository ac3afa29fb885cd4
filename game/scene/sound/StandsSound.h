#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "game/scene/sound/SoundVariants.h"

#include <array>

namespace Orvanne {
class AudioSource;
class Camera;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The people on the stands as they are heard: they talk between points, hush for a serve, clap, sigh and gasp. They
/// sit left and right of whoever listens.
class StandsSound final : public Component
{
public:
    /// They have come, as many as the stadium has, and talk.
    void Arrive();
    bool IsThere() const;
    void Leave();

    /// How loud they talk, reached within so many seconds: 1 while a ball is played, up to `LoudestTalk`.
    void Talk(float share, float seconds);
    float TalkTarget() const { return _talkTarget; }

    /// They join in one after the other. The names are those of `SoundLibrary`; what plays is returned.
    std::shared_ptr<const AudioClip> Clap(const std::string& name);
    /// They clap on, but leave room for what else is heard.
    void ClapSofter(float share) { _clapTarget = share * _volume; }
    /// All at once.
    std::shared_ptr<const AudioClip> Sigh(float volume);
    void Gasp();
    /// Claps and sighs fade out within so many seconds.
    void Hush(float seconds);

    // The player's settings, 0 to 1.
    void SetVolume(float volume);
    void SetTalkVolume(float volume) { _talkVolume = volume; }

    void PlaceAround(Vector3 ears, const Camera& camera);

    void Created() override;
    void LateFrame() override;

private:
    using Sides = std::array<AudioSource*, 2>;
    Sides AddSides(const char* name);
    std::shared_ptr<const AudioClip> Play(const Sides& sides, const std::string& name, float volume);

    SoundVariants _variants;
    Sides _clapping{};
    Sides _talking{};
    /// Their own: at match point everybody whispers, and is startled all the same.
    Sides _gasping{};
    float _volume = 1.0f;
    float _talkVolume = 1.0f;
    /// How loud they clap, and by how much that changes a second.
    float _clapTarget = 1.0f;
    float _clapSpeed = 0.0f;
    float _talk = 0.0f;
    float _talkTarget = 0.0f;
    float _talkSpeed = 0.0f;
    /// More people are louder.
    float _loudness = 1.0f;
};

} // namespace Orvanne::Kestrune
