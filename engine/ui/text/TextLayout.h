#pragma once

#include "engine/ui/text/ShapedText.h"

#include <limits>

namespace Orvanne {

class Painter;

/// What a text has to fit into.
struct TextRoom
{
    enum class Alignment
    {
        /// Left, or right for languages that are read from there.
        Start,
        Left,
        Center,
        Right
    };
    enum class Wrapping
    {
        Never,
        /// One line for as long as it fits, if need be with smaller letters.
        WhenNeeded,
        Always
    };

    static constexpr float Endless = std::numeric_limits<float>::infinity();

    float width = Endless;
    float height = Endless;
    Wrapping wrapping = Wrapping::Never;
    Alignment alignment = Alignment::Start;
    /// How far letters may shrink before the text ends in "…". Names never do: 1.
    float smallestScale = 0.8f;
};

/// A text in lines: wrapped, and shrunk or cut where there is too little room. The same with and without a window, to
/// the last digit.
///
/// All places are in points, seen from the top left corner of its room; y grows upwards, so lines have negative ones.
class TextLayout
{
public:
    /// `begin` and `end` are bytes of the text.
    struct Line
    {
        uint32_t begin;
        uint32_t end;
        float left;
        float width;
        float top;
        float baseLine;
        float bottom;
    };

    /// What counts as one letter for who reads: an accent belongs to its letter.
    struct Character
    {
        uint32_t begin;
        uint32_t end;
        int line;
        float left;
        float right;
        /// The text goes on at its left side.
        bool isRightToLeft;
    };

    TextLayout() = default;
    TextLayout(TextSpans text, const TextRoom& room) : _text(std::move(text)) { Fit(room); }
    /// Puts the same text into another room.
    void Fit(const TextRoom& room);

    /// Without markup.
    const std::string& Text() const { return _text.Text(); }
    /// What the lines take.
    Vector2 Size() const { return _size; }
    /// Below 1 when the letters had to shrink.
    float Scale() const { return _scale; }
    /// It ends in "…".
    bool IsCut() const { return _isCut; }
    const std::vector<Line>& Lines() const { return _lines; }
    /// In the order of the text, without line breaks.
    std::vector<Character> Characters() const;
    /// Empty when there is none.
    std::string LinkAt(Vector2 place) const;

    /// `corner`: the top left one of its room on the painter, which has `scale` pixels a point. All colours are
    /// multiplied by `tint`.
    void Paint(Painter& painter, Vector2 corner, float scale, Color tint = Color::White()) const;

private:
    using Range = ShapedText::Range;

    /// As much of a part as stands in one line.
    struct Piece : Range
    {
        const ShapedText::Span* span;
        int line;
        bool isRightToLeft;
        float left;
        float width;
        size_t firstGlyph;
        size_t endGlyph;
    };
    struct Glyph
    {
        /// None for a picture.
        const Font* font;
        uint32_t index;
        Vector2 position;
    };

    ShapedText::Lines Break(const TextRoom& room);
    float Height(const std::vector<Range>& lines) const;
    void Place(Range range, const TextRoom& room, bool isCutHere);
    void PaintGlyphs(Painter& painter, const Piece& piece, Vector2 corner, float scale, Color color,
                     float outline) const;

    ShapedText _text;
    std::vector<Line> _lines;
    std::vector<Piece> _pieces;
    std::vector<Glyph> _glyphs;
    Vector2 _size;
    float _scale = 1.0f;
    bool _isCut = false;
};

} // namespace Orvanne
