#pragma once

#include "engine/runtime/SceneObject.h"
#include "engine/ui/Length.h"

#include <optional>

namespace Orvanne {

class Arrangement;
class Canvas;
class Graphic;

/// Where an element stands on its parent, across and down alike: two opposite sides stretch it, one side holds it
/// there, and `x` or `y` is how far its middle lies from the parent's. It is as wide as `width` says, else as its
/// content wants; where nothing at all is said, it is as wide as its parent.
struct BoxPlace
{
    std::optional<Length> left;
    std::optional<Length> right;
    std::optional<Length> top;
    std::optional<Length> bottom;
    std::optional<Length> width;
    std::optional<Length> height;
    std::optional<Length> x;
    std::optional<Length> y;

    static void Describe(Fields& fields);
    bool operator==(const BoxPlace&) const = default;
};

/// An element of a screen: a rectangle on that of its parent element. Lengths are in points, of which a phone is 540
/// wide.
///
///     "Box": { "left": 8, "right": 8, "top": 10, "height": 50, "sideways": { "left": 86, "right": 474 } }
///
/// `sideways` says what differs when the screen is wider than high.
class Box final : public Component
{
public:
    static void Describe(Fields& fields);

    const BoxPlace& Place() const { return _place; }
    void SetPlace(const BoxPlace& place);
    /// What differs sideways; none for nothing.
    const std::optional<BoxPlace>& SidewaysPlace() const { return _sideways; }
    void SetSidewaysPlace(const std::optional<BoxPlace>& place);
    void SetSize(Vector2 size);

    /// Its rectangle on the screen, in points from the bottom left, as the layout has it: without `Look`.
    Rect Area() const;
    Vector2 Size() const;
    /// What it would take with so much width: its own lengths, or those of its content.
    Vector2 WantedSize(float width) const;

    /// Moves, turns and fades what is seen, with everything on it, without touching the layout: for animations.
    struct Appearance
    {
        Vector2 shift;
        float scale = 1.0f;
        /// Degrees against the clock.
        float angle = 0.0f;
        /// Degrees around its upright axis, as a card is turned over: at 90 only its edge would be seen.
        float turn = 0.0f;
        float alpha = 1.0f;
        /// Around which it grows and turns, as parts of its size.
        Vector2 pivot{0.5f, 0.5f};

        bool IsMoved() const { return shift.SquaredLength() != 0.0f || scale != 1.0f || angle != 0.0f || turn != 0.0f; }
    };
    Appearance Look;

    /// In a row or column: its share of the room that is left.
    float Grow = 0.0f;
    /// It doesn't take part in the row, column or tiles of its parent.
    bool IsApart = false;
    /// Nothing on it is seen, or can be touched, outside of it.
    bool Clips = false;
    /// What stands on it stays clear of camera holes and round corners; its own ground goes on below them.
    bool IsSafe = false;

    /// None when it is on no canvas.
    Canvas* Root() const;
    /// The element that it stands on.
    Box* Parent() const;
    /// To be called when something changes what it wants, or where.
    void Invalidate() const;

    void Enabled() override;
    void Disabled() override;

    // The layout's own.

    /// The place within `room`, by the box's rules; `isWidthGiven`, `isHeightGiven`: it fills the room that way.
    Rect Resolve(Rect room, bool isWidthGiven = false, bool isHeightGiven = false) const;

private:
    friend class Canvas;

    BoxPlace CurrentPlace() const;
    Vector2 ContentSize(float width) const;

    BoxPlace _place;
    std::optional<BoxPlace> _sideways;
    Rect _area;
};

} // namespace Orvanne
