/*
 * Reads a length from a JSON number or from text with a percentage, and writes it back in the
 * shorter form that fits.
 */
#include "engine/ui/Length.h"

#include "engine/data/Format.h"

#include <charconv>

namespace Orvanne {

namespace {

/// Takes a number from the start of the text; false when there is none.
bool TakeNumber(std::string_view& text, float& number)
{
    // std::from_chars takes a minus but no plus, which "50%+20" has.
    if (text.starts_with('+')) {
        text.remove_prefix(1);
    }
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc()) {
        return false;
    }
    text.remove_prefix(static_cast<size_t>(end - text.data()));
    return true;
}

} // namespace

void JsonForm<Length>::Read(const Json& json, Length& value)
{
    const std::string* text = json.AsText();
    if (!text) {
        value = static_cast<float>(ToDouble(json));
        return;
    }
    std::string_view rest = *text;
    float percent = 0.0f;
    float points = 0.0f;
    // "50%-20" gives 50, then -20, which makes part 0.5 and points -20; anything left over is an
    // error.
    if (TakeNumber(rest, percent) && rest.starts_with('%')) {
        rest.remove_prefix(1);
        if (rest.empty() || (TakeNumber(rest, points) && rest.empty())) {
            value = Length::Part(percent * 0.01f, points);
            return;
        }
    }
    throw JsonError("\"" + *text + "\" is no length: 12, \"50%\" and \"50%-20\" are");
}

Json JsonForm<Length>::Write(const Length& value)
{
    // The sign is written even for zero: part 0.5 alone becomes "50%+0", which Read accepts.
    return value.part == 0.0f ? Json(value.points)
                              : Json(Format("{0}%{1:+0.##;-0.##;+0}", value.part * 100.0f, value.points));
}

} // namespace Orvanne
