/*
 * Paints a stretched ball as triangles whose colours fade at the rim, which gives soft edges. The
 * shape is a middle line from _left to _right and a radius around it; Points makes outlines at a
 * given distance from that line, and Bands joins several of them into coloured rings. Shapes laid
 * on the ball, such as the light and the seams, are cut to the outline by Inside.
 */
#include "game/ui/look/Capsule.h"

#include "engine/math/Math.h"
#include "engine/ui/Outline.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Orvanne::Kestrune {

namespace {

constexpr int MostCorners = 64;
constexpr float Half = 0.5f;

/// From the middle of one corner to the next, beginning at the lower right.
const std::array<Vector2, MostCorners>& Directions()
{
    static const auto directions = [] {
        std::array<Vector2, MostCorners> made;
        for (int i = 0; i < MostCorners; ++i) {
            // The half step keeps directions from pointing straight up or down. The first 32 lean
            // to the right and the other 32 to the left, and Points relies on this to choose the
            // end they belong to.
            float angle = Pi * 2.0f * (static_cast<float>(i) + 0.5f) / MostCorners - Pi * 0.5f;
            made[static_cast<size_t>(i)] = {std::cos(angle), std::sin(angle)};
        }
        return made;
    }();
    return directions;
}

Color Faded(Color color)
{
    // Keeps red, green and blue, so a fade to the outside only gets thinner and doesn't shift
    // towards another colour.
    color.a = 0.0f;
    return color;
}

} // namespace

// Cuts the shape along one border edge after another and keeps what lies to the left of each. This
// works only if the border is convex and runs against the clock. The result is empty when nothing
// lies inside; an empty border leaves the shape as it was.
std::vector<Vector2> Inside(std::vector<Vector2> shape, const std::vector<Vector2>& border)
{
    std::vector<Vector2> kept;
    for (size_t i = 0; i < border.size() && !shape.empty(); ++i) {
        Vector2 from = border[i];
        Vector2 way = border[(i + 1) % border.size()] - from;
        kept.clear();
        for (size_t k = 0; k < shape.size(); ++k) {
            Vector2 a = shape[k];
            Vector2 b = shape[(k + 1) % shape.size()];
            float sideOfA = Cross(way, a - from);
            float sideOfB = Cross(way, b - from);
            if (sideOfA >= 0.0f) {
                kept.push_back(a);
            }
            if ((sideOfA >= 0.0f) != (sideOfB >= 0.0f)) {
                // The edge from a to b crosses the border, so the point of crossing is added. With
                // sides 3 and -1 it lies 3 / 4 of the way to b. The two signs differ here, so the
                // divisor can't be 0.
                kept.push_back(a + (b - a) * (sideOfA / (sideOfA - sideOfB)));
            }
        }
        shape.swap(kept);
    }
    return shape;
}

// The middle line is always level. An area taller than wide gives a ball in its middle: 40 by 100
// has a radius of 20 and both ends at the same point.
Capsule::Capsule(Rect area) : _radius(std::min(area.width, area.height) * 0.5f)
{
    _left = {area.x + _radius, area.Center().y};
    _right = {area.XMax() - _radius, area.Center().y};
}

Capsule Capsule::Moved(Vector2 way) const
{
    Capsule moved = *this;
    moved._left += way;
    moved._right += way;
    return moved;
}

// The number of points depends on _radius and not on the parameter, so all outlines of one capsule
// have equally many and Bands can join them one to one. A radius below 0 counts as 0, which puts
// the points onto the ends of the middle line.
std::vector<Vector2> Capsule::Points(float radius) const
{
    radius = std::max(radius, 0.0f);
    // Small ones look round with fewer.
    size_t step = _radius < 6.0f ? 4 : _radius < 20.0f ? 2 : 1;
    std::vector<Vector2> points;
    points.reserve(MostCorners / step);
    for (size_t i = step / 2; i < MostCorners; i += step) {
        points.push_back((i < MostCorners / 2 ? _right : _left) + Directions()[i] * radius);
    }
    return points;
}

void Capsule::Bands(Painter& painter, std::initializer_list<Edge> edges) const
{
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> triangles;
    for (const Edge& edge : edges) {
        auto first = static_cast<uint32_t>(corners.size());
        for (Vector2 point : Points(edge.radius)) {
            corners.push_back({point, {}, edge.color, {}});
        }
        auto count = static_cast<uint32_t>(corners.size()) - first;
        // The first outline has none before it to join with. The remainder in next closes the ring
        // from the last point back to the first.
        for (uint32_t i = 0; first > 0 && i < count; ++i) {
            uint32_t next = (i + 1) % count;
            uint32_t before = first - count;
            triangles.insert(triangles.end(),
                             {before + i, first + i, first + next, before + i, first + next, before + next});
        }
    }
    painter.Triangles(corners, triangles, nullptr);
}

void Capsule::Fill(Painter& painter, Color color) const
{
    if (color.a > 0.0f) {
        // Full colour up to half a pixel inside the rim, then a fade over one pixel.
        Bands(painter, {{0.0f, color}, {_radius - Half, color}, {_radius + Half, Faded(color)}});
    }
}

