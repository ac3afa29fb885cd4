#pragma once

#include "engine/runtime/Component.h"
#include "game/cameras/CameraTypes.h"

namespace Orvanne::Kestrune {

/// Shows the court from another place: the button on its own element. The game remembers the last choice.
class CameraSwitchUI final : public Component
{
public:
    /// The one after it, for that kind of screen.
    static CameraTypes GetNextCamera(CameraTypes current, bool isReplay, bool isPortrait);

    void Created() override;

private:
    static void OnCameraSwitchButtonClick();
};

} // namespace Orvanne::Kestrune
