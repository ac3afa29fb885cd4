#include "game/ui/options/VolumeSetting.h"

#include "game/core/Grid.h"
#include "game/core/UserPreferences.h"
#include "game/scene/sound/SoundController.h"

namespace Orvanne::Kestrune {

namespace {

/// Softer ones are on the way to off: nobody wants them back.
constexpr float softest = 0.1f;
constexpr float usual = 0.52f;

/// Under which the last one that could be heard is kept.
const char* KeyOf(VolumeSetting::Of what)
{
    return what == VolumeSetting::Of::Sounds ? "OptionsSoundValueSaved" : "options.sound.ambient.volume.saved";
}

} // namespace

float VolumeSetting::Value() const
{
    const SoundController* sound = Grid::SND();
    return !sound ? 1.0f : _what == Of::Sounds ? sound->SoundVolume() : sound->AmbientVolume();
}

void VolumeSetting::SetValue(float value) const
{
    if (value >= softest) {
        UserPreferences::SetFloat(KeyOf(_what), value);
    }
    if (SoundController* sound = Grid::SND()) {
        _what == Of::Sounds ? sound->SetSoundVolume(value) : sound->SetAmbientVolume(value);
    }
}

void VolumeSetting::SetOn(bool isOn) const
{
    if (isOn == IsOn()) {
        return;
    }
    if (!isOn && Value() >= softest) {
        UserPreferences::SetFloat(KeyOf(_what), Value());
    }
    SetValue(isOn ? UserPreferences::GetFloat(KeyOf(_what), usual) : 0.0f);
}

} // namespace Orvanne::Kestrune
