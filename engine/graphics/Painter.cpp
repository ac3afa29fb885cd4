#include "engine/graphics/Painter.h"

#include "engine/graphics/Atlas.h"

namespace Orvanne {

namespace {

const std::shared_ptr<const Material>& TextMaterial()
{
    static const std::shared_ptr<const Material> material = std::make_shared<Material>("text");
    return material;
}

constexpr uint32_t TwoTriangles[] = {0, 1, 2, 0, 2, 3};

std::array<Painter::Corner, 4> Corners(Rect area, Rect part, Color color, Vector2 extra)
{
    return {{{{area.XMin(), area.YMin()}, {part.XMin(), part.YMin()}, color, extra},
             {{area.XMin(), area.YMax()}, {part.XMin(), part.YMax()}, color, extra},
             {{area.XMax(), area.YMax()}, {part.XMax(), part.YMax()}, color, extra},
             {{area.XMax(), area.YMin()}, {part.XMax(), part.YMin()}, color, extra}}};
}

} // namespace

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
    bool continues = !_batches.empty() && _batches.back().texture == texture && _batches.back().material == material &&
                     _batches.back().clip == _clip;
    if (!continues) {
        _batches.push_back({std::move(texture), std::move(material), _clip, _triangles.size(), 0});
    }
    _batches.back().count += triangles.size();
    auto first = static_cast<uint32_t>(_corners.size());
    for (uint32_t corner : triangles) {
        _triangles.push_back(first + corner);
    }
    _corners.insert(_corners.end(), corners.begin(), corners.end());
    for (size_t i = first; white && i < _corners.size(); ++i) {
        _corners[i].uv = *white;
    }
}

} // namespace Orvanne
