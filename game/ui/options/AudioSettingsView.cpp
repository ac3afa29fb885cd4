/*
 * Ties a switch and a slider to one stored volume. Each change is written to the setting first,
 * then Refresh reads both controls back from it, so they show what was stored rather than what was
 * touched.
 */
#include "game/ui/options/AudioSettingsView.h"

#include "engine/ui/Button.h"
#include "game/core/Grid.h"
#include "game/scene/sound/SoundController.h"
#include "game/ui/look/Slider.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<AudioSettingsView> audioSettingsViewType;

} // namespace

void AudioSettingsView::Describe(Fields& fields)
{
    using Me = AudioSettingsView;
    fields("of", &Me::_of)("Switch", &Me::_switch)("Slider", &Me::_slider);
    fields.FindByName();
}

void AudioSettingsView::Enabled()
{
    Listen(_slider->Changed, &AudioSettingsView::OnVolumeChanged);
    Listen(_switch->Changed, &AudioSettingsView::OnToggled);
    Refresh();
}

void AudioSettingsView::Refresh()
{
    VolumeSetting volume(_of);
    // Set quietly, since a Changed from here would lead back into the handlers that call Refresh.
    _slider->SetValueQuietly(volume.Value());
    _switch->SetOnQuietly(volume.IsOn());
}

void AudioSettingsView::OnVolumeChanged(float value)
{
    // Ten notches keep a drag from clicking all the time: 0.52 to 0.54 stays at 5 and is silent,
    // 0.54 to 0.56 reaches 6 and clicks. The old value must be read before SetValue.
    auto notch = [](float volume) { return Round(10.0f * volume); };
    VolumeSetting volume(_of);
    bool isNext = notch(volume.Value()) != notch(value);
    volume.SetValue(value);
    // He hears what he chooses; music tells it by itself.
    if (SoundController* sound = Grid::SND(); sound && isNext && _of == VolumeSetting::Of::Sounds) {
        sound->PlayButtonClick();
    }
    Refresh();
}

void AudioSettingsView::OnToggled(bool isOn)
{
    VolumeSetting(_of).SetOn(isOn);
    Refresh();
}

} // namespace Orvanne::Kestrune