// Needs at least two colours, as each cut blends the two around it.
void Capsule::FillAlong(Painter& painter, const std::vector<Color>& colors) const
{
    // Upright cuts through both round ends, and one at each colour between them.
    constexpr int cutsOfEnd = 12;
    float start = _left.x - _radius;
    float width = _right.x + _radius - start;
    auto steps = static_cast<float>(colors.size() - 1);
    std::vector<float> cuts;
    for (int i = 0; i <= cutsOfEnd; ++i) {
        // The cosine sets the cuts closer together near the tips, where the outline is steepest.
        float way = _radius * std::cos(Pi * 0.5f * static_cast<float>(i) / cutsOfEnd);
        cuts.insert(cuts.end(), {_left.x - way, _right.x + way});
    }
    for (size_t i = 1; i + 1 < colors.size(); ++i) {
        cuts.push_back(start + width * static_cast<float>(i) / steps);
    }
    // The strips below join each cut to the one before, so the cuts must run from left to right.
    std::ranges::sort(cuts);

    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> triangles;
    for (float x : cuts) {
        float place = Clamp01((x - start) / width) * steps;
        // With three colours, a cut at 75% has place 1.5 and lies halfway between the second and
        // the third. The limit lets the right end, at place 2, still use the last pair.
        size_t before = std::min(static_cast<size_t>(place), colors.size() - 2);
        Color color = Lerp(colors[before], colors[before + 1], place - static_cast<float>(before));
        // 0 between the two ends, where the full radius is the height; beyond them the height
        // follows the circle.
        float aside = x - Clamp(x, _left.x, _right.x);
        float height = std::sqrt(std::max(_radius * _radius - aside * aside, 0.0f));
        auto first = static_cast<uint32_t>(corners.size());
        for (float y : {-height - Half, -height + Half, height - Half, height + Half}) {
            corners.push_back({{x, _left.y + y}, {}, std::abs(y) > height ? Faded(color) : color, {}});
        }
        for (uint32_t i = first; first > 0 && i < first + 3; ++i) {
            triangles.insert(triangles.end(), {i - 4, i, i + 1, i - 4, i + 1, i - 3});
        }
    }
    painter.Triangles(corners, triangles, nullptr);
}

void Capsule::FillWithLine(Painter& painter, Color color, float thickness, Color line) const
{
    if (thickness <= 0.0f) {
        Fill(painter, color);
        return;
    }
    // Side by side and not on top of each other: nothing of the paint shines through at the edge.
    float inner = _radius - thickness;
    // For a radius of 20 and a thickness of 2 the outlines lie at 17.5, 18.5, 19.5 and 20.5: paint
    // blends into line over one pixel, and the line fades out over another.
    Bands(painter, {{0.0f, color},
                    {inner - Half, color},
                    {inner + Half, line},
                    {_radius - Half, line},
                    {_radius + Half, Faded(line)}});
}

void Capsule::Shade(Painter& painter, float blur, Color color) const
{
    Color half = color;
    half.a *= 0.45f;
    Bands(painter, {{0.0f, color}, {_radius - blur, color}, {_radius, half}, {_radius + blur, Faded(color)}});
}

void Capsule::FillWithin(Painter& painter, std::vector<Vector2> shape, Color color) const
{
    Outline(Inside(std::move(shape), Points(_radius))).Fill(painter, color);
}

float Capsule::Depth(Vector2 point) const
{
    Vector2 nearest{Clamp(point.x, _left.x, _right.x), _left.y};
    // On the middle line this is the whole radius, on the edge 0.
    return _radius - Distance(point, nearest);
}

void Capsule::DrawRing(Painter& painter, Vector2 center, float radius, float thickness, Color color) const
{
    constexpr int steps = 72;
    float inner = radius - thickness;
    // No step of the ring is longer than that.
    float longest = Pi * 2.0f * (radius + Half) / steps + thickness;
    std::vector<Vector2> border = Points(_radius);
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> triangles;
    const float edges[] = {inner - Half, inner + Half, radius - Half, radius + Half};
    for (int i = 0; i < steps; ++i) {
        Vector2 from{std::cos(Pi * 2.0f * i / steps), std::sin(Pi * 2.0f * i / steps)};
        float depth = Depth(center + from * radius);
        // Depth is taken at one corner of the step only. As no step reaches further than longest,
        // one deeper outside than that can't touch the capsule, and one deeper inside needs no
        // cutting.
        if (depth < -longest) {
            continue;
        }
        Vector2 to{std::cos(Pi * 2.0f * (i + 1) / steps), std::sin(Pi * 2.0f * (i + 1) / steps)};
        for (int band = 0; band < 3; ++band) {
            std::vector<Vector2> shape{center + from * edges[band], center + from * edges[band + 1],
                                       center + to * edges[band + 1], center + to * edges[band]};
            if (depth < longest) {
                shape = Inside(std::move(shape), border);
            }
            auto first = static_cast<uint32_t>(corners.size());
            for (Vector2 point : shape) {
                float distance = Distance(point, center);
                Color shade = color;
                // Worked out for each corner anew, because cutting makes corners between the
                // edges. With a thickness of 5 the four edges get 0, 1, 1 and 0 times the colour's
                // alpha.
                shade.a *= Clamp01(std::min(distance - inner, radius - distance) + Half);
                corners.push_back({point, {}, shade, {}});
            }
            // A fan from the first corner is enough, as the cut shape stays convex. Fewer than
            // three corners add no triangle.
            for (uint32_t k = first + 2; k < corners.size(); ++k) {
                triangles.insert(triangles.end(), {first, k - 1, k});
            }
        }
    }
    painter.Triangles(corners, triangles, nullptr);
}

} // namespace Orvanne::Kestrune
