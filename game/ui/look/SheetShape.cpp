#include "game/ui/look/SheetShape.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Outline.h"
#include "game/ui/look/Capsule.h"
#include "game/ui/look/ColorScheme.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SheetShape> sheetShapeType;

constexpr float OuterPaint = 8.0f;
constexpr float SheetLine = 4.0f;

/// What a short list leaves free isn't empty: a ball lies there, pale as a watermark.
void PaintBall(Painter& painter, Rect linen, float scale)
{
    float size = std::min(280.0f * scale, linen.height * 0.7f);
    Rect area{linen.XMax() - size - 22.0f * scale, linen.y + 22.0f * scale, size, size};
    Capsule ball(area);
    ball.Fill(painter, Lerp(Palette::Get("linen"), Palette::Get("linen-2"), 0.5f));
    for (float side : {-1.0f, 1.0f}) {
        Vector2 way{0.88f * size * side, -0.4f * size * side};
        ball.DrawRing(painter, area.Center() + way, size * 0.62f, size * 0.05f, Palette::Get("linen"));
    }
}

} // namespace

void SheetShape::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("Head", &SheetShape::_head).FindByName();
}

void SheetShape::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    bool isUpright = Screen::IsPortrait();
    // Each layer leaves free the sides that don't lie at the edge of the screen.
    auto inside = [&](Rect area, float width) {
        width = std::round(width * scale);
        return isUpright ? Rect{area.x + width, area.y, area.width - 2.0f * width, area.height - width}
                         : Rect{area.x + width, area.y + width, area.width - width, area.height - 2.0f * width};
    };
    auto fill = [&](Rect area, float radius, Color color) {
        float round = radius * scale;
        Outline::Rectangle(area, {round, isUpright ? round : 0.0f, 0.0f, isUpright ? 0.0f : round})
            .Fill(painter, color);
    };
    Rect outer = surface.area;
    Rect line = inside(outer, OuterPaint);
    Rect court = inside(line, SheetLine);
    fill(outer, 20.0f, ColorScheme::Active().Out);
    fill(line, 12.0f, Color::White());
    // Paint above, linen below.
    // A pixel under the open tab, so that no paint shows between them.
    float top = std::round(_head->Get<Box>()->Area().y * scale) + 1.0f;
    float round = 8.0f * scale;
    Outline::Rectangle({court.x, top, court.width, court.YMax() - top}, {round, isUpright ? round : 0.0f, 0.0f, 0.0f})
        .Fill(painter, ColorScheme::Active().Court);
    Outline::Rectangle({court.x, court.y, court.width, top - court.y}, {0.0f, 0.0f, 0.0f, isUpright ? 0.0f : round})
        .Fill(painter, Palette::Get("linen"));
    PaintBall(painter, {court.x, court.y, court.width, top - court.y}, scale);
}

} // namespace Orvanne::Kestrune
