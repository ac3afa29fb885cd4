#include "game/match/characters/figure/FacePaint.h"

namespace Orvanne::Kestrune {

namespace {

constexpr int Pixels = 256;
// What the picture covers, in metres.
constexpr float Size = 0.20f;
constexpr float Lowest = -0.06f;

/// Into the stroke, in metres: negative outside. Points have their own half width.
float Depth(const FigurePlan::Stroke& stroke, Vector2 place)
{
    float depth = -1.0f;
    for (size_t i = 0; i + 1 < stroke.points.size(); ++i) {
        const auto& from = stroke.points[i];
        const auto& to = stroke.points[i + 1];
        Vector2 start{from.at(0), from.at(1)};
        Vector2 along = Vector2{to.at(0), to.at(1)} - start;
        Vector2 way = place - start;
        float t = Clamp01((way.x * along.x + way.y * along.y) / (along.x * along.x + along.y * along.y));
        float width = LerpUnclamped(from.at(2), to.at(2), t);
        depth = std::max(depth, width - (way - along * t).Length());
    }
    return depth;
}

} // namespace

Picture FacePaint::Paint(const std::vector<FigurePlan::Stroke>& strokes)
{
    Picture picture(Pixels, Pixels, Color::White());
    for (int y = 0; y < Pixels; ++y) {
        // The border keeps the colour of the skin: it reaches around the head. Both halves are alike.
        for (int x = Pixels / 2; x < Pixels - 1 && y > 0 && y < Pixels - 1; ++x) {
            Vector2 place{((static_cast<float>(x) + 0.5f) / Pixels - 0.5f) * Size,
                          (static_cast<float>(y) + 0.5f) / Pixels * Size + Lowest};
            Color color = Color::White();
            for (const FigurePlan::Stroke& stroke : strokes) {
                float cover = Clamp01(Depth(stroke, place) / stroke.soft + 0.5f) * stroke.color.a;
                if (stroke.isHair) {
                    color.a = std::min(color.a, 1.0f - cover);
                } else {
                    float hair = color.a;
                    color = Lerp(color, stroke.color, cover);
                    color.a = hair;
                }
            }
            picture.SetPixel(x, y, color);
            picture.SetPixel(Pixels - 1 - x, y, color);
        }
    }
    return picture;
}

Vector2 FacePaint::PlaceOf(Vector3 point)
{
    // The back of the head lies below the picture.
    float behind = std::max(-point.z, 0.0f);
    return {point.x / Size + 0.5f, (point.y - Lowest - behind * 40.0f) / Size};
}

} // namespace Orvanne::Kestrune
