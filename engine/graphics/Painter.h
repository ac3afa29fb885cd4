#pragma once

#include "engine/graphics/Font.h"
#include "engine/graphics/Material.h"

#include <optional>
#include <span>

namespace Orvanne {

/// Draws flat things, in pixels from the bottom left. What comes later lies on top.
class Painter
{
public:
    struct Corner
    {
        Vector2 position;
        Vector2 uv;
        Color color = Color::White();
        /// For shaders that want more; text keeps its edge here.
        Vector2 extra;
    };

    void Fill(Rect area, Color color) { Picture(area, nullptr, color); }
    /// `part` of the texture, whose whole is 1 wide and high.
    void Picture(Rect area, const std::shared_ptr<const Texture>& texture, Color tint = Color::White(),
                 Rect part = {0.0f, 0.0f, 1.0f, 1.0f});
    /// `start` is the left end of the base line. `bolder` widens the letters by that part of the size: painted first in
    /// another colour it makes an outline.
    void Text(const Font::Line& line, Vector2 start, float size, Color color, float bolder = 0.0f);
    /// Any shape. Without a material it is the texture times the colour.
    void Triangles(std::span<const Corner> corners, std::span<const uint32_t> triangles,
                   std::shared_ptr<const Texture> texture, std::shared_ptr<const Material> material = nullptr);

    /// Nothing shows outside of it; none shows everything.
    void SetClip(std::optional<Rect> area) { _clip = area; }
    const std::optional<Rect>& Clip() const { return _clip; }

private:
    friend class PaintPass;

    struct Batch
    {
        std::shared_ptr<const Texture> texture;
        std::shared_ptr<const Material> material;
        std::optional<Rect> clip;
        size_t firstIndex;
        size_t count;
    };

    std::vector<Corner> _corners;
    std::vector<uint32_t> _triangles;
    std::vector<Batch> _batches;
    std::optional<Rect> _clip;
};

} // namespace Orvanne
