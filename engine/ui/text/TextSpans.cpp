/*
 * Turns a text, with or without markup, into plain letters and a list of spans that say how each
 * stretch looks. Read walks the source once and keeps a stack of open tags; each entry holds the
 * complete style and link in force inside its tag. Letters gather until a tag comes up, then go to
 * Add with the style on top of the stack. Add appends them and closes the span at the new end of
 * the text, so spans must be added in reading order.
 */
#include "engine/ui/text/TextSpans.h"

#include "engine/data/JsonForm.h"
#include "engine/graphics/Icon.h"
#include "engine/runtime/EngineLog.h"

#include <charconv>
#include <unicode/locid.h>
#include <unicode/unistr.h>

namespace Orvanne {

namespace {

/// A tag that is open, with what holds inside of it.
struct Open
{
    std::string name;
    TextStyle style;
    std::string link;
};

std::string Upper(std::string_view text)
{
    // The root locale gives the same capitals whatever language the device is set to; Turkish
    // rules would change the i.
    std::string upper;
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())))
        .toUpper(icu::Locale::getRoot())
        .toUTF8String(upper);
}

/// "85%" of the style's size, or points.
float Size(const std::string& value, float size)
{
    // With size 17, "50%" gives 8.5 and "20" gives 20. When no number can be read, from_chars
    // leaves the old size in place.
    float number = size;
    auto result = std::from_chars(value.data(), value.data() + value.size(), number);
    return std::string_view(result.ptr, value.data() + value.size()) == "%" ? size * number / 100.0f : number;
}

struct Tag
{
    std::string name;
    std::string value;
    bool isEnd = false;
    size_t length = 0;

    /// `text` begins with "<". Without a length it is no tag.
    explicit Tag(std::string_view text)
    {
        size_t end = text.find('>');
        // Leaving early keeps length at 0, which tells Read to take the "<" as a letter.
        if (end == std::string_view::npos || text.size() < 3) {
            return;
        }
        std::string_view inside = text.substr(1, end - 1);
        isEnd = inside.starts_with('/');
        inside.remove_prefix(isEnd ? 1 : 0);
        if (inside.ends_with('/')) {
            inside.remove_suffix(1);
        }
        // Without "=" the name is all that is inside and the value stays empty; the limits keep
        // substr within the text.
        size_t equals = std::min(inside.find('='), inside.size());
        name = inside.substr(0, equals);
        value = inside.substr(std::min(equals + 1, inside.size()));
        for (char quote : {'"', '\''}) {
            if (value.size() >= 2 && value.front() == quote && value.back() == quote) {
                value = value.substr(1, value.size() - 2);
            }
        }
        length = end + 1;
    }
};

} // namespace

void TextSpans::Add(std::string_view letters, const TextStyle& style, const std::string& link, std::string picture)
{
    // Capitals can take more bytes than the small letters, so the end is measured after they are
    // appended.
    text += style.isUpperCase ? Upper(letters) : letters;
    auto end = static_cast<uint32_t>(text.size());
    spans.push_back({end, style, Font::Load(style.FontName()), std::move(picture), link});
}

TextSpans TextSpans::Plain(std::string_view text, const TextStyle& style)
{
    TextSpans result;
    result.Add(text, style, "");
    return result;
}

TextSpans TextSpans::Read(const Markup& markup, const TextStyle& style)
{
    TextSpans result;
    std::string letters;
    // The lowest entry is the base style. End tags stop short of it, so there is a style on top at
    // all times.
    std::vector<Open> open{{"", style, ""}};
    // Must run before the stack changes, or the gathered letters would take the style of the next
    // stretch.
    auto flush = [&] {
        if (!letters.empty()) {
            result.Add(letters, open.back().style, open.back().link);
            letters.clear();
        }
    };
    std::string_view source = markup.Source();
    for (size_t i = 0; i < source.size();) {
        if (source[i] == '&') {
            // Each sign is decoded once: "&amp;lt;" becomes "&lt;" and not "<". Any other "&"
            // stands for itself.
            bool isLess = source.substr(i, 4) == "&lt;";
            bool isAnd = source.substr(i, 5) == "&amp;";
            letters += isLess ? '<' : '&';
            i += isLess ? 4 : isAnd ? 5 : 1;
            continue;
        }
        Tag tag(source[i] == '<' ? source.substr(i) : std::string_view());
        if (tag.length == 0) {
            letters += source[i++];
            continue;
        }
        flush();
        Open inside = open.back();
        inside.name = tag.name;
        TextStyle& changed = inside.style;
        if (tag.isEnd) {
            // Tags that overlap end together.
            for (size_t k = open.size() - 1; k > 0; --k) {
                // In "<b><i>x</b>y" the end of b also drops i, so y is plain. An end that matches
                // nothing open changes nothing and isn't shown.
                if (open[k].name == tag.name) {
                    open.resize(k);
                    break;
                }
            }
            i += tag.length;
            continue;
        }
        bool isKnown = true;
        if (tag.name == "br") {
            letters += '\n';
            i += tag.length;
            continue;
        }
        // The name reaches up to "=", so "<sprite name=coin>" is called "sprite name".
        if (tag.name == "sprite" || tag.name == "sprite name") {
            try {
                // Looked up for its exception alone: an unknown icon is reported and leaves no
                // letter behind.
                Icon::Find(tag.value);
                result.Add("\ufffc", changed, inside.link, tag.value);
            } catch (const std::runtime_error& error) {
                EngineLog::Error(error.what());
            }
            i += tag.length;
            continue;
        }
        if (tag.name == "b") {
            changed.weight = "Black";
        } else if (tag.name == "i") {
            changed.isItalic = true;
        } else if (tag.name == "u") {
            changed.isUnderlined = true;
        } else if (tag.name == "allcaps") {
            changed.isUpperCase = true;
        } else if (tag.name == "size") {
            float size = Size(tag.value, changed.size);
            // Line height keeps its proportion: half of 17 on 22 is 8.5 on 11.
            changed.lineHeight *= size / changed.size;
            changed.size = size;
        } else if (tag.name == "color" || tag.name == "style" || tag.name == "link") {
            try {
                if (tag.name == "color") {
                    changed.color = FromJson<Color>(Json(tag.value));
                } else {
                    changed = changed.With(tag.name == "link" ? "link" : tag.value);
                }
            } catch (const std::runtime_error& error) {
                EngineLog::Error(error.what());
            }
            // Set outside the try, so a link still works when its style can't be read. Other tags
            // inside a link keep it.
            inside.link = tag.name == "link" ? tag.value : inside.link;
        } else {
            isKnown = false;
        }
        if (isKnown) {
            // Also after a failed colour or style, so that the end tag finds its partner.
            open.push_back(std::move(inside));
            i += tag.length;
        } else {
            letters += source[i++];
        }
    }
    flush();
    // Even an empty text gets one span, which carries its style and font.
    if (result.spans.empty()) {
        result.Add("", style, "");
    }
    return result;
}

} // namespace Orvanne
