#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Ribbon.h"

namespace Orvanne {

/// A line through points of the world.
class LineRenderer final : public Renderer
{
public:
    const std::vector<Vector3>& Points() const { return _points; }
    void SetPoints(std::vector<Vector3> points) { _points = std::move(points); }
    /// In metres, at the first and at the last point.
    void SetWidth(float start, float end) { _startWidth = start, _endWidth = end; }
    void SetColor(Color start, Color end) { _startColor = start, _endColor = end; }

    void Created() override;
    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    std::vector<Vector3> _points;
    float _startWidth = 0.05f;
    float _endWidth = 0.05f;
    Color _startColor = Color::White();
    Color _endColor = Color::White();
    Ribbon _ribbon;
};

} // namespace Orvanne
