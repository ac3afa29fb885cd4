/*
 * Turns plain letters into markup that shows them unchanged; '&' is escaped too, or a typed "&lt;"
 * would show as '<'.
 */
#include "engine/ui/text/Markup.h"

namespace Orvanne {

Markup Markup::Plain(std::string_view text)
{
    std::string source;
    source.reserve(text.size());
    for (char letter : text) {
        if (letter == '<') {
            source += "&lt;";
        } else if (letter == '&') {
            source += "&amp;";
        } else {
            source += letter;
        }
    }
    return Markup(std::move(source));
}

} // namespace Orvanne
