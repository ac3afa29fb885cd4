/*
 * Paints tickets and tips from outlines and raw triangles, with y growing upwards from the lower
 * edge. A ticket with a tear line is put together from two rounded rectangles and a notched strip
 * between them, with dots on top; without one it is a single rectangle. A tip is a triangle with a
 * rounded board over its foot. Sizes are multiplied by the surface's scale, but the soft fringe
 * and the overlap at the foot stay in pixels.
 */
#include "game/ui/look/PaperShape.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Outline.h"
#include "game/ui/look/Capsule.h"

#include <cmath>

namespace Orvanne::Kestrune {

namespace {

const SceneType<TicketShape> ticketShapeType;
const SceneType<TipShape> tipShapeType;

constexpr float Notch = 13.0f;

} // namespace

void TicketShape::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("tear", &TicketShape::TearHeight);
}

void TicketShape::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    const Rect& area = surface.area;
    Color linen = Palette::Get("linen");
    float round = 16.0f * scale;
    if (TearHeight <= 0.0f) {
        Outline::Rectangle(area, {round, round, round, round}).Fill(painter, linen);
        return;
    }
    // Above and below the notches it is whole; between them its sides curve inwards.
    float line = std::round(area.y + TearHeight * scale);
    float notch = std::round(Notch * scale);
    // With y from 0 to 200, scale 1 and a tear height of 60, the line is at 60 and the notch 13:
    // above starts at 73, below ends at 47, and the strip fills the 26 between. The rounding keeps
    // both seams on whole pixels.
    Rect above{area.x, line + notch, area.width, area.YMax() - line - notch};
    Rect below{area.x, area.y, area.width, line - notch - area.y};
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> triangles;
    // Linen with alpha 0, so that only the opacity changes across the fringe.
    Color none = linen;
    none.a = 0.0f;
    constexpr uint32_t steps = 24;
    for (uint32_t i = 0; i <= steps; ++i) {
        float angle = Pi * (static_cast<float>(i) / steps - 0.5f);
        float y = line + std::sin(angle) * notch;
        // Half a pixel to either side of the curve makes its edge soft: at the height of the line,
        // a notch of 13 fades in from 12.5 to 13.5.
        for (auto [radius, color] : {std::pair{notch - 0.5f, none}, std::pair{notch + 0.5f, linen}}) {
            float inset = std::max(std::cos(angle), 0.0f) * radius;
            corners.push_back({{area.x + inset, y}, {}, color, {}});
            corners.push_back({{area.XMax() - inset, y}, {}, color, {}});
        }
        if (i > 0) {
            // Left fringe, paper, right fringe: corners are faded left, faded right, left, right.
            uint32_t b = i * 4;
            uint32_t a = b - 4;
            for (auto [from, to] : {std::pair{0u, 2u}, std::pair{2u, 3u}, std::pair{3u, 1u}}) {
                triangles.insert(triangles.end(), {a + from, a + to, b + to, a + from, b + to, b + from});
            }
        }
    }
    Outline::Rectangle(above, {round, round, 0.0f, 0.0f}).Fill(painter, linen);
    Outline::Rectangle(below, {0.0f, 0.0f, round, round}).Fill(painter, linen);
    painter.Triangles(corners, triangles, nullptr);

    float dot = 4.0f * scale;
    float first = area.x + 22.0f * scale;
    // At scale 1 a width of 344 leaves 300 for dots of 4: count is 37, the gap 296 / 37 = 8, and
    // the 38 dots end 22 before the right edge. The max keeps a narrow ticket from dividing by
    // zero.
    int count = static_cast<int>((area.width - 44.0f * scale) / (2.0f * dot));
    float gap = (area.width - 44.0f * scale - dot) / static_cast<float>(std::max(count, 1));
    for (int i = 0; i <= count; ++i) {
        Capsule({first + gap * static_cast<float>(i), line - dot * 0.5f, dot, dot})
            .Fill(painter, Palette::Get("linen-3"));
    }
}

void TipShape::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("pointSide", &TipShape::PointSide)("pointAt", &TipShape::PointAt);
}

void TipShape::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    const Rect& area = surface.area;
    Color night = Palette::Get("night");
    float round = 10.0f * scale;
    float x = area.x + PointAt * scale;
    // Its foot lies on the board, so that no seam is seen.
    if (PointSide == Side::Below) {
        Outline({{x - 10.0f * scale, area.y + 1.0f}, {x, area.y - 9.0f * scale}, {x + 10.0f * scale, area.y + 1.0f}})
            .Fill(painter, night);
    } else {
        // Listed from right to left, so that this point runs counterclockwise like the other.
        Outline({{x + 10.0f * scale, area.YMax() - 1.0f},
                 {x, area.YMax() + 9.0f * scale},
                 {x - 10.0f * scale, area.YMax() - 1.0f}})
            .Fill(painter, night);
    }
    Outline::Rectangle(area, {round, round, round, round}).Fill(painter, night);
}

} // namespace Orvanne::Kestrune
