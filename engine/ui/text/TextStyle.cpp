/*
 * Reads named styles from a content file and keeps the finished ones. Find builds a style at its
 * first use: it takes the style named by "from", or the defaults, and lays the named entries over
 * it through With. With can also be called on any style to change just what a named one mentions.
 */
#include "engine/ui/text/TextStyle.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"

#include <map>
#include <optional>
#include <stdexcept>

namespace Orvanne {

namespace {

const std::string File = "ui/text.json";

struct Styles
{
    std::optional<ContentFile> file;
    // A map keeps its elements in place as others are added, so the references that Find hands out
    // stay valid.
    std::map<std::string, TextStyle, std::less<>> made;
};

Styles& AllStyles()
{
    static ProcessState<Styles> styles;
    if (!styles->file) {
        styles->file.emplace(File);
    }
    return *styles;
}

const Json& Document(std::string_view name)
{
    const JsonDictionary* all = AllStyles().file->Document().AsDictionary();
    const Json* style = all ? all->Find(name) : nullptr;
    if (!style) {
        throw std::runtime_error("There is no style " + std::string(name) + " in content/" + File);
    }
    return *style;
}

} // namespace

void TextStyle::Describe(Fields& fields)
{
    // These names are the keys in the content file.
    fields("family", &TextStyle::family)("weight", &TextStyle::weight)("italic", &TextStyle::isItalic)(
        "size", &TextStyle::size)("lineHeight",
                                  &TextStyle::lineHeight)("spacing", &TextStyle::spacing)("color", &TextStyle::color)(
        "underline", &TextStyle::isUnderlined)("upperCase", &TextStyle::isUpperCase)("outline", &TextStyle::outline)(
        "outlineColor", &TextStyle::outlineColor)("shadow", &TextStyle::shadow)("shadowColor", &TextStyle::shadowColor);
}

const TextStyle& TextStyle::Find(std::string_view name)
{
    auto& made = AllStyles().made;
    auto found = made.find(name);
    if (found == made.end()) {
        const Json& document = Document(name);
        const Json* from = document.AsDictionary() ? document.AsDictionary()->Find("from") : nullptr;
        // The base is finished and stored first, by the same way. A chain of "from" must therefore
        // end at a style that has none.
        TextStyle base = from ? Find(ToText(*from)) : TextStyle();
        found = made.emplace(name, base.With(name)).first;
    }
    return found->second;
}

TextStyle TextStyle::With(std::string_view name) const
{
    TextStyle style = *this;
    // Reads over a copy, so what the document leaves out keeps its value. A "from" in it isn't
    // followed here.
    JsonForm<TextStyle>::Read(Document(name), style);
    return style;
}

} // namespace Orvanne
