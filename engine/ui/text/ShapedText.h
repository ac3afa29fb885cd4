#pragma once

#include "engine/data/Utf8.h"
#include "engine/graphics/Font.h"
#include "engine/ui/text/TextSpans.h"

namespace Orvanne {

/// A text whose letters are chosen, joined and measured, but not yet put into lines. Places count characters.
class ShapedText
{
public:
    using Span = TextSpans::Span;

    struct Range
    {
        uint32_t begin;
        uint32_t end;
        bool operator==(const Range&) const = default;
    };
    /// Letters of one span that run one way.
    struct Part : Range
    {
        uint8_t level;
        uint32_t span;
        /// In points, from left to right.
        std::vector<Font::Glyph> glyphs;
    };
    struct Paragraph : Range
    {
        bool isRightToLeft;
    };
    struct Lines
    {
        std::vector<Range> ranges;
        /// A word was too long for a line of its own.
        bool hasBrokenWords = false;
    };

    ShapedText() = default;
    explicit ShapedText(TextSpans spans);

    const std::string& Text() const { return _spans.text; }
    const std::vector<Span>& Spans() const { return _spans.spans; }
    const std::vector<Part>& Parts() const { return _parts; }
    const Paragraph& ParagraphOf(Range line) const;
    size_t Length() const { return _text.characters.size(); }
    /// The byte at which a character begins.
    uint32_t Byte(uint32_t character) const { return _text.starts[character]; }

    /// What the character takes; one that belongs to the letter before takes nothing.
    float Advance(uint32_t character) const { return _advances[character]; }
    float Width(Range range) const;
    /// Without the blanks at its end.
    Range Trimmed(Range line) const;
    /// Of its tallest letters.
    float LineHeight(Range line) const;
    const Span& SpanAt(uint32_t character) const;
    /// Every paragraph begins a line; longer ones are broken where the language allows it.
    Lines Break(float width) const;
    std::u32string_view Characters() const { return _text.characters; }

    /// Glyphs of one span's letters, sized and spaced.
    static Font::Line Shape(const Span& span, std::u32string_view text, Range range, bool isRightToLeft);

private:
    /// Slanted Latin letters would lean beside those that can't.
    void StandUpright();
    void ShapeParagraph(Range range);
    bool IsBlank(uint32_t character) const;
    const std::vector<char>& Breaks() const;

    TextSpans _spans;
    Orvanne::Characters _text;
    std::vector<uint32_t> _spanOf;
    std::vector<float> _advances;
    std::vector<Paragraph> _paragraphs;
    std::vector<Part> _parts;
    /// A line may begin at these characters; found when first needed.
    mutable std::vector<char> _breaks;
};

} // namespace Orvanne
