#include "game/ui/look/TurnUp.h"

#include "engine/ui/Box.h"
#include "engine/ui/Tween.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float TurnSeconds = 0.15f;

} // namespace

std::optional<Vector2> PlaceOf(const Box* touched)
{
    return touched ? std::optional(touched->Area().Center()) : std::nullopt;
}

Routine TurnUp(Box& sheet, std::optional<Vector2> from)
{
    Box::Appearance& look = sheet.Look;
    look = {};
    look.turn = 90.0f;    // the card below turns to its edge, this one comes from there
    co_await NextFrame(); // laid out
    Vector2 way = from ? *from - sheet.Area().Center() : Vector2();
    auto turn = [&look, way](float part) {
        look.turn = 90.0f * (1.0f - part);
        look.scale = Lerp(0.4f, 1.0f, part);
        look.shift = way * (1.0f - part);
    };
    co_await Tween(2.0f * TurnSeconds, Ease::OutCubic, turn);
    look = {};
}

} // namespace Orvanne::Kestrune
