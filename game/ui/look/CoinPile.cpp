/*
 * Paints a pile of coins from the bottom up, with the number and paint that its fields give. Each
 * coin is two rounded shapes: the darker one at full height, then the lighter one over it, which
 * starts 3 units higher and leaves the rim to see.
 */
#include "game/ui/look/CoinPile.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Outline.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CoinPile> coinPileType;

constexpr float Height = 9.0f;
constexpr float Rim = 3.0f;

} // namespace

void CoinPile::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("coins", &CoinPile::_coins)("paint", &CoinPile::_paint);
}

void CoinPile::Paint(Painter& painter, const Surface& surface)
{
    const Rect& area = surface.area;
    float height = Height * surface.scale;
    float rim = Rim * surface.scale;
    float round = height * 0.45f;
    // The shift aside goes -1, 0, 1 and begins again, so it is the same in each frame.
    for (int i = 0; i < _coins; ++i) {
        // No hand puts them down exactly.
        float aside = static_cast<float>(i * 7 % 3 - 1) * surface.scale;
        Rect coin{area.x + aside, area.y + static_cast<float>(i) * height, area.width, height};
        Outline::Rectangle(coin, {round, round, round, round}).Fill(painter, Palette::Get(_paint + "-2"));
        coin.y += rim;
        coin.height -= rim;
        Outline::Rectangle(coin, {round, round, round, round}).Fill(painter, Palette::Get(_paint));
    }
}

} // namespace Orvanne::Kestrune
