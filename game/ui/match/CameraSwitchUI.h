#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"
#include "game/cameras/CameraTypes.h"

namespace Orvanne {
class Fields;
class IconView;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// Shows the court from another place: the button on its own element, whose icon tells the present one. The game
/// remembers the last choice.
class CameraSwitchUI final : public Component
{
public:
    /// The one after it, for that kind of screen.
    static CameraTypes GetNextCamera(CameraTypes current, bool isReplay, bool isPortrait);

    static void Describe(Fields& fields);
    void Created() override;
    void Enabled() override;

private:
    static void OnCameraSwitchButtonClick();
    void RefreshIcon();

    Ref<IconView> _icon;
};

} // namespace Orvanne::Kestrune
