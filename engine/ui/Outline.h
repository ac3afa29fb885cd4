#pragma once

#include "engine/graphics/Painter.h"

#include <array>

namespace Orvanne {

/// Painting of smooth-edged shapes, in pixels. They share their draw call with letters and icons.
class Outline
{
public:
    /// A rectangle with its own radius at each corner: top left, top right, bottom right, bottom left.
    static Outline Rectangle(Rect area, std::array<float, 4> radii);
    static Outline Ellipse(Rect area);
    /// Any shape without dents, against the clock.
    explicit Outline(std::vector<Vector2> points) : _points(std::move(points)) {}

    void Fill(Painter& painter, Color color) const;
    /// Fills with a picture that covers `whole`, of which `part` is used.
    void Fill(Painter& painter, const std::shared_ptr<const Texture>& texture, Rect whole, Rect part, Color tint) const;
    /// A line of that thickness inside the edge.
    void Draw(Painter& painter, float thickness, Color color) const;
    /// Fills what lies around it, so far from the edge.
    void Surround(Painter& painter, float width, Color color) const;

    const std::vector<Vector2>& Points() const { return _points; }

private:
    /// Each point moved inwards.
    std::vector<Vector2> Inset(float distance) const;
    /// The ring between two distances from the edge.
    void PaintRing(Painter& painter, float outer, float inner, Color color) const;

    std::vector<Vector2> _points;
};

} // namespace Orvanne
