#pragma once

#include "engine/graphics/Font.h"
#include "engine/ui/text/Markup.h"
#include "engine/ui/text/TextStyle.h"

#include <vector>

namespace Orvanne {

/// A text without its markup, and how each part of it looks.
struct TextSpans
{
    struct Span
    {
        /// Bytes; the next span begins where this one ends.
        uint32_t end = 0;
        TextStyle style;
        std::shared_ptr<const Font> font;
        /// Of an icon that stands here for one letter.
        std::string picture;
        /// Of the link that it belongs to.
        std::string link;
    };

    std::string text;
    std::vector<Span> spans;

    static TextSpans Plain(std::string_view text, const TextStyle& style);
    /// Knows <b>, <i>, <u>, <allcaps>, <br>, <color=…>, <size=…>, <style=…>, <link=…> and <sprite name=…>. What is no
    /// tag is shown as it stands, and an open one ends with the text.
    static TextSpans Read(const Markup& markup, const TextStyle& style);

private:
    void Add(std::string_view letters, const TextStyle& style, const std::string& link, std::string picture = {});
};

} // namespace Orvanne
