/*
 * Turns a shaped text into placed lines and paints them. Fit first lets Break choose the scale and
 * the line ranges, then drops the lines that don't fit the height and hands the others to Place
 * from top to bottom. Place adds a line, its pieces in visual order and their glyphs, and reads
 * the bottom of the line before, so the order of calls matters. Widths from ShapedText are
 * unscaled and are multiplied by the scale here, while lines, pieces and glyphs are stored scaled.
 * Characters, LinkAt and Paint only read that result.
 */
#include "engine/ui/text/TextLayout.h"

#include "engine/graphics/Icon.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/ReadingOrder.h"
#include "engine/ui/text/TextBorders.h"

#include <algorithm>
#include <cmath>

namespace Orvanne {

namespace {

/// Letters are drawn for a size of their own. Small ones come in fine steps, so that nothing is scaled; large ones in
/// coarse steps: text that grows on the screen would fill the atlas.
float DrawnSize(float pixels)
{
    // 20.1 pixels are drawn at 20, 40.3 at 40.5 and 50.9 at 50. The lower limit keeps tiny text
    // from rounding to size 0.
    float step = pixels < 32.0f ? 0.25f : pixels < 48.0f ? 0.5f : 2.0f;
    return std::max(std::round(pixels / step) * step, 1.0f);
}

Color Tinted(Color color, Color tint)
{
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}

} // namespace

void TextLayout::Fit(const TextRoom& room)
{
    _lines.clear();
    _pieces.clear();
    _glyphs.clear();
    _isCut = false;
    // This also sets the scale, which the heights and widths below need.
    std::vector<Range> lines = Break(room).ranges;

    size_t fitting = 0;
    float height = 0.0f;
    float widest = 0.0f;
    for (; fitting < lines.size(); ++fitting) {
        height += _text.LineHeight(lines[fitting]) * _scale;
        // The first line is kept even if it is taller than the room, so a text doesn't vanish
        // altogether. The small tolerance absorbs rounding errors.
        if (height > room.height + 0.01f && fitting > 0) {
            break;
        }
        widest = std::max(widest, _text.Width(_text.Trimmed(lines[fitting])) * _scale);
    }
    TextRoom own = room;
    // Aligning to the right or to the middle needs a finite width; in an endless room the widest
    // line provides it.
    own.width = std::isfinite(room.width) ? room.width : widest;
    for (size_t i = 0; i < fitting; ++i) {
        bool isLastOfMore = i + 1 == fitting && fitting < lines.size();
        bool isTooWide = _text.Width(_text.Trimmed(lines[i])) * _scale > own.width + 0.01f;
        if (isLastOfMore) {
            // The last line that fits takes in the rest of its paragraph, so that it is filled up
            // to the dots and not cut where it would have wrapped. Later paragraphs are dropped.
            lines[i].end = _text.ParagraphOf(lines[i]).end;
        }
        Place(lines[i], own, isLastOfMore || isTooWide);
    }
    // y grows upwards from 0 at the top, so the bottom of the last line is the negated height.
    _size = {0.0f, _lines.empty() ? 0.0f : -_lines.back().bottom};
    for (const Line& line : _lines) {
        _size.x = std::max(_size.x, line.width);
    }
}

float TextLayout::Height(const std::vector<Range>& lines) const
{
    float height = 0.0f;
    for (Range line : lines) {
        height += _text.LineHeight(line);
    }
    return height;
}

ShapedText::Lines TextLayout::Break(const TextRoom& room)
{
    _scale = 1.0f;
    // Without a limit of width there is one line for each paragraph.
    ShapedText::Lines whole = _text.Break(TextRoom::Endless);
    float widest = 0.0f;
    for (Range line : whole.ranges) {
        widest = std::max(widest, _text.Width(_text.Trimmed(line)));
    }
    bool fits = widest <= room.width;
    bool fitsSmaller = widest * room.smallestScale <= room.width;
    if (room.wrapping == TextRoom::Wrapping::Never ||
        (room.wrapping == TextRoom::Wrapping::WhenNeeded && fitsSmaller)) {
        // A widest line of 100 in a room of 90 gives 0.9. In a room of 70 the scale stops at a
        // smallest one of 0.8, the line still takes 80, and Fit has it cut.
        _scale = fits ? 1.0f : std::max(room.width / widest, room.smallestScale);
        return whole;
    }
    // Letters shrink by a twentieth at a time until the lines fit the height without a broken
    // word. The scale is clamped to the smallest one, which ends the loop whether they fit or not.
    for (int step = 0;; ++step) {
        _scale = std::max(1.0f - 0.05f * static_cast<float>(step), room.smallestScale);
        // The text is measured unscaled, so the room is widened instead: 190 points at 0.95 hold
        // 200 points of text.
        ShapedText::Lines lines = _text.Break(room.width / _scale);
        bool isRoomy = Height(lines.ranges) * _scale <= room.height + 0.01f && !lines.hasBrokenWords;
        if (isRoomy || _scale <= room.smallestScale) {
            // A word is cut rather than broken in two.
            return lines.hasBrokenWords && room.wrapping == TextRoom::Wrapping::WhenNeeded ? whole : lines;
        }
    }
}

void TextLayout::Place(Range range, const TextRoom& room, bool isCutHere)
{
    const ShapedText::Paragraph& paragraph = _text.ParagraphOf(range);
    const ShapedText::Span& lastSpan = _text.SpanAt(range.begin);
    Font::Line dots;
    float lineHeight = _text.LineHeight(range) * _scale;
    if (isCutHere) {
        _isCut = true;
        ShapedText::Span plain = lastSpan;
        // If the line begins with a picture, its span would otherwise bring the picture along into
        // the dots.
        plain.picture.clear();
        dots = ShapedText::Shape(plain, U"\u2026", {0, 1}, false);
        // In unscaled points, as the advances are: a room of 90 at a scale of 0.9 holds 100, and
        // dots of 8 leave 92 for letters.
        float most = room.width / _scale - dots.width;
        float used = 0.0f;
        uint32_t end = range.begin;
        // Characters that belong to the letter before have no advance, so they still pass when the
        // room is used up and an accent isn't cut from its letter.
        while (end < range.end && used + _text.Advance(end) <= most) {
            used += _text.Advance(end++);
        }
        // No blank is left between the last word and the dots.
        range = _text.Trimmed({range.begin, end});
    }
    // Blanks at the end don't count for the alignment, though the range keeps them in a line that
    // isn't cut.
    float width = (_text.Width(_text.Trimmed(range)) + dots.width) * _scale;
    // A name stays where names stand, beside its picture; longer texts begin where they are read from.
    bool isProse = room.wrapping == TextRoom::Wrapping::Always;
    bool isAtRight = room.alignment == TextRoom::Alignment::Right ||
                     (room.alignment == TextRoom::Alignment::Start && isProse && paragraph.isRightToLeft);
    float free = room.width - width;
    float left = isAtRight ? free : room.alignment == TextRoom::Alignment::Center ? free * 0.5f : 0.0f;

    // The middle of the letters lies in the middle of the line, by the largest ones in it.
    float top = _lines.empty() ? 0.0f : _lines.back().bottom;
    const ShapedText::Span* tallest = &_text.SpanAt(range.begin);
    for (uint32_t i = range.begin; i < range.end; ++i) {
        const ShapedText::Span& span = _text.SpanAt(i);
        tallest = span.style.size > tallest->style.size ? &span : tallest;
    }
    float letters = (tallest->font->Ascent() - tallest->font->Descent()) * tallest->style.size * _scale;
    // With a top of 0, a line height of 20 and letters of 12, the base line is at -16. The letters
    // reach up to -4, which leaves 4 above and 4 below them.
    float baseLine = top - (lineHeight + letters) * 0.5f;
    auto number = static_cast<int>(_lines.size());
    _lines.push_back({_text.Byte(range.begin), _text.Byte(range.end), left, width, top, baseLine, top - lineHeight});

    struct Item
    {
        Range range;
        const ShapedText::Span* span;
        const std::vector<Font::Glyph>* glyphs;
    };
    std::vector<Item> items;
    std::vector<uint8_t> levels;
    // Parts follow the text, not the line, so each is clipped to what it shares with the line.
    // Items and levels must stay parallel, since the indices from Arrange are used for both.
    for (const ShapedText::Part& part : _text.Parts()) {
        Range shared{std::max(part.begin, range.begin), std::min(part.end, range.end)};
        if (shared.begin < shared.end) {
            items.push_back({shared, &_text.Spans()[part.span], &part.glyphs});
            levels.push_back(part.level);
        }
    }
    if (isCutHere) {
        items.push_back({{range.end, range.end + 1}, &lastSpan, &dots.glyphs});
        // The dots run the way the paragraph does, so they come at its reading end: on the left if
        // it is read from the right.
        levels.push_back(paragraph.isRightToLeft ? 1 : 0);
    }
    // Blanks at the end of a line that runs to the left stand before its visible beginning.
    float x = paragraph.isRightToLeft ? left - (_text.Width(range) + dots.width) * _scale + width : left;
    for (size_t i : ReadingOrder::Arrange(levels)) {
        const Item& item = items[i];
        bool isDots = item.glyphs == &dots.glyphs;
        Piece piece{item.range, item.span, number, levels[i] % 2 != 0, x, 0.0f, _glyphs.size(), 0};
        float pen = 0.0f;
        for (const Font::Glyph& glyph : *item.glyphs) {
            // Clusters are places in the whole text and pick the glyphs of this line out of the
            // part. Those of the dots count within their own string, so they are taken without a
            // check.
            if (isDots || (glyph.cluster >= item.range.begin && glyph.cluster < item.range.end)) {
                // Glyph positions are seen from the beginning of the part. Taking off the pen
                // leaves only the glyph's own shift: a third glyph at 21 after two advances of 10
                // is shifted by 1.
                Vector2 offset{glyph.position.x - pen, glyph.position.y};
                _glyphs.push_back({glyph.font, glyph.index, Vector2{x, baseLine} + offset * _scale});
                x += glyph.advance * _scale;
            }
            // Skipped glyphs move the pen too, or the shifts of those after them would be wrong.
            pen += glyph.advance;
        }
        piece.width = x - piece.left;
        piece.endGlyph = _glyphs.size();
        _pieces.push_back(piece);
    }
}

std::vector<TextLayout::Character> TextLayout::Characters() const
{
    std::vector<uint32_t> letters = TextBorders::Letters(_text.Characters());
    std::vector<Character> characters;
    for (const Piece& piece : _pieces) {
        float x = piece.isRightToLeft ? piece.left + piece.width : piece.left;
        // A letter that begins in another piece is left to that one.
        auto letter = std::lower_bound(letters.begin(), letters.end(), piece.begin);
        while (letter != letters.end() && *letter < piece.end) {
            // Letters that are joined into one sign share its width.
            auto next = letter + 1;
            auto endOf = [&](auto i) { return i == letters.end() ? static_cast<uint32_t>(_text.Length()) : *i; };
            // A following letter without width was joined into the sign before. If "ffi" became
            // one sign 18 wide, each of its letters gets 6.
            while (next != letters.end() && *next < piece.end && _text.Width({*next, endOf(next + 1)}) == 0.0f) {
                ++next;
            }
            float width =
                _text.Width({*letter, std::min(endOf(next), piece.end)}) * _scale / static_cast<float>(next - letter);
            for (; letter != next; ++letter) {
                float end = piece.isRightToLeft ? x - width : x + width;
                characters.push_back({_text.Byte(*letter), _text.Byte(endOf(letter + 1)), piece.line, std::min(x, end),
                                      std::max(x, end), piece.isRightToLeft});
                x = end;
            }
        }
    }
    // Pieces are stored as they stand from left to right, which differs from the text where
    // directions mix.
    std::sort(characters.begin(), characters.end(),
              [](const Character& a, const Character& b) { return a.begin < b.begin; });
    return characters;
}

std::string TextLayout::LinkAt(Vector2 place) const
{
    for (const Piece& piece : _pieces) {
        const Line& line = _lines[static_cast<size_t>(piece.line)];
        // The top belongs to a line and the bottom doesn't, so a place on the border of two lines
        // hits only the lower one.
        bool isInside =
            place.x >= piece.left && place.x < piece.left + piece.width && place.y <= line.top && place.y > line.bottom;
        if (isInside && !piece.span->link.empty()) {
            return piece.span->link;
        }
    }
    return {};
}

void TextLayout::Paint(Painter& painter, Vector2 corner, float scale, Color tint) const
{
    // Shadows, outlines and letters are painted in three rounds over all pieces, so that the
    // shadow or outline of one piece never covers the letters of its neighbour.
    for (const Piece& piece : _pieces) {
        const TextStyle& style = piece.span->style;
        if (style.shadowColor.a > 0.0f) {
            Vector2 moved = corner + style.shadow * scale;
            PaintGlyphs(painter, piece, moved, scale, Tinted(style.shadowColor, tint), style.outline);
        }
    }
    for (const Piece& piece : _pieces) {
        const TextStyle& style = piece.span->style;
        if (style.outline > 0.0f) {
            PaintGlyphs(painter, piece, corner, scale, Tinted(style.outlineColor, tint), style.outline);
        }
    }
    for (const Piece& piece : _pieces) {
        const TextStyle& style = piece.span->style;
        PaintGlyphs(painter, piece, corner, scale, Tinted(style.color, tint), 0.0f);
        if (style.isUnderlined) {
            float baseLine = corner.y + _lines[static_cast<size_t>(piece.line)].baseLine * scale;
            float thickness = std::max(1.0f, std::round(style.size * _scale * scale * 0.12f));
            // For letters of 20 pixels with the base line at 100, the bar is 2 thick and runs from
            // 92 to 94. Whole pixels keep its edges sharp.
            float y = std::round(baseLine - style.size * _scale * scale * 0.28f) - thickness;
            painter.Fill({corner.x + piece.left * scale, y, piece.width * scale, thickness}, Tinted(style.color, tint));
        }
    }
}

void TextLayout::PaintGlyphs(Painter& painter, const Piece& piece, Vector2 corner, float scale, Color color,
                             float outline) const
{
    float pixels = piece.span->style.size * _scale * scale;
    if (!piece.span->picture.empty()) {
        // Around the middle of capital letters.
        float size = pixels * Icon::SizeInText;
        Vector2 start = corner + _glyphs[piece.firstGlyph].position * scale;
        Rect area{start.x, start.y + pixels * 0.36f - size * 0.5f, piece.width * scale, size};
        // A picture has no outline, so that round leaves it out. Its shadow is painted only when
        // the style has no outline either, because the shadow round passes the outline's width
        // along.
        if (outline == 0.0f) {
            Icon::Find(piece.span->picture).Paint(painter, area, color);
        }
        return;
    }
    Font::Stamp stamp{DrawnSize(pixels), 0, outline * _scale * scale};
    float zoom = pixels / stamp.size;
    // Up to 2 percent off, the image is painted unscaled. 20.1 pixels drawn at 20 count as exact,
    // but 3.1 drawn at 3 are scaled.
    bool isExact = std::abs(zoom - 1.0f) < 0.02f;
    for (size_t i = piece.firstGlyph; i < piece.endGlyph; ++i) {
        const Glyph& glyph = _glyphs[i];
        Vector2 origin = corner + glyph.position * scale;
        if (isExact) {
            // The image goes to a whole pixel, and the quarter left over chooses how it is drawn:
            // 10.3 becomes pixel 10 and quarter 1, 10.9 becomes pixel 11 and quarter 0. Rounding
            // down keeps the quarter between 0 and 3 left of zero too: -0.3 gives pixel -1 and
            // quarter 3.
            float quarters = std::round(origin.x * 4.0f);
            origin = {std::floor(quarters / 4.0f), std::round(origin.y)};
            stamp.quarter = static_cast<int>(quarters - origin.x * 4.0f);
        }
        Font::Image image = glyph.font->GlyphImage(glyph.index, stamp);
        if (image.atlas) {
            float size = isExact ? 1.0f : zoom;
            Rect area{origin.x + image.place.x * size, origin.y + image.place.y * size, image.place.width * size,
                      image.place.height * size};
            painter.Picture(area, image.atlas, color, image.uv);
        }
    }
}

} // namespace Orvanne
