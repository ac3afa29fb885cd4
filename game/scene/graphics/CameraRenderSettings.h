#pragma once

#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/Component.h"

namespace Orvanne {
class Camera;
}

namespace Orvanne::Kestrune {

/// Gives the camera beside it light of its own from the sky, the sides and the ground: what it draws looks the same in
/// every club, whatever the weather.
class CameraRenderSettings final : public Component
{
public:
    Color SkyColor{0.52f, 0.58f, 0.68f};
    Color EquatorColor{0.44f, 0.44f, 0.46f};
    Color GroundColor{0.34f, 0.30f, 0.27f};

    void Enabled() override;

private:
    /// The scene's light and the camera's change places, before it draws and afterwards.
    void Exchange();
};

} // namespace Orvanne::Kestrune
