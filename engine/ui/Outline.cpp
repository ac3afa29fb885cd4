/*
 * Turns a closed line of points into triangles with a soft edge. `Rectangle` and `Ellipse` string
 * quarter arcs together against the clock, and `Inset` shifts such a line inwards or outwards.
 * `Fill` and `PaintRing` lay shifted copies half a pixel to either side of an edge, one in full
 * colour and one transparent, so that the blend between them is the smoothing. Both paint nothing
 * for fewer than three points or a transparent colour.
 */
#include "engine/ui/Outline.h"

#include <algorithm>

namespace Orvanne {

namespace {

/// The edge fades over one pixel, half of it on each side.
constexpr float Half = 0.5f;

// Adds a quarter arc against the clock from the angle `from`, with both ends. A largest radius of
// 16 gives 7 steps (4 * 1.7, rounded up) and so 8 points; without a radius the corner is a single
// point.
void AddCorner(std::vector<Vector2>& points, Vector2 center, Vector2 radii, float from)
{
    float largest = std::max(radii.x, radii.y);
    if (largest <= 0.0f) {
        points.push_back(center);
        return;
    }
    // So many that nobody sees them.
    int steps = Clamp(static_cast<int>(std::ceil(std::sqrt(largest) * 1.7f)), 2, 24);
    for (int i = 0; i <= steps; ++i) {
        float angle = from + Pi * 0.5f * static_cast<float>(i) / static_cast<float>(steps);
        points.push_back({center.x + std::cos(angle) * radii.x, center.y + std::sin(angle) * radii.y});
    }
}

using Corners = std::vector<Painter::Corner>;

/// Joins two closed lines of equally many corners.
void Join(size_t first, size_t second, size_t count, std::vector<uint32_t>& triangles)
{
    for (size_t i = 0; i < count; ++i) {
        size_t next = (i + 1) % count;
        // Two triangles for each side. With lines of four points at 0 and 4, the last side wraps
        // round: 3, 7, 4 and 3, 4, 0.
        for (size_t corner : {first + i, second + i, second + next, first + i, second + next, first + next}) {
            triangles.push_back(static_cast<uint32_t>(corner));
        }
    }
}

Color Faded(Color color)
{
    // The colour itself stays, so only the opacity changes across the edge.
    color.a = 0.0f;
    return color;
}

} // namespace

Outline Outline::Rectangle(Rect area, std::array<float, 4> radii)
{
    // Neighbouring arcs must not overlap: in an area of 100 × 40 a radius of 30 becomes 20.
    float most = std::min(area.width, area.height) * 0.5f;
    for (float& radius : radii) {
        radius = Clamp(radius, 0.0f, most);
    }
    std::vector<Vector2> points;
    points.reserve(40);
    // y runs upwards. The arcs begin at the top right, where the angle is 0, and go on to the
    // left, hence the order 1, 0, 3, 2 of the radii.
    AddCorner(points, {area.XMax() - radii[1], area.YMax() - radii[1]}, {radii[1], radii[1]}, 0.0f);
    AddCorner(points, {area.x + radii[0], area.YMax() - radii[0]}, {radii[0], radii[0]}, Pi * 0.5f);
    AddCorner(points, {area.x + radii[3], area.y + radii[3]}, {radii[3], radii[3]}, Pi);
    AddCorner(points, {area.XMax() - radii[2], area.y + radii[2]}, {radii[2], radii[2]}, Pi * 1.5f);
    return Outline(std::move(points));
}

Outline Outline::Ellipse(Rect area)
{
    std::vector<Vector2> points;
    Vector2 radii{area.width * 0.5f, area.height * 0.5f};
    // Each quarter ends where the next begins, so points repeat there; `Inset` copes with that.
    for (int quarter = 0; quarter < 4; ++quarter) {
        AddCorner(points, area.Center(), radii, Pi * 0.5f * static_cast<float>(quarter));
    }
    return Outline(std::move(points));
}

std::vector<Vector2> Outline::Inset(float distance) const
{
    std::vector<Vector2> moved(_points.size());
    for (size_t i = 0; i < _points.size(); ++i) {
        // Points that fall together, as at a corner without radius, share the direction of their neighbours.
        Vector2 before;
        Vector2 after;
        // Goes on to farther neighbours until one is more than a thousandth of a pixel away.
        for (size_t step = 1; step < _points.size() && before.SquaredLength() < 1e-6f; ++step) {
            before = _points[i] - _points[(i + _points.size() - step) % _points.size()];
        }
        for (size_t step = 1; step < _points.size() && after.SquaredLength() < 1e-6f; ++step) {
            after = _points[(i + step) % _points.size()] - _points[i];
        }
        Vector2 a = before.Normalized();
        Vector2 b = after.Normalized();
        // The left side of each edge is the inside only when the points run against the clock; the
        // other way round, everything would move outwards.
        Vector2 inwards = (Vector2{-a.y, a.x} + Vector2{-b.y, b.x}).Normalized();
        // The sharper the corner, the farther its point goes.
        float straight = std::max(Dot(inwards, {-a.y, a.x}), 0.4f);
        // At a right angle `straight` is 0.71, so for a distance of 0.5 the point goes 0.71 and
        // both edges move by exactly 0.5. The floor of 0.4 keeps a needle's tip within 2.5 times
        // the distance. Negative distances go outwards.
        moved[i] = _points[i] + inwards * (distance / straight);
    }
    return moved;
}

void Outline::Fill(Painter& painter, Color color) const
{
    // Without a picture the unit square merely keeps the division by its size valid.
    Fill(painter, nullptr, {0.0f, 0.0f, 1.0f, 1.0f}, {}, color);
}

void Outline::Fill(Painter& painter, const std::shared_ptr<const Texture>& texture, Rect whole, Rect part,
                   Color tint) const
{
    if (_points.size() < 3 || tint.a <= 0.0f) {
        return;
    }
    size_t count = _points.size();
    std::vector<Vector2> inner = Inset(Half);
    std::vector<Vector2> outer = Inset(-Half);
    Corners corners;
    corners.reserve(2 * count);
    auto add = [&](Vector2 at, Color color) {
        corners.push_back({at,
                           {part.x + (at.x - whole.x) / whole.width * part.width,
                            part.y + (at.y - whole.y) / whole.height * part.height},
                           color,
                           {}});
    };
    for (Vector2 point : inner) {
        add(point, tint);
    }
    for (Vector2 point : outer) {
        add(point, Faded(tint));
    }
    std::vector<uint32_t> triangles;
    triangles.reserve(9 * count);
    // A fan from the first point, which covers the shape only if it has no dents. Five points give
    // 0 1 2, 0 2 3 and 0 3 4.
    for (uint32_t i = 2; i < count; ++i) {
        triangles.insert(triangles.end(), {0, i - 1, i});
    }
    Join(0, count, count, triangles);
    painter.Triangles(corners, triangles, texture);
}

void Outline::Draw(Painter& painter, float thickness, Color color) const
{
    // Thinner than a pixel is paler.
    color.a *= Clamp01(thickness);
    // A thickness of 0.4 becomes a line of one pixel at 40 % opacity, and 0 becomes transparent,
    // which `PaintRing` skips.
    PaintRing(painter, 0.0f, std::max(thickness, 1.0f), color);
}

void Outline::Surround(Painter& painter, float width, Color color) const
{
    PaintRing(painter, -width, 0.0f, color);
}

void Outline::PaintRing(Painter& painter, float outer, float inner, Color color) const
{
    if (_points.size() < 3 || color.a <= 0.0f) {
        return;
    }
    size_t count = _points.size();
    Corners corners;
    corners.reserve(4 * count);
    // From the outside in: a thickness of 3 puts the lines at -0.5, 0.5, 2.5 and 3.5. With less
    // than 1 between `outer` and `inner` the two full lines would change places.
    for (auto [distance, shade] : {std::pair{outer - Half, Faded(color)},
                                   {outer + Half, color},
                                   {inner - Half, color},
                                   {inner + Half, Faded(color)}}) {
        for (Vector2 point : Inset(distance)) {
            corners.push_back({point, {}, shade, {}});
        }
    }
    std::vector<uint32_t> triangles;
    for (size_t ring = 0; ring < 3; ++ring) {
        Join(ring * count, (ring + 1) * count, count, triangles);
    }
    painter.Triangles(corners, triangles, nullptr);
}

} // namespace Orvanne
