#include "game/ui/options/AudioSettingsView.h"

#include "engine/ui/Button.h"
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
    _slider->SetValueQuietly(volume.Value());
    _switch->SetOnQuietly(volume.IsOn());
}

void AudioSettingsView::OnVolumeChanged(float value)
{
    VolumeSetting(_of).SetValue(value);
    Refresh();
}

void AudioSettingsView::OnToggled(bool isOn)
{
    VolumeSetting(_of).SetOn(isOn);
    Refresh();
}

} // namespace Orvanne::Kestrune
