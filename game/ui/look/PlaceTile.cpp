/*
 * Colors and labels the tile of one ranking row; the player's own colors win over those of a
 * medal, so his own third place is night and white.
 */
#include "game/ui/look/PlaceTile.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneObject.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"

namespace Orvanne::Kestrune {

void ShowPlace(SceneObject& tile, int place, bool isMine)
{
    // Who is behind the first hundred has no place to show.
    bool isMedal = place <= 3;
    tile.Get<Shape>()->Fill = Palette::Get(isMine ? "night" : isMedal ? "gold" : "linen-2");
    auto* number = tile.GetInChildren<Label>(true);
    // 100 is still shown but has three digits, so it already takes the small style, as the dash
    // does.
    number->SetStyle(place < 100 ? "number-m" : "number-s");
    number->SetText(place <= 100 ? std::to_string(place) : "–");
    number->SetColor(Palette::Get(isMine ? "white" : isMedal ? "ink" : "ink-2"));
}

} // namespace Orvanne::Kestrune
