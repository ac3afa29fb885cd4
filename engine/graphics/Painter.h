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

    /// Where points go: `right` and `up` are those of a point that was one pixel to the right, or above.
    struct Transform
    {
        Vector2 right{1.0f, 0.0f};
        Vector2 up{0.0f, 1.0f};
        Vector2 origin;

        Vector2 Of(Vector2 point) const { return right * point.x + up * point.y + origin; }
        Vector2 Undo(Vector2 point) const;
        /// This one first.
        Transform Then(const Transform& next) const;
        /// Of the turned rectangle.
        Rect BoundsOf(Rect area) const;
        bool IsNone() const { return right == Vector2{1.0f, 0.0f} && up == Vector2{0.0f, 1.0f} && origin == Vector2(); }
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

    /// Moves, turns or scales all that is painted from now on.
    void SetTransform(const Transform& transform) { _transform = transform; }
    const Transform& CurrentTransform() const { return _transform; }
    /// Fades all that is painted from now on; 1 leaves it as it is.
    void SetAlpha(float alpha) { _alpha = alpha; }

    /// For another picture; its memory is used again.
    void Clear();
    /// Of all that was painted so far.
    size_t DrawCalls() const { return _batches.size(); }

    /// Of the device, to draw all this.
    size_t BatchCount() const { return _batches.size(); }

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
    Transform _transform;
    float _alpha = 1.0f;
};

} // namespace Orvanne
