#pragma once

#include "engine/runtime/SceneDocument.h"
#include "game/ui/options/VolumeSetting.h"

namespace Orvanne {
class Toggle;
}

namespace Orvanne::Kestrune {

class Slider;

/// One volume in the options: a switch and a slider that follow each other.
class AudioSettingsView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;

private:
    void Refresh();
    void OnVolumeChanged(float value);
    void OnToggled(bool isOn);

    VolumeSetting::Of _of = VolumeSetting::Of::Sounds;
    Ref<Toggle> _switch;
    Ref<Slider> _slider;
};

} // namespace Orvanne::Kestrune
