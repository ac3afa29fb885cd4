/*
 * Turns the name of a paint into its colours, for code and for JSON, and tells whether they are
 * bright.
 */
#include "game/ui/look/CardPaint.h"

#include "engine/data/Palette.h"
#include "game/data/tables/GameData.h"

namespace Orvanne {

namespace Kestrune {

CardPaint::CardPaint(const char* name)
{
    std::string first = name;
    // "boost" takes its colours from the game data; another name, such as "linen", stands for the
    // palette entries linen and linen-2.
    Colors = first == "boost" ? GameData::Instance().BoostColors
                              : std::vector{Palette::Get(first), Palette::Get(first + "-2")};
}

bool CardPaint::IsBright() const
{
    constexpr float bright = 0.6f;
    Color inner = Colors.empty() ? Color::Black() : Colors[0];
    // Green weighs most and blue least. Red 1 with green 0.5 gives 0.595, just not bright; no
    // colours count as black.
    return 0.3f * inner.r + 0.59f * inner.g + 0.11f * inner.b > bright;
}

} // namespace Kestrune

void JsonForm<Kestrune::CardPaint>::Read(const Json& json, Kestrune::CardPaint& value)
{
    value = ToText(json).c_str();
}

Json JsonForm<Kestrune::CardPaint>::Write(const Kestrune::CardPaint& value)
{
    return ToJson(value.Colors);
}

} // namespace Orvanne
