/*
 * Draws the text of an input field and translates between points on the screen, lines and places
 * in the text. Layout caches the laid out text, and the caret, clicks, selection and painting take
 * their positions from it. Two kinds of places are in use: those of the field's own text and those
 * of the text as shown, with ShownPlace and PlaceOf leading from one to the other. ShowCaret just
 * leaves a request; the next Paint or PlaceAt scrolls, before it asks for the corner of the text.
 */
#include "engine/ui/text/WrittenText.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Painter.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/text/AuthoredTexts.h"
#include "engine/ui/text/CustomInputField.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Orvanne {

namespace {

const SceneType<WrittenText> writtenTextType;

constexpr float CaretWidth = 2.0f;
constexpr float BlinksPerSecond = 0.85f;

Rect Common(Rect a, Rect b)
{
    // Rectangles that don't touch give a size of 0 and not a negative one: 0 to 10 and 20 to 30
    // have a width of max(10 - 20, 0).
    float x = std::max(a.x, b.x);
    float y = std::max(a.y, b.y);
    return {x, y, std::max(std::min(a.XMax(), b.XMax()) - x, 0.0f), std::max(std::min(a.YMax(), b.YMax()) - y, 0.0f)};
}

} // namespace

void WrittenText::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("style", &WrittenText::_style)("placeholder", &WrittenText::_placeholder);
}

CustomInputField& WrittenText::Field() const
{
    if (auto* field = Object().Get<CustomInputField>()) {
        return *field;
    }
    throw std::logic_error(Object().Name() + " shows a text that nobody can write: it has no CustomInputField");
}

const TextLayout& WrittenText::Layout() const
{
    std::string text = Field().ShownText();
    float width = Field().IsMultiLine() ? Element().Size().x : TextRoom::Endless;
    // Laid out again when the shown text or the width differs. The width starts at -1, so the
    // first call does the work even for an empty text. A later call can replace what an earlier
    // reference shows.
    if (text != _laidOut || width != _laidOutWidth) {
        auto wrapping = Field().IsMultiLine() ? TextRoom::Wrapping::Always : TextRoom::Wrapping::Never;
        _layout = TextLayout(TextSpans::Plain(text, TextStyle::Find(_style)),
                             {.width = width, .wrapping = wrapping, .smallestScale = 1.0f});
        _laidOut = std::move(text);
        _laidOutWidth = width;
    }
    return _layout;
}

WrittenText::Caret WrittenText::CaretAt(size_t place) const
{
    const auto& lines = Layout().Lines();
    size_t line = 0;
    // Where a line wraps, the end of one and the begin of the next are the same place; it counts
    // as the next line.
    while (line + 1 < lines.size() && lines[line + 1].begin <= place) {
        ++line;
    }
    // Stays so on a line without letters.
    float x = lines[line].left;
    for (const TextLayout::Character& letter : Layout().Characters()) {
        if (static_cast<size_t>(letter.line) == line && letter.begin <= place) {
            // The last letter that begins at or before the place decides. In "ab", place 1 is the
            // left edge of b and place 2 the right edge of b. For letters read from the right the
            // edges swap.
            bool isBehind = letter.begin < place;
            x = isBehind == letter.isRightToLeft ? letter.left : letter.right;
        }
    }
    return {x, line};
}

size_t WrittenText::PlaceNear(float x, size_t line) const
{
    const TextLayout::Line& shown = Layout().Lines()[line];
    size_t nearest = shown.begin;
    float distance = std::numeric_limits<float>::infinity();
    for (const TextLayout::Character& letter : Layout().Characters()) {
        if (static_cast<size_t>(letter.line) != line) {
            continue;
        }
        // Both edges of a letter are tried, so a point in its right half leads to the place on
        // that side. An empty line keeps its begin.
        for (bool isBehind : {false, true}) {
            float edge = isBehind == letter.isRightToLeft ? letter.left : letter.right;
            if (std::abs(edge - x) < distance) {
                distance = std::abs(edge - x);
                nearest = isBehind ? letter.end : letter.begin;
            }
        }
    }
    // Behind the last letter of a wrapped line is where the next one begins.
    bool isNextLine = line + 1 < Layout().Lines().size() && nearest == Layout().Lines()[line + 1].begin;
    // When "Serve and volley" wraps behind the second space, place 10 would put the caret on the
    // next line, so 9 is taken.
    return Field().PlaceOf(isNextLine && nearest > shown.begin ? nearest - 1 : nearest);
}

