#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/text/TextLayout.h"

namespace Orvanne {

class CustomInputField;

/// Shows what stands in the input field of its element, with caret and selection, and keeps the caret in sight.
class WrittenText final : public Graphic
{
public:
    /// Behind selected letters. None for everybody's.
    std::optional<Color> SelectionColor;

    static void Describe(Fields& fields);

    // Places are bytes of the field's text.

    /// The one nearest to that point of the screen.
    size_t PlaceAt(Vector2 point) const;
    /// The one below or above, so many lines away; the ends of the text beyond the first and the last line.
    size_t PlaceInLine(size_t place, int lines) const;
    size_t LineStart(size_t place) const;
    size_t LineEnd(size_t place) const;
    /// Behind that many lines.
    size_t EndOfLines(int count) const;
    int LinesInSight() const;
    void ScrollLines(float lines);
    /// The caret has moved: it must be seen now.
    void ShowCaret();

    Vector2 WantedSize(float width) const override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    struct Caret
    {
        float x;
        size_t line;
    };

    CustomInputField& Field() const;
    /// Of the text as it is shown now.
    const TextLayout& Layout() const;
    /// `place`: of the shown text.
    Caret CaretAt(size_t place) const;
    size_t PlaceNear(float x, size_t line) const;
    /// Of the text's top left corner in `area`, in points.
    Vector2 Corner(Rect area) const;
    void FollowCaret(Rect area) const;
    void PaintSelection(Painter& painter, Vector2 corner, float scale) const;

    std::string _style = "field";
    /// The key of what stands there while nothing is written.
    std::string _placeholder;

    mutable TextLayout _layout;
    mutable std::string _laidOut;
    mutable float _laidOutWidth = -1.0f;
    /// How far the text has been moved to the left and up.
    mutable Vector2 _scrolled;
    mutable bool _isCaretWanted = false;
    float _caretShownAt = 0.0f;
};

} // namespace Orvanne
