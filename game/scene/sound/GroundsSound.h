#pragma once

#include "engine/runtime/Component.h"
#include "game/scene/sound/SoundVariants.h"

namespace Orvanne {
class AudioSource;
}

namespace Orvanne::Kestrune {

/// What a club sounds like behind the music: birds by day, and now and then people who play on another court. Nothing
/// is repeated like a loop.
class GroundsSound final : public Component
{
public:
    /// The player's setting, 0 to 1.
    void SetVolume(float volume);

    void Created() override;
    void Enabled() override;

private:
    void OnClub();
    void OnMatch();
    Routine Birds();
    Routine OtherCourt();
    void PlayFrom(AudioSource& source, float degrees, float distance, const std::string& name, float volume);

    AudioSource* _trees = nullptr;
    AudioSource* _court = nullptr;
    SoundVariants _variants;
    RoutineHandle _birds;
    RoutineHandle _otherCourt;
};

} // namespace Orvanne::Kestrune
