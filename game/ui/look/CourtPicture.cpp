/*
 * Paints the grounds of card pictures and takes paint and dots from an item's rarity. CourtPicture
 * fills its area with the second colour, lays the first over it and draws lines and dots on top;
 * AwningPicture takes its stripes from GameData. Later fills cover earlier ones, so their order
 * matters.
 */
#include "game/ui/look/CourtPicture.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Outline.h"
#include "game/data/tables/CardProgressionInfo.h"
#include "game/data/tables/EquipmentItem.h"
#include "game/data/tables/GameData.h"
#include "game/ui/look/Capsule.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtPicture> courtPictureType;
const SceneType<AwningPicture> awningPictureType;

constexpr float PictureCorner = 6.0f;
constexpr Color LineColor{1.0f, 1.0f, 1.0f, 0.92f};

} // namespace

void CourtPicture::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("paint", &CourtPicture::_paint)("dots", &CourtPicture::Dots);
}

void CourtPicture::ShowRarity(const EquipmentItem& item)
{
    Dots = DotsOf(item);
    SetPaint(PaintOf(item));
}

// An item without a rarity gets one dot, and an id above 3 still gives three.
int CourtPicture::DotsOf(const EquipmentItem& item)
{
    return Clamp(item.Rarity ? item.Rarity->Id : 1, 1, 3);
}

CardPaint CourtPicture::PaintOf(const EquipmentItem& item)
{
    return (item.Rarity ? item.Rarity : GameData::Instance().EquipmentCardProgression)->CardBackgroundColors;
}

void CourtPicture::Paint(Painter& painter, const Surface& surface)
{
    if (_paint.Colors.empty()) {
        return;
    }
    float scale = surface.scale;
    float round = PictureCorner * scale;
    float line = std::max(std::round(4.0f * scale), 1.0f);
    const Rect& area = surface.area;
    // A paint that isn't empty needs at least two colours.
    Outline::Rectangle(area, {round, round, round, round}).Fill(painter, _paint.Colors.at(1));
    // Its inner paint runs out of the picture on the right and below.
    float left = std::round(area.x + area.width * 0.26f);
    float top = std::round(area.YMax() - area.height * 0.2f);
    Rect inside{left, area.y, area.XMax() - left, top - area.y};
    // Only the corner that it shares with the picture is round.
    Outline::Rectangle(inside, {0.0f, 0.0f, round, 0.0f}).Fill(painter, _paint.Colors[0]);
    painter.Fill({left, area.y, line, inside.height}, LineColor);
    // Begins beside the upright line, and the next line stops short of this one: the white is
    // slightly transparent, and overlaps would show brighter.
    painter.Fill({left + line, top - line, inside.width - line, line}, LineColor);
    painter.Fill({std::round(area.x + area.width * 0.64f), area.y, line, inside.height - line}, LineColor);
    for (int i = 0; i < Dots; ++i) {
        float size = 8.0f * scale;
        // Dots are 8 wide and 11 apart, which leaves 3 between them; further ones go to the left.
        Capsule dot(
            {area.XMax() - (6.0f + 8.0f + 11.0f * static_cast<float>(i)) * scale, area.y + 6.0f * scale, size, size});
        dot.Moved({0.0f, -scale}).Fill(painter, Palette::Get("shade"));
        dot.Fill(painter, Color::White());
    }
}

void AwningPicture::Paint(Painter& painter, const Surface& surface)
{
    const Rect& area = surface.area;
    float round = PictureCorner * surface.scale;
    const GameData& data = GameData::Instance();
    const std::vector<Color>& stripes = IsLocked ? data.BoostColorsDisabled : data.BoostColors;
    Outline ground = Outline::Rectangle(area, {round, round, round, round});
    // The first colour is the ground already, so the loop leaves out each third stripe.
    ground.Fill(painter, stripes[0]);
    // Leaning by 30 degrees, each 18 points wide.
    float step = 18.0f * surface.scale / std::cos(30.0f * DegreesToRadians);
    float lean = area.height * std::tan(30.0f * DegreesToRadians);
    int i = 0;
    // A step is measured along the edge, where 18 across the stripe make about 20.8. The stripes
    // move right as they go up, so the first begins by that lean further left, or the upper left
    // corner would have none.
    for (float x = area.x - lean; x < area.XMax(); x += step, ++i) {
        if (i % 3 != 0) {
            std::vector<Vector2> stripe{
                {x, area.y}, {x + step, area.y}, {x + step + lean, area.YMax()}, {x + lean, area.YMax()}};
            // Cut to the ground's outline, so nothing sticks out at the sides or the round
            // corners.
            Outline(Inside(std::move(stripe), ground.Points())).Fill(painter, stripes[static_cast<size_t>(i % 3)]);
        }
    }
}

} // namespace Orvanne::Kestrune