Vector2 WrittenText::Corner(Rect area) const
{
    const TextLayout& layout = Layout();
    if (Field().IsMultiLine()) {
        // Heights grow upwards, so scrolling down raises the corner above the top of the area.
        return {area.x, area.YMax() + _scrolled.y};
    }
    // What is read from the right begins there.
    auto letters = layout.Characters();
    bool isRightToLeft = !letters.empty() && letters.front().isRightToLeft;
    // In an area 200 wide, a text of 50 begins at 148, which leaves 2 for the caret. One that is
    // too long gets no indent.
    float indent = isRightToLeft ? std::max(area.width - layout.Size().x - CaretWidth, 0.0f) : 0.0f;
    // A single line stands in the middle: 22 in a height of 40 starts 9 below the top.
    return {area.x + indent - _scrolled.x, area.YMax() - (area.height - layout.Size().y) * 0.5f};
}

void WrittenText::FollowCaret(Rect area) const
{
    // Done once per request. Without this, scrolling by hand would be pulled back to the caret at
    // the next painting.
    if (!std::exchange(_isCaretWanted, false)) {
        return;
    }
    Caret caret = CaretAt(Field().IsFocused() ? Field().ShownCaret() : 0);
    if (Field().IsMultiLine()) {
        const TextLayout::Line& line = Layout().Lines()[caret.line];
        // Moves no further than needed. For a line from -66 to -88 in an area 44 high, the scroll
        // must lie between 44, with the line at the bottom, and 66, with it at the top.
        _scrolled.y = Clamp(_scrolled.y, -line.bottom - area.height, -line.top);
    } else {
        // The caret's distance from the left edge, with the present scroll counted in. In a width
        // of 200, 205 scrolls on by 7 and -3 scrolls back by 3.
        float x = Corner(area).x + caret.x - area.x;
        _scrolled.x += std::max(x + CaretWidth - area.width, 0.0f) + std::min(x, 0.0f);
    }
}

size_t WrittenText::PlaceAt(Vector2 point) const
{
    // A pending scroll comes first, because Corner depends on it.
    FollowCaret(Element().Area());
    Vector2 inside = point - Corner(Element().Area());
    const auto& lines = Layout().Lines();
    size_t line = 0;
    // A point above the text finds the first line and one below it the last.
    while (line + 1 < lines.size() && lines[line].bottom > inside.y) {
        ++line;
    }
    return PlaceNear(inside.x, line);
}

size_t WrittenText::PlaceInLine(size_t place, int count) const
{
    // The caret's x is kept, so moving up or down stays in the same column as far as the other
    // line allows. A negative count goes up.
    Caret caret = CaretAt(Field().ShownPlace(place));
    int line = static_cast<int>(caret.line) + count;
    if (line < 0) {
        return 0;
    }
    return line < static_cast<int>(Layout().Lines().size()) ? PlaceNear(caret.x, static_cast<size_t>(line))
                                                            : Field().Text().size();
}

size_t WrittenText::LineStart(size_t place) const
{
    return Field().PlaceOf(Layout().Lines()[CaretAt(Field().ShownPlace(place)).line].begin);
}

size_t WrittenText::LineEnd(size_t place) const
{
    // An x this far out makes the rightmost edge the nearest. PlaceNear also steps back from the
    // begin of the next line, which the line's own end would not do.
    return PlaceNear(1e6f, CaretAt(Field().ShownPlace(place)).line);
}

size_t WrittenText::EndOfLines(int count) const
{
    // The count must be at least 1, since the line before it is looked up.
    const auto& lines = Layout().Lines();
    return static_cast<size_t>(count) < lines.size() ? Field().PlaceOf(lines[static_cast<size_t>(count) - 1].end)
                                                     : Field().Text().size();
}

