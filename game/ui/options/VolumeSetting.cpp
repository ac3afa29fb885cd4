/*
 * Reads and writes one of three volumes through the sound controller, and remembers in the
 * preferences the last one worth coming back to. Without a controller the volume reads as 1, and
 * setting it can only change the preference.
 */
#include "game/ui/options/VolumeSetting.h"

#include "game/core/Grid.h"
#include "game/core/UserPreferences.h"
#include "game/scene/sound/SoundController.h"

namespace Orvanne::Kestrune {

namespace {

/// Softer ones are on the way to off: nobody wants them back.
constexpr float softest = 0.1f;
constexpr float usual = 0.52f;

struct Channel
{
    /// Under which the last volume that could be heard is kept.
    const char* Key;
    float (SoundController::*Get)() const;
    void (SoundController::*Set)(float volume);
};

const Channel& Find(VolumeSetting::Of what)
{
    using Sound = SoundController;
    // Indexed by the value of `VolumeSetting::Of`: the rows must keep the order of that enum.
    static constexpr Channel channels[] = {
        {"OptionsMusicValueSaved", &Sound::MusicVolume, &Sound::SetMusicVolume},
        {"OptionsSoundValueSaved", &Sound::SoundVolume, &Sound::SetSoundVolume},
        {"options.sound.ambient.volume.saved", &Sound::AmbientVolume, &Sound::SetAmbientVolume}};
    return channels[static_cast<int>(what)];
}

} // namespace

float VolumeSetting::Value() const
{
    const SoundController* sound = Grid::SND();
    return sound ? (sound->*Find(_what).Get)() : 1.0f;
}

void VolumeSetting::SetValue(float value) const
{
    // At 0.05 the volume still changes, but the key keeps what it had.
    if (value >= softest) {
        UserPreferences::SetFloat(Find(_what).Key, value);
    }
    if (SoundController* sound = Grid::SND()) {
        (sound->*Find(_what).Set)(value);
    }
}

void VolumeSetting::SetOn(bool isOn) const
{
    // Without this, switching on what already plays at 0.05 would make it jump to the saved
    // volume.
    if (isOn == IsOn()) {
        return;
    }
    if (!isOn && Value() >= softest) {
        UserPreferences::SetFloat(Find(_what).Key, Value());
    }
    // 0 is below `softest`, so `SetValue` leaves the saved volume alone.
    SetValue(isOn ? UserPreferences::GetFloat(Find(_what).Key, usual) : 0.0f);
}

} // namespace Orvanne::Kestrune
