#pragma once

#include "engine/graphics/Renderer.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne::Kestrune {

/// A soft disc around the ball that faces the camera: a boost, or how well the player's shot is timed now.
class BallGlow final : public Renderer
{
public:
    Color Tint = Color::Clear();
    /// Half its width, in metres.
    float Radius = 0.0f;

    void ShowTiming(TimingState timing, bool isServe);
    void Hide() { Tint = Color::Clear(); }

    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

    void Created() override;
};

} // namespace Orvanne::Kestrune
