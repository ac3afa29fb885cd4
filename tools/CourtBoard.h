#pragma once

#include "engine/graphics/Picture.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/PhysicConsts.h"

namespace Orvanne::Tools {

using namespace Kestrune;

inline constexpr float PixelsPerMetre = 36.0f;
inline constexpr float HalfLength = 20.0f;
inline constexpr float HalfWidth = 7.0f;
inline constexpr float Height = 8.0f;

/// The court from the side and, below that, from above. Places are in metres.
class CourtBoard
{
public:
    CourtBoard()
        : _picture(int(2 * HalfLength * PixelsPerMetre), int((2 * HalfWidth + Height + 0.5f) * PixelsPerMetre),
                   {0.10f, 0.16f, 0.24f})
    {
    }

    void Line(Vector3 from, Vector3 to, Color color)
    {
        int steps = int(Distance(from, to) * PixelsPerMetre * 1.5f) + 1;
        for (int i = 0; i <= steps; ++i) {
            Dot(from + (to - from) * (float(i) / float(steps)), color, 0);
        }
    }
    void Dot(Vector3 place, Color color, int radius)
    {
        float x = (place.z + HalfLength) * PixelsPerMetre;
        if (std::fabs(place.x) < HalfWidth) {
            Disc(x, (HalfWidth - place.x) * PixelsPerMetre, color, radius);
        }
        Disc(x, (2 * HalfWidth + 0.4f + place.y) * PixelsPerMetre, color, radius);
    }
    void Save(const std::string& file) const { _picture.Save(file); }

private:
    void Disc(float x, float y, Color color, int radius)
    {
        for (int dy = -radius; dy <= radius; ++dy) {
            for (int dx = -radius; dx <= radius; ++dx) {
                int px = int(x) + dx;
                int py = int(y) + dy;
                if (dx * dx + dy * dy <= radius * radius && px >= 0 && py >= 0 && px < _picture.Width() &&
                    py < _picture.Height()) {
                    _picture.SetPixel(px, py, color);
                }
            }
        }
    }

    Picture _picture;
};

inline void DrawCourt(CourtBoard& board, const CourtAreas& court)
{
    for (const Area* area : {&court.BottomArea, &court.TopArea, &court.BottomLeftArea, &court.BottomRightArea,
                             &court.TopLeftArea, &court.TopRightArea}) {
        const std::vector<AreaPoint>& points = area->AreaPoints();
        for (size_t i = 0; i < points.size(); ++i) {
            board.Line(points[i].Position, points[(i + 1) % points.size()].Position, {0.75f, 0.8f, 0.85f});
        }
    }
    board.Line({}, {0.0f, PhysicConsts::netHeight, 0.0f}, Color::White());
}

} // namespace Orvanne::Tools
