#pragma once

#include "engine/graphics/Texture.h"

#include <string>
#include <string_view>

namespace Orvanne {

/// A typeface. All lengths are for text of size 1: multiply them by the size it is shown at. Works without a window.
class Font
{
public:
    struct Glyph
    {
        /// The typeface that has it: the font itself or a fallback.
        const Font* font;
        uint32_t index;
        /// Where its characters begin in the text.
        uint32_t cluster;
        /// Of its origin on the base line, from the left end of the line.
        Vector2 position;
        float advance;
    };

    /// Glyphs from left to right as they are seen, whatever the direction of reading.
    struct Line
    {
        std::vector<Glyph> glyphs;
        float width = 0.0f;
    };

    /// A glyph's picture holds the distance to its edge: 0.5 on the edge, more inside.
    struct Image
    {
        /// None for a blank.
        std::shared_ptr<const Texture> atlas;
        Rect uv;
        /// Seen from the glyph's origin.
        Rect place;
    };

    /// How a glyph is drawn on the screen's own pixels, which is sharper than any picture that fits all sizes.
    struct Stamp
    {
        /// Pixels of text of size 1.
        float size;
        /// How far right of a pixel's edge its origin lies, in quarters of a pixel.
        int quarter = 0;
        /// Pixels added around its edge.
        float outline = 0.0f;
    };

    /// The names of one typeface in two weights.
    struct Fallback
    {
        std::string regular;
        std::string bold;
    };

    /// By the name of its file, such as "Lato-Bold", from `content/fonts` or the system's fonts; "NotoSansCJK-Bold:3"
    /// is the one with that number in a collection. Throws `std::runtime_error` when it is not there.
    static std::shared_ptr<const Font> Load(const std::string& name);
    /// Asked one after the other for characters that a font doesn't have, in the nearest weight. Loaded when first
    /// needed.
    static void SetFallbacks(std::vector<Fallback> fonts);

    virtual ~Font() = default;

    /// Writes a line into a picture, from the left end of its base line on.
    static void Write(Picture& picture, const Line& line, Vector2 start, float size, Color color);
    /// A sign in its own colours, as flags and faces are; empty when the system has none.
    static Picture DrawColorSign(std::u32string_view letters);

    /// Lays out UTF-8 text without line breaks: joins letters, kerns, and orders mixed directions.
    Line Shape(std::string_view text) const;
    /// Adds a part of a text whose characters all run one way. Clusters count characters here.
    virtual void ShapePart(std::u32string_view text, size_t start, size_t length, bool isRightToLeft,
                           Line& line) const = 0;
    virtual Image GlyphImage(uint32_t glyph) const = 0;
    /// `place` counts whole pixels.
    virtual Image GlyphImage(uint32_t glyph, Stamp stamp) const = 0;
    virtual bool Has(char32_t character) const = 0;
    /// Above and below the base line, both positive.
    virtual float Ascent() const = 0;
    virtual float Descent() const = 0;
    /// From one base line to the next.
    virtual float LineHeight() const = 0;
};

} // namespace Orvanne