int WrittenText::LinesInSight() const
{
    // Lines cut by the edge don't count: 70 points at 22 a line are 3. At least 1, so that moving
    // by a page gets somewhere.
    return std::max(1, static_cast<int>(Element().Size().y / TextStyle::Find(_style).lineHeight));
}

void WrittenText::ScrollLines(float lines)
{
    // A text that fits can't be scrolled.
    float most = std::max(Layout().Size().y - Element().Size().y, 0.0f);
    _scrolled.y = Clamp(_scrolled.y + lines * TextStyle::Find(_style).lineHeight, 0.0f, most);
}

void WrittenText::ShowCaret()
{
    _isCaretWanted = true;
    // The blinking starts anew, so a moving caret is visible at once.
    _caretShownAt = Time::UnscaledNow();
}

Vector2 WrittenText::WantedSize(float width) const
{
    return {width, TextStyle::Find(_style).lineHeight};
}

void WrittenText::PaintSelection(Painter& painter, Vector2 corner, float scale) const
{
    size_t begin = Field().ShownPlace(Field().Editor().Begin());
    size_t end = Field().ShownPlace(Field().Editor().End());
    for (const TextLayout::Character& letter : Layout().Characters()) {
        // Filled letter by letter, since a selection in mixed directions can lie in separate
        // pieces. Rounding outwards closes the seams between neighbours.
        if (letter.begin >= begin && letter.end <= end) {
            const TextLayout::Line& line = Layout().Lines()[static_cast<size_t>(letter.line)];
            float left = std::floor((corner.x + letter.left) * scale);
            float right = std::ceil((corner.x + letter.right) * scale);
            painter.Fill({left, (corner.y + line.bottom) * scale, right - left, (line.top - line.bottom) * scale},
                         SelectionColor.value_or(Palette::Get("need")));
        }
    }
}

void WrittenText::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    // The layout works in points, the painter in scaled units; at a scale of 2, a width of 400 is
    // 200 points.
    Rect area{surface.area.x / scale, surface.area.y / scale, surface.area.width / scale, surface.area.height / scale};
    const CustomInputField& field = Field();
    const TextLayout& layout = Layout();
    Caret caret = CaretAt(field.IsFocused() ? field.ShownCaret() : 0);
    FollowCaret(area);

    std::optional<Rect> clip = painter.Clip();
    Rect seen = painter.CurrentTransform().BoundsOf(surface.area);
    // Narrows the clip that was there and doesn't replace it, so an outer scroll area still cuts
    // the text. It is put back at the end.
    painter.SetClip(clip ? Common(*clip, seen) : seen);
    Vector2 corner = Corner(area);
    // Before the letters, so that it lies behind them.
    if (field.IsFocused() && field.Editor().HasSelection()) {
        PaintSelection(painter, corner, scale);
    }
    if (layout.Text().empty() && !_placeholder.empty()) {
        TextStyle style = TextStyle::Find(_style).With("quiet");
        TextLayout hint(TextSpans::Plain(AuthoredTexts::Current().Find(_placeholder), style), {.width = area.width});
        hint.Paint(painter, {corner.x * scale, corner.y * scale}, scale);
    }
    layout.Paint(painter, corner * scale, scale);
    // One blink takes about 1.18 seconds, and the caret shows in its first half.
    float blink = std::fmod((Time::UnscaledNow() - _caretShownAt) * BlinksPerSecond, 1.0f);
    if (field.IsFocused() && field.CanBeChosen() && !field.Editor().HasSelection() && blink < 0.5f) {
        const TextLayout::Line& line = layout.Lines()[caret.line];
        Rect place{std::round((corner.x + caret.x) * scale), std::round((corner.y + line.bottom) * scale),
                   std::round(CaretWidth * scale), std::round((line.top - line.bottom) * scale)};
        painter.Fill(place, TextStyle::Find(_style).color);
        TextInput::SetPlace(painter.CurrentTransform().BoundsOf(place));
    }
    painter.SetClip(clip);
}

} // namespace Orvanne
