/*
 * Works out where a box lies on its parent and how much room it would like. `CurrentPlace` merges
 * the sideways values into the normal ones, `Resolve` turns the result into a rectangle, and
 * `ContentSize` asks the arrangements and graphics where no length is given. The canvas stores the
 * outcome in `_area`, and `Area` has it lay out first if needed. Setters therefore only mark the
 * layout as outdated, while switching a box on or off makes the canvas read its tree again.
 */
#include "engine/ui/Box.h"

#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Arrangement.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Orvanne {

namespace {

const SceneType<Box> boxType;

struct Span
{
    float start;
    float length;
};

/// One direction of a place: `start` and `end` are its distances from the parent's sides.
Span Resolve(float room, const std::optional<Length>& start, const std::optional<Length>& end,
             const std::optional<Length>& length, const std::optional<Length>& offset, auto&& wanted)
{
    // Two sides win over a length: 8 and 8 in a room of 540 give a start of 8 and a length of 524.
    if (start && end) {
        float from = start->Of(room);
        return {from, room - from - end->Of(room)};
    }
    if (!start && !end && !length && !offset) {
        return {0.0f, room};
    }
    // `wanted` measures the content, so it is called only when no length is given.
    float own = length ? length->Of(room) : wanted();
    if (start) {
        return {start->Of(room), own};
    }
    if (end) {
        return {room - end->Of(room) - own, own};
    }
    // A length of 100 in a room of 540 with an offset of 20 starts at 240. Downward, `start`
    // counts from the top, so a positive `y` moves the box down. The offset has no effect once a
    // side is given.
    return {(room - own) * 0.5f + (offset ? offset->Of(room) : 0.0f), own};
}

// Values that `other` lacks stay as they are, so a sideways place can replace a value but not
// remove one.
template <class T>
void TakeOver(std::optional<T>& value, const std::optional<T>& other)
{
    if (other) {
        value = other;
    }
}

} // namespace

void BoxPlace::Describe(Fields& fields)
{
    fields("left", &BoxPlace::left)("right", &BoxPlace::right)("top", &BoxPlace::top)("bottom", &BoxPlace::bottom);
    fields("width", &BoxPlace::width)("height", &BoxPlace::height)("x", &BoxPlace::x)("y", &BoxPlace::y);
}

void Box::Describe(Fields& fields)
{
    // The place's own fields stand in the box itself.
    auto own = [&](std::string_view name, std::optional<Length> BoxPlace::*length) {
        fields.Part(name, &Box::_place, length);
    };
    own("left", &BoxPlace::left);
    own("right", &BoxPlace::right);
    own("top", &BoxPlace::top);
    own("bottom", &BoxPlace::bottom);
    own("width", &BoxPlace::width);
    own("height", &BoxPlace::height);
    own("x", &BoxPlace::x);
    own("y", &BoxPlace::y);
    fields("sideways", &Box::_sideways)("grow", &Box::Grow)("apart", &Box::IsApart)("clips", &Box::Clips);
    fields("safe", &Box::IsSafe);
}

void Box::SetPlace(const BoxPlace& place)
{
    // Setting the same place again costs no new layout.
    if (place != _place) {
        _place = place;
        Invalidate();
    }
}

void Box::SetSidewaysPlace(const std::optional<BoxPlace>& place)
{
    _sideways = place;
    Invalidate();
}

void Box::SetSize(Vector2 size)
{
    // The sides stay, so a box held at two opposite sides still stretches between them.
    BoxPlace place = _place;
    place.width = size.x;
    place.height = size.y;
    SetPlace(place);
}

BoxPlace Box::CurrentPlace() const
{
    BoxPlace place = _place;
    // Merged anew at each call and not stored, so turning the screen needs no change to the box
    // itself.
    if (_sideways && !Screen::IsPortrait()) {
        TakeOver(place.left, _sideways->left);
        TakeOver(place.right, _sideways->right);
        TakeOver(place.top, _sideways->top);
        TakeOver(place.bottom, _sideways->bottom);
        TakeOver(place.width, _sideways->width);
        TakeOver(place.height, _sideways->height);
        TakeOver(place.x, _sideways->x);
        TakeOver(place.y, _sideways->y);
    }
    return place;
}

Rect Box::Resolve(Rect room, bool isWidthGiven, bool isHeightGiven) const
{
    BoxPlace place = CurrentPlace();
    // The width comes first, because the height of the content is measured at that width.
    Span across = isWidthGiven ? Span{0.0f, room.width}
                               : Orvanne::Resolve(room.width, place.left, place.right, place.width, place.x,
                                                  [&] { return ContentSize(room.width).x; });
    Span down = isHeightGiven ? Span{0.0f, room.height}
                              : Orvanne::Resolve(room.height, place.top, place.bottom, place.height, place.y,
                                                 [&] { return ContentSize(across.length).y; });
    // Sides of 60 and 60 in a room of 100 leave -20, which becomes zero.
    float width = std::max(across.length, 0.0f);
    float height = std::max(down.length, 0.0f);
    // `down.start` counts from the top, but a rectangle's y is its lower edge.
    return {room.x + across.start, room.YMax() - down.start - height, width, height};
}

Rect Box::Area() const
{
    // During a layout the canvas already counts as laid out, so this returns the previous area
    // instead of starting over.
    if (Canvas* canvas = Root()) {
        canvas->LayOut();
    }
    return _area;
}

Vector2 Box::Size() const
{
    Rect area = Area();
    return {area.width, area.height};
}

Vector2 Box::WantedSize(float width) const
{
    BoxPlace place = CurrentPlace();
    float own = place.width ? place.width->Of(width) : width;
    // With both lengths given, the content needn't be measured. Sides and offsets play no part in
    // what a box wants.
    if (place.width && place.height) {
        return {own, place.height->points};
    }
    Vector2 content = ContentSize(own);
    return {place.width ? own : content.x, place.height ? place.height->points : content.y};
}

Vector2 Box::ContentSize(float width) const
{
    Vector2 size;
    for (const auto& component : Object().Components()) {
        if (!component->IsEnabled()) {
            continue;
        }
        Vector2 wanted;
        if (auto* arrangement = dynamic_cast<const Arrangement*>(component.get())) {
            wanted = arrangement->WantedSize(width);
        } else if (auto* graphic = dynamic_cast<const Graphic*>(component.get())) {
            wanted = graphic->WantedSize(width);
        }
        // Parts lie on top of each other, so the largest counts each way: 100 by 20 and 60 by 40
        // give 100 by 40. Child boxes count only through an arrangement.
        size = {std::max(size.x, wanted.x), std::max(size.y, wanted.y)};
    }
    return size;
}

Canvas* Box::Root() const
{
    // Begins at the box's own element, and the nearest canvas wins.
    for (SceneObject* at = &Object(); at; at = at->Parent()) {
        if (Canvas* canvas = at->Get<Canvas>()) {
            return canvas;
        }
    }
    return nullptr;
}

Box* Box::Parent() const
{
    return Object().Parent() ? Object().Parent()->Get<Box>() : nullptr;
}

void Box::Invalidate() const
{
    if (Canvas* canvas = IsActiveAndEnabled() ? Root() : nullptr) {
        canvas->Invalidate();
    }
}

void Box::Enabled()
{
    // The canvas's list of nodes holds only boxes that are switched on, so placing them again
    // wouldn't be enough.
    if (Canvas* canvas = Root()) {
        canvas->InvalidateTree();
    }
}

void Box::Disabled()
{
    Enabled();
}

} // namespace Orvanne
