#pragma once

#include "engine/math/Shapes.h"
#include "engine/math/Vector2.h"

#include <string>
#include <string_view>

namespace Orvanne {

class Fields;

/// How letters look. Lengths are in points of the screen.
struct TextStyle
{
    std::string family = "Lato";
    /// As the typeface's files call it: "Medium", "Bold", "Black" …
    std::string weight = "Medium";
    bool isItalic = false;
    float size = 17.0f;
    /// From one base line to the next.
    float lineHeight = 22.0f;
    /// Between letters, on top of what the typeface says.
    float spacing = 0.0f;
    Color color = Color::Black();
    bool isUnderlined = false;
    bool isUpperCase = false;
    /// Round the letters; 0 for none.
    float outline = 0.0f;
    Color outlineColor = Color::Black();
    /// A second copy below them; transparent for none.
    Vector2 shadow;
    Color shadowColor = Color::Clear();

    static void Describe(Fields& fields);

    /// The file that holds such letters.
    std::string FontName() const { return family + "-" + weight + (isItalic ? "Italic" : ""); }

    /// By its name in `content/ui/text.json`, where a style may begin as another one. Throws `std::runtime_error` when
    /// there is no such style.
    static const TextStyle& Find(std::string_view name);
    /// This one, with what the named style says changed.
    TextStyle With(std::string_view name) const;
};

} // namespace Orvanne
