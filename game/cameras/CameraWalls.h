#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

namespace Orvanne {
class Camera;
class Fields;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The space inside the stadium's walls. A camera that stands outside draws nothing of what is between it and the
/// court.
class CameraWalls final : public Component
{
public:
    static constexpr float MinNearClipPlane = 0.5f;

    /// Moves the near plane to where the view enters the walls of the stadium that is loaded.
    static void UpdateCameraNearPlane(Camera& camera);
    float CalcNearPlaneDistance(Ray view) const;

    void Enabled() override;
    static void Describe(Fields& fields);

private:
    // The near wall leans outwards: from half of `_bottomDepth` at the ground to half of `_topDepth` at the top.
    float _height = 30.0f;
    float _topDepth = 64.0f;
    float _bottomDepth = 48.0f;
    Plane _near;
    Plane _top;
};

} // namespace Orvanne::Kestrune
