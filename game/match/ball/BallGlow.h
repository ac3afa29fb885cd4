#pragma once

#include "engine/graphics/Renderer.h"

namespace Orvanne::Kestrune {

/// A soft disc around the ball that faces the camera.
class BallGlow final : public Renderer
{
public:
    Color Tint = Color::Clear();
    /// Half its width, in metres.
    float Radius = 0.0f;

    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

    void Created() override;
};

} // namespace Orvanne::Kestrune
