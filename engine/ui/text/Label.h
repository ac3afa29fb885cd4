#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/text/TextLayout.h"

namespace Orvanne {

/// A text on a screen: a written one by its key, which follows the player's language, or what code puts there.
///
///     "Label": { "key": "match.pause", "style": "title" }
///
/// What doesn't fit shrinks a little, then takes a second line where there is room, then ends in "…".
class Label final : public Graphic
{
public:
    static void Describe(Fields& fields);

    /// Shown letter by letter: players may have written it.
    void SetText(std::string_view text);
    void SetText(const Markup& text);
    void SetText(const char* text) { SetText(std::string_view(text)); }
    /// As it is seen, without markup.
    std::string Text() const { return Layout({}).Text(); }
    /// Shows the text of this key, in every language from now on.
    void SetKey(std::string key);

    /// By its name in `content/ui/text.json`.
    void SetStyle(std::string_view name);
    /// In place of the style's own.
    void SetColor(Color color);
    /// As on buttons that are disabled.
    void SetPale(bool isPale);

    /// Of the link at this place of the screen, in points; empty when there is none.
    std::string LinkAt(Vector2 place) const;

    void Enabled() override;
    Vector2 WantedSize(float width) const override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    enum class Vertical
    {
        Top,
        Middle,
        Bottom
    };

    void ReadKey();
    void Change();
    const TextLayout& Layout(Vector2 size) const;
    Vector2 Corner(const TextLayout& layout, Rect area) const;

    std::string _key;
    Markup _text;
    std::string _style = "body";
    std::optional<Color> _color;
    bool _isPale = false;
    TextRoom _room{.wrapping = TextRoom::Wrapping::WhenNeeded};
    Vertical _vertical = Vertical::Middle;

    mutable std::optional<TextLayout> _layout;
    mutable Vector2 _laidOutFor;
};

} // namespace Orvanne
