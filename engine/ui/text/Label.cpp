/*
 * Shows a text that comes from a key or from code, and keeps its layout until something changes.
 * Setters drop the layout, and the next Layout call builds it again, whether for measuring,
 * painting or finding a link. Layouts are in points; only Paint deals with the surface's scale.
 */
#include "engine/ui/text/Label.h"

#include "engine/data/Palette.h"
#include "engine/input/Gamepad.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/text/AuthoredTexts.h"

#include <cmath>

namespace Orvanne {

template <>
struct JsonForm<Markup>
{
    // Text in scene data counts as markup, unlike a string that is passed to SetText.
    static void Read(const Json& json, Markup& value) { value = Markup(ToText(json)); }
    static Json Write(const Markup& value) { return value.Source(); }
};

namespace {

const SceneType<Label> labelType;

} // namespace

void Label::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("key", &Label::_key)("text", &Label::_text)("style", &Label::_style)("color", &Label::_color);
    fields("vertical", &Label::_vertical);
    fields.Part("align", &Label::_room, &TextRoom::alignment);
    fields.Part("wrap", &Label::_room, &TextRoom::wrapping);
    fields.Part("smallest", &Label::_room, &TextRoom::smallestScale);
}

void Label::SetText(std::string_view text)
{
    SetText(Markup::Plain(text));
}

void Label::SetText(const Markup& text)
{
    // Cleared even when the text stays the same, or the next change of language would replace it.
    _key.clear();
    if (text != _text) {
        _text = text;
        Change();
    }
}

void Label::SetKey(std::string key)
{
    _key = std::move(key);
    ReadKey();
}

void Label::ReadKey()
{
    // The label goes on listening after code has set its text; without a key that text must stay.
    if (_key.empty()) {
        return;
    }
    std::string text = AuthoredTexts::Current().Find(_key);
    if (text != _text.Source()) {
        _text = Markup(std::move(text));
        Change();
    }
}

void Label::SetStyle(std::string_view name)
{
    if (name != _style) {
        _style = name;
        Change();
    }
}

void Label::SetColor(Color color)
{
    if (color != _color) {
        _color = color;
        // The colour is part of the laid out spans, but it doesn't change their size, so the box
        // needn't be measured again.
        _layout.reset();
    }
}

void Label::SetPale(bool isPale)
{
    if (isPale != _isPale) {
        _isPale = isPale;
        _layout.reset();
    }
}

void Label::Change()
{
    _layout.reset();
    if (Box* box = Object().Get<Box>()) {
        box->Invalidate();
    }
}

void Label::Enabled()
{
    Graphic::Enabled();
    Listen(AuthoredTexts::Changed, &Label::ReadKey);
    Listen(Gamepad::InUseChanged_E, &Label::ReadKey);
    // A key from scene data never passes SetKey, so its text is first read here; so is whatever
    // changed before the label listened.
    ReadKey();
}

const TextLayout& Label::Layout(Vector2 size) const
{
    TextRoom room = _room;
    room.width = size.x > 0.0f ? size.x : TextRoom::Endless;
    room.height = size.y > 0.0f ? size.y : TextRoom::Endless;
    if (!_layout) {
        TextStyle style = TextStyle::Find(_style);
        style.color = _isPale ? Palette::Get("ink-off") : _color.value_or(style.color);
        _layout.emplace(TextSpans::Read(_text, style), room);
    } else if (size != _laidOutFor) {
        // With the same text and style only the room is new, so the spans aren't read again. The
        // reference returned earlier then shows the new fit.
        _layout->Fit(room);
    }
    _laidOutFor = size;
    return *_layout;
}

Vector2 Label::WantedSize(float width) const
{
    bool wraps = _room.wrapping == TextRoom::Wrapping::Always;
    // Whole points, so that it fits into what it has asked for.
    Vector2 size = Layout({wraps ? width : 0.0f, 0.0f}).Size();
    return {std::ceil(size.x), std::ceil(size.y)};
}

Vector2 Label::Corner(const TextLayout& layout, Rect area) const
{
    float free = area.height - layout.Size().y;
    // With a height of 60 and a text of 20, 40 are free: Middle leaves 20 above it, Bottom 40. A
    // text that is too high has less than nothing free, so Middle lets it stick out equally at
    // both ends.
    float above = _vertical == Vertical::Top ? 0.0f : _vertical == Vertical::Middle ? free * 0.5f : free;
    return {area.x, area.YMax() - above};
}

std::string Label::LinkAt(Vector2 place) const
{
    Rect area = Element().Area();
    // The same size as in Paint, so that links are found where they are seen.
    const TextLayout& layout = Layout({area.width, area.height});
    return layout.LinkAt(place - Corner(layout, area));
}

void Label::Paint(Painter& painter, const Surface& surface)
{
    float scale = surface.scale;
    Rect area{surface.area.x / scale, surface.area.y / scale, surface.area.width / scale, surface.area.height / scale};
    const TextLayout& layout = Layout({area.width, area.height});
    layout.Paint(painter, Corner(layout, area) * scale, scale);
}

} // namespace Orvanne
