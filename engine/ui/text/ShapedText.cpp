/*
 * Shapes a styled text once, so that it can be measured and broken into lines for different widths
 * without asking the fonts again. The constructor splits it at line breaks, ShapeParagraph splits
 * each paragraph into parts of one direction and one span, and Shape turns a part into glyphs.
 * Their widths are summed per character in the advances, which Width and Break then read. Ranges
 * count characters and leave out their end, while spans end at bytes.
 */
#include "engine/ui/text/ShapedText.h"

#include "engine/graphics/Icon.h"
#include "engine/graphics/ReadingOrder.h"
#include "engine/ui/text/TextBorders.h"

#include <algorithm>
#include <cmath>

namespace Orvanne {

namespace {

constexpr char32_t PictureLetter = 0xfffc;

bool IsLetter(char32_t c)
{
    return (c | 32) - U'a' < 26 || c >= 0xc0;
}
/// Of a script that knows no slanted letters: all but Latin, Greek and Cyrillic.
bool IsAlwaysUpright(char32_t c)
{
    return (c >= 0x0590 && c < 0x1e00) || (c >= 0x2e80 && c < 0xff00 && c != 0xfeff) ||
           (c > 0xff00 && c < PictureLetter);
}

} // namespace

ShapedText::ShapedText(TextSpans spans) : _spans(std::move(spans)), _text(DecodeUtf8(_spans.text))
{
    if (std::any_of(_text.characters.begin(), _text.characters.end(), IsAlwaysUpright)) {
        // One such character makes the whole text upright. This has to come before shaping, as it
        // changes fonts.
        StandUpright();
    }
    auto length = static_cast<uint32_t>(Length());
    _advances.assign(length, 0.0f);
    _spanOf.reserve(length);
    uint32_t span = 0;
    for (uint32_t i = 0; i < length; ++i) {
        // Compares bytes: after "é", which takes two, the next character starts at byte 2, so a
        // span that ends at 2 is over. The loop also steps over empty spans.
        while (span + 1 < Spans().size() && Spans()[span].end <= _text.starts[i]) {
            ++span;
        }
        _spanOf.push_back(span);
    }
    // Runs at the length itself too, so an empty text, or one that ends in a line break, gets an
    // empty last paragraph. There is thus at least one.
    for (uint32_t begin = 0; begin <= length;) {
        auto end = static_cast<uint32_t>(std::min<size_t>(_text.characters.find(U'\n', begin), length));
        ShapeParagraph({begin, end});
        begin = end + 1;
    }
}

void ShapedText::StandUpright()
{
    for (Span& span : _spans.spans) {
        if (std::exchange(span.style.isItalic, false)) {
            span.font = Font::Load(span.style.FontName());
        }
    }
}

void ShapedText::ShapeParagraph(Range range)
{
    std::u32string_view paragraph(_text.characters.data() + range.begin, range.end - range.begin);
    ReadingOrder order(paragraph);
    _paragraphs.push_back({range, order.IsRightToLeft()});
    for (uint32_t begin = range.begin; begin < range.end;) {
        uint8_t level = order.Level(begin - range.begin);
        uint32_t span = _spanOf[begin];
        uint32_t end = begin + 1;
        while (end < range.end && order.Level(end - range.begin) == level && _spanOf[end] == span) {
            ++end;
        }
        Font::Line line = Shape(Spans()[span], _text.characters, {begin, end}, level % 2 != 0);
        for (const Font::Glyph& glyph : line.glyphs) {
            // Glyphs of one cluster add up on its character. Where several characters share a
            // glyph, the others keep 0.
            _advances[glyph.cluster] += glyph.advance;
        }
        _parts.push_back({{begin, end}, level, span, std::move(line.glyphs)});
        begin = end;
    }
}

Font::Line ShapedText::Shape(const Span& span, std::u32string_view text, Range range, bool isRightToLeft)
{
    const TextStyle& style = span.style;
    Font::Line line;
    if (!span.picture.empty()) {
        line.width = Icon::Find(span.picture).Aspect() * style.size * Icon::SizeInText;
        line.glyphs.push_back({nullptr, 0, range.begin, {}, line.width});
        return line;
    }
    span.font->ShapePart(text, range.begin, range.end - range.begin, isRightToLeft, line);
    float added = 0.0f;
    for (size_t i = 0; i < line.glyphs.size(); ++i) {
        Font::Glyph& glyph = line.glyphs[i];
        // At size 20 with spacing 2, three letters that are 0.5 wide stand at 0, 12 and 24, and
        // the line is 36 wide.
        glyph.position = glyph.position * style.size + Vector2{added, 0.0f};
        glyph.advance *= style.size;
        // Marks stay on their letter.
        if (i + 1 == line.glyphs.size() || line.glyphs[i + 1].cluster != glyph.cluster) {
            glyph.advance += style.spacing;
            added += style.spacing;
        }
    }
    line.width = line.width * style.size + added;
    return line;
}

const ShapedText::Paragraph& ShapedText::ParagraphOf(Range line) const
{
    // The search stops before the last paragraph, which is the answer when no earlier one fits;
    // this needs at least one paragraph.
    return *std::find_if(_paragraphs.begin(), _paragraphs.end() - 1,
                         [&](const Paragraph& paragraph) { return line.begin <= paragraph.end; });
}

float ShapedText::Width(Range range) const
{
    float width = 0.0f;
    for (uint32_t i = range.begin; i < range.end; ++i) {
        width += _advances[i];
    }
    return width;
}

bool ShapedText::IsBlank(uint32_t character) const
{
    char32_t c = _text.characters[character];
    // A no-break space isn't among them, so it keeps its width at the end of a line.
    return c == U' ' || c == U'\t' || c == 0x3000 || c == 0x200b;
}

ShapedText::Range ShapedText::Trimmed(Range line) const
{
    while (line.end > line.begin && IsBlank(line.end - 1)) {
        --line.end;
    }
    return line;
}

const ShapedText::Span& ShapedText::SpanAt(uint32_t character) const
{
    return character < _spanOf.size() ? Spans()[_spanOf[character]] : Spans().back();
}

float ShapedText::LineHeight(Range line) const
{
    // Gives an empty line a height as well; at the very end of the text SpanAt takes the last
    // span.
    float height = SpanAt(line.begin).style.lineHeight;
    for (uint32_t i = line.begin; i < line.end; ++i) {
        height = std::max(height, Spans()[_spanOf[i]].style.lineHeight);
    }
    return height;
}

const std::vector<char>& ShapedText::Breaks() const
{
    if (!_breaks.empty()) {
        return _breaks;
    }
    const std::u32string& text = _text.characters;
    // One more than the characters, so it is filled even for an empty text and isn't worked out
    // again. A true entry means that a line may begin there.
    _breaks.assign(text.size() + 1, false);
    // Thai has no blanks between words, and Chinese and Japanese break nearly everywhere: that takes dictionaries and
    // rules.
    auto isHard = [](char32_t c) { return c >= 0x0e00 && (c < 0x2000 || c > 0x206f) && c != PictureLetter; };
    if (std::any_of(text.begin(), text.end(), isHard)) {
        for (uint32_t i : TextBorders::Lines(text)) {
            _breaks[i] = true;
        }
        return _breaks;
    }
    for (size_t i = 1; i < text.size(); ++i) {
        char32_t before = text[i - 1];
        bool isHyphen = before == U'-' || before == 0x2013 || before == 0x2014;
        // Of several blanks only the last allows a break. "well-known" may break before the 'k',
        // but "2-1" and "-7" stay whole.
        _breaks[i] =
            (before == U' ' && text[i] != U' ') || (isHyphen && i > 1 && IsLetter(text[i - 2]) && IsLetter(text[i]));
    }
    return _breaks;
}

ShapedText::Lines ShapedText::Break(float width) const
{
    // What fitted to the last digit when it was measured fits now.
    float most = width + 0.01f;
    Lines lines;
    for (const Paragraph& paragraph : _paragraphs) {
        uint32_t begin = paragraph.begin;
        uint32_t lastBreak = begin;
        float used = 0.0f;
        for (uint32_t i = begin; i < paragraph.end; ++i) {
            if (std::isfinite(width) && i > begin && Breaks()[i]) {
                lastBreak = i;
            }
            // Blanks may hang over the edge, and characters without a width stay with the one
            // before. Each line takes at least one character, so the loop moves on even at width
            // 0.
            if (used + _advances[i] > most && _advances[i] > 0.0f && i > begin && !IsBlank(i)) {
                // No break since the line began: the word itself is cut before this character.
                lines.hasBrokenWords |= lastBreak == begin;
                uint32_t end = lastBreak > begin ? lastBreak : i;
                lines.ranges.push_back({begin, end});
                begin = lastBreak = end;
                // What stands between the break and here moves to the new line. With "ab cd", 10
                // for each character and a width of 40, the 'd' is too much: the line ends before
                // 'c', whose 10 are counted again, and 'd' makes it 20.
                used = Width({begin, i});
            }
            used += _advances[i];
        }
        lines.ranges.push_back({begin, paragraph.end});
    }
    return lines;
}

} // namespace Orvanne
