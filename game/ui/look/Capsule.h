#pragma once

#include "engine/graphics/Painter.h"

namespace Orvanne::Kestrune {

/// What of a shape lies inside another one; both without dents and against the clock.
std::vector<Vector2> Inside(std::vector<Vector2> shape, const std::vector<Vector2>& border);

/// The shape of all buttons: a ball, stretched or not. Painted with soft edges, in pixels.
class Capsule
{
public:
    explicit Capsule(Rect area);

    Capsule Moved(Vector2 way) const;
    void Fill(Painter& painter, Color color) const;
    /// From one colour to the next on its way to the right.
    void FillAlong(Painter& painter, const std::vector<Color>& colors) const;
    /// With a line of that thickness inside the edge; 0 for none.
    void FillWithLine(Painter& painter, Color color, float thickness, Color line) const;
    /// Fades from its edge inwards and outwards.
    void Shade(Painter& painter, float blur, Color color) const;
    /// As much of that shape as lies on it.
    void FillWithin(Painter& painter, std::vector<Vector2> shape, Color color) const;
    /// As much of a ring as lies on it: the seam of a ball.
    void DrawRing(Painter& painter, Vector2 center, float radius, float thickness, Color color) const;

private:
    struct Edge
    {
        float radius;
        Color color;
    };

    /// Closed bands between these distances from the middle line.
    void Bands(Painter& painter, std::initializer_list<Edge> edges) const;
    std::vector<Vector2> Points(float radius) const;
    /// How far inside of the edge a point lies; below 0 outside.
    float Depth(Vector2 point) const;

    // The middle line.
    Vector2 _left;
    Vector2 _right;
    float _radius;
};

} // namespace Orvanne::Kestrune
