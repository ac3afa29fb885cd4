/*
 * Moves the content of a window along one axis. Touches and the wheel only set the state: a drag,
 * a target or a speed; `Frame` then carries the position on, with a drag going before a target and
 * a target before a speed. Each change of position passes through `Move`, which places the content
 * and tells `Scrolled`. Positions run from 0 to `Range()`, and beyond either end only for a while.
 */
#include "engine/ui/ScrollArea.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Graphic.h"

namespace Orvanne {

namespace {

const SceneType<ScrollArea> scrollAreaType;

/// What is left of the speed after a second.
constexpr float Glide = 0.135f;
// In points a second. The speed shrinks by a factor and would never reach zero by itself.
constexpr float SlowestSpeed = 8.0f;
/// Up to here one hits what one wants while it glides. For its last second a list seems to lie still.
constexpr float ReadableSpeed = 120.0f;
/// How fast it comes back from beyond its end, or goes where it was sent.
constexpr float Return = 14.0f;
constexpr float Notch = 90.0f;

/// The farther beyond the end, the harder it goes.
float Resisted(float beyond, float size)
{
    // Starts at 0.55 of the finger's way and never reaches `size`: in a window of 200, a pull of
    // 100 gives about 43 and one of 200 about 71.
    return size * (1.0f - 1.0f / (beyond * 0.55f / size + 1.0f));
}

} // namespace

void ScrollArea::Describe(Fields& fields)
{
    fields("sideways", &ScrollArea::_isSideways)("Scrolled", &ScrollArea::Scrolled);
}

Box* ScrollArea::Content() const
{
    for (const auto& child : Object().Children()) {
        Box* box = child->IsActive() ? child->Get<Box>() : nullptr;
        if (box && !box->IsApart) {
            return box;
        }
    }
    return nullptr;
}

float ScrollArea::Range() const
{
    const Box* own = Object().Get<Box>();
    const Box* content = Content();
    if (!own || !content) {
        return 0.0f;
    }
    Vector2 room = own->Size();
    Vector2 size = content->Size();
    // Content of 600 in a window of 200 gives 400; content that fits gives 0.
    return std::max(_isSideways ? size.x - room.x : size.y - room.y, 0.0f);
}

void ScrollArea::Move(float position)
{
    // Keeps `Scrolled` quiet when nothing changed. There is no clamping here, since `Drag` goes
    // beyond the ends on purpose.
    if (position == _position) {
        return;
    }
    _position = position;
    if (Box* content = Content()) {
        BoxPlace place = content->Place();
        (_isSideways ? place.left : place.top) = -position;
        content->SetPlace(place);
    }
    Scrolled.Invoke();
}

void ScrollArea::SetPosition(float position)
{
    // Otherwise the next `Frame` would carry it off to an old target.
    Stop();
    Move(std::clamp(position, 0.0f, Range()));
}

void ScrollArea::ScrollTo(float position)
{
    _velocity = 0.0f;
    _target = std::clamp(position, 0.0f, Range());
}

void ScrollArea::Show(const Box& element)
{
    const Box* own = Object().Get<Box>();
    if (!own) {
        return;
    }
    Rect room = own->Area();
    for (const auto& child : Object().Children()) {
        const Box* pinned = child->IsActive() ? child->Get<Box>() : nullptr;
        bool isOver = pinned && pinned->IsApart && child->Get<Graphic>(); // also what only fades
        if (isOver && !_isSideways && pinned->Area().Center().y < room.Center().y) {
            // What is pinned over the lower part covers it, so the room ends at its upper edge: a
            // bar from 0 to 40 leaves 40 to 200 of a window of 200.
            float hidden = pinned->Area().YMax() - room.y; // at its lower edge
            room.y += hidden;
            room.height -= hidden;
        }
    }
    Rect area = element.Area();
    float before = _isSideways ? area.x - room.x : room.YMax() - area.YMax();
    float after = _isSideways ? area.XMax() - room.XMax() : room.y - area.y;
    if (before < 0.0f) {
        ScrollTo(_position + before);
    } else if (after > 0.0f) {
        // An element longer than the window stops with its beginning at the window's: 300 long and
        // 50 below the top of 200, it would need 150 for its end but goes 50.
        ScrollTo(_position + std::min(after, before));
    }
}

void ScrollArea::Stop()
{
    _velocity = 0.0f;
    _target.reset();
}

bool ScrollArea::Intercept(const Touch&)
{
    // Taken before `Stop` clears it. On the way to a target the speed follows from the rest: 20
    // points make 280, too fast to aim; 5 make 70.
    float speed = _target ? (*_target - _position) * Return : _velocity;
    Stop();
    return std::abs(speed) > ReadableSpeed;
}

bool ScrollArea::BeginDrag(const Touch& touch)
{
    Vector2 way = touch.position - touch.start;
    // Leaves a drag that mostly goes across to others; an exact diagonal counts as upright.
    if ((std::abs(way.x) > std::abs(way.y)) != _isSideways) {
        return false;
    }
    Stop();
    _isDragged = true;
    _dragPosition = _position;
    _lastPosition = _position;
    return true;
}

void ScrollArea::Drag(const Touch& touch)
{
    // The finger's own way is summed without resistance, and the shown position is worked out from
    // it.
    _dragPosition += Along(touch.delta);
    float range = Range();
    const Box* own = Object().Get<Box>();
    float size = own ? std::max(_isSideways ? own->Size().x : own->Size().y, 1.0f) : 1.0f;
    if (_dragPosition < 0.0f) {
        Move(-Resisted(-_dragPosition, size));
    } else if (_dragPosition > range) {
        Move(range + Resisted(_dragPosition - range, size));
    } else {
        Move(_dragPosition);
    }
}

void ScrollArea::EndDrag(const Touch&)
{
    // The speed stays, and `Frame` glides on with it.
    _isDragged = false;
}

bool ScrollArea::Wheel(const Touch&, Vector2 notches)
{
    // A sideways area also obeys an upright wheel when there is no sideways notch.
    float way = _isSideways ? (notches.x != 0.0f ? -notches.x : -notches.y) : -notches.y;
    if (Range() <= 0.0f || way == 0.0f) {
        return false;
    }
    // Adds to the pending target, so that quick notches add up: two from 0 aim at 180.
    ScrollTo(_target.value_or(_position) + way * Notch);
    return true;
}

void ScrollArea::Frame()
{
    float seconds = Time::UnscaledDeltaTime();
    if (seconds <= 0.0f) {
        return;
    }
    // At 60 frames a second the speed takes on a third of the newest value each time, so a finger
    // that rests before it lifts leaves hardly any.
    if (_isDragged) {
        // Smoothed: fingers move in jerks.
        _velocity = Lerp(_velocity, (_position - _lastPosition) / seconds, Clamp01(seconds * 20.0f));
        _lastPosition = _position;
        return;
    }
    float range = Range();
    // Also reached when the content has become shorter. The nearer end replaces any other target.
    if (_position < 0.0f || _position > range) {
        _velocity = 0.0f;
        _target = Clamp(_position, 0.0f, range);
    }
    if (_target) {
        // Exponential, so the way doesn't depend on the frame rate; at 60 frames a second about 79
        // % of the rest remains after each. The last quarter point is jumped, as it would never
        // quite arrive.
        float rest = (*_target - _position) * std::exp(-Return * seconds);
        bool isThere = std::abs(rest) < 0.25f;
        Move(isThere ? *_target : *_target - rest);
        if (isThere) {
            _target.reset();
        }
    } else if (_velocity != 0.0f) {
        _velocity *= std::pow(Glide, seconds);
        if (std::abs(_velocity) < SlowestSpeed) {
            _velocity = 0.0f;
        }
        Move(_position + _velocity * seconds);
    }
}

} // namespace Orvanne
