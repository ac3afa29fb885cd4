#pragma once

#include "engine/data/JsonForm.h"
#include "engine/math/Shapes.h"

namespace Orvanne::Kestrune {

/// What a card's picture is painted in: the inner and the outer paint of a court, or the three stripes of a boost.
struct CardPaint
{
    std::vector<Color> Colors;

    CardPaint() = default;
    /// As a table names them.
    CardPaint(std::vector<Color> colors) : Colors(std::move(colors)) {}
    /// "premium": the colours "premium" and "premium-2" of the screens; "boost": what the tables have for all boosts.
    CardPaint(const char* name);

    bool IsStriped() const { return Colors.size() > 2; }
    /// White is hard to see on it.
    bool IsBright() const;

    bool operator==(const CardPaint&) const = default;
};

} // namespace Orvanne::Kestrune

namespace Orvanne {
/// By its name.
template <>
struct JsonForm<Kestrune::CardPaint>
{
    static void Read(const Json& json, Kestrune::CardPaint& value);
    static Json Write(const Kestrune::CardPaint& value);
};
} // namespace Orvanne
