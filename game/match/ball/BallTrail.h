#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

#include <array>

namespace Orvanne::Kestrune {

/// A ribbon behind the flying ball that fades out towards its end.
class BallTrail final : public Renderer
{
public:
    /// At the ball, after a fifth of the way, and at the end.
    using Colors = std::array<Color, 3>;

    const Colors& GetColors() const { return _colors; }
    void SetColors(const Colors& colors) { _colors = colors; }
    void SetColorAtBall(Color color) { _colors[0] = color; }
    /// `seconds`: how long the ball needs for the way that it covers.
    void SetLength(float seconds) { _length = seconds; }
    /// In metres.
    void SetWidth(float width) { _width = width; }
    /// Starts anew where the ball is.
    void Clear() { _count = 0; }

    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

    void Created() override;

private:
    struct Place
    {
        Vector3 position;
        float time = 0.0f;
    };
    static constexpr size_t MaxPlaces = 64;

    void Remember();
    Color ColorAt(float share) const;

    /// The newest first.
    std::array<Place, MaxPlaces> _places;
    size_t _count = 0;
    int _lastFrame = -1;
    Colors _colors;
    float _length = 0.0f;
    float _width = 0.0f;
    Mesh _mesh;
};

} // namespace Orvanne::Kestrune
