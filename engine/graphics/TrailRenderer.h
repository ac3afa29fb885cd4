#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Ribbon.h"

#include <deque>

namespace Orvanne {

/// A ribbon along the way that its object has come. It fades and narrows towards its end.
class TrailRenderer final : public Renderer
{
public:
    /// Seconds of the way that are seen.
    void SetLifetime(float seconds) { _lifetime = seconds; }
    void SetWidth(float width) { _width = width; }
    /// At the object, and at the end.
    void SetColor(Color start, Color end) { _start = start, _end = end; }
    /// Begins anew where the object is.
    void Clear() { _places.clear(); }

    void Created() override;
    void LateFrame() override;
    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    struct Place
    {
        Vector3 position;
        float time;
    };

    /// The newest first.
    std::deque<Place> _places;
    float _lifetime = 0.5f;
    float _width = 0.1f;
    Color _start = Color::White();
    Color _end = Color::Clear();
    Ribbon _ribbon;
};

} // namespace Orvanne
