/*
 * Gathers flat shapes as corners, indices and batches. Pictures, fills and letters become
 * rectangles, and all of them pass through Triangles(), which applies the current transform and
 * alpha at once and notes the clip in the batch. Later changes of these settings therefore leave
 * what was painted before untouched.
 */
#include "engine/graphics/Painter.h"

#include "engine/graphics/Atlas.h"

namespace Orvanne {

namespace {

// One shared material for all text: batches compare materials by pointer, so a new one for each
// call would split them.
const std::shared_ptr<const Material>& TextMaterial()
{
    static const std::shared_ptr<const Material> material = std::make_shared<Material>("text");
    return material;
}

constexpr uint32_t TwoTriangles[] = {0, 1, 2, 0, 2, 3};

// Clockwise from the lower left, the order that TwoTriangles relies on.
std::array<Painter::Corner, 4> Corners(Rect area, Rect part, Color color, Vector2 extra)
{
    return {{{{area.XMin(), area.YMin()}, {part.XMin(), part.YMin()}, color, extra},
             {{area.XMin(), area.YMax()}, {part.XMin(), part.YMax()}, color, extra},
             {{area.XMax(), area.YMax()}, {part.XMax(), part.YMax()}, color, extra},
             {{area.XMax(), area.YMin()}, {part.XMax(), part.YMin()}, color, extra}}};
}

} // namespace

// Solves for the two axes with cross products. With right (2, 0), up (0, 4) and origin (10, 0),
// the point (14, 8) gives (2, 2). Axes that span no area can't be undone and give zero.
Vector2 Painter::Transform::Undo(Vector2 point) const
{
    Vector2 from = point - origin;
    float size = Cross(right, up);
    return size == 0.0f ? Vector2() : Vector2{Cross(from, up) / size, Cross(right, from) / size};
}

// The axes are directions and take only the turn and scale of `next`; the origin is a point and is
// moved as well.
Painter::Transform Painter::Transform::Then(const Transform& next) const
{
    return {next.right * right.x + next.up * right.y, next.right * up.x + next.up * up.y, next.Of(origin)};
}

Rect Painter::Transform::BoundsOf(Rect area) const
{
    Vector2 corners[] = {Of({area.x, area.y}), Of({area.XMax(), area.y}), Of({area.x, area.YMax()}),
                         Of({area.XMax(), area.YMax()})};
    Vector2 min = corners[0];
    Vector2 max = corners[0];
    for (Vector2 corner : corners) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

void Painter::Clear()
{
    _corners.clear();
    _triangles.clear();
    _batches.clear();
    _clip.reset();
    _transform = {};
    _alpha = 1.0f;
}

void Painter::Picture(Rect area, const std::shared_ptr<const Texture>& texture, Color tint, Rect part)
{
    Triangles(Corners(area, part, tint, {}), TwoTriangles, texture);
}

void Painter::Text(const Font::Line& line, Vector2 start, float size, Color color, float bolder)
{
    for (const Font::Glyph& glyph : line.glyphs) {
        Font::Image image = glyph.font->GlyphImage(glyph.index);
        if (image.atlas) {
            Vector2 origin = start + glyph.position * size;
            Rect area{origin.x + image.place.x * size, origin.y + image.place.y * size, image.place.width * size,
                      image.place.height * size};
            Triangles(Corners(area, image.uv, color, {bolder, 0.0f}), TwoTriangles, image.atlas, TextMaterial());
        }
    }
}

void Painter::Triangles(std::span<const Corner> corners, std::span<const uint32_t> triangles,
                        std::shared_ptr<const Texture> texture, std::shared_ptr<const Material> material)
{
    std::optional<Vector2> white;
    if (!texture && !material) {
        // Plain colours come from the page of letters and icons around them, so that all are drawn at once.
        Atlas::Place place = Atlas::White(_batches.empty() ? nullptr : _batches.back().texture);
        texture = place.texture;
        white = {place.uv.x, place.uv.y};
    }
    // Only the last batch can grow: joining an earlier one would change what lies on top.
    bool continues = !_batches.empty() && _batches.back().texture == texture && _batches.back().material == material &&
                     _batches.back().clip == _clip;
    if (!continues) {
        // The first index must be taken before the new indices are added.
        _batches.push_back({std::move(texture), std::move(material), _clip, _triangles.size(), 0});
    }
    _batches.back().count += triangles.size();
    auto first = static_cast<uint32_t>(_corners.size());
    for (uint32_t corner : triangles) {
        // Callers count from 0; with four corners already there, 0, 2, 3 become 4, 6, 7.
        _triangles.push_back(first + corner);
    }
    _corners.insert(_corners.end(), corners.begin(), corners.end());
    for (size_t i = first; i < _corners.size(); ++i) {
        if (white) {
            _corners[i].uv = *white;
        }
        if (!_transform.IsNone() || _alpha != 1.0f) {
            _corners[i].position = _transform.Of(_corners[i].position);
            _corners[i].color.a *= _alpha;
        }
    }
}

} // namespace Orvanne
