/*
 * Turns raw pointer, hover and wheel events into presses, clicks, drags and hovers of touch
 * targets. One router keeps a record for each finger from its way down to its way up. A press is
 * offered from the box below it up through the parents until a target accepts; later moves and the
 * end go to whoever accepted, wherever the finger is by then. Nothing arrives before ListenToInput
 * has run. Targets may change the scene or the list of fingers while they answer, so records are
 * copied, removed or looked up again by id around such calls.
 */
#include "engine/ui/TouchTarget.h"

#include "engine/input/Input.h"
#include "engine/runtime/Loop.h"
#include "engine/ui/Canvas.h"

namespace Orvanne {

namespace {

/// How far a finger may slip before it drags.
constexpr float DragDistance = 10.0f;
constexpr float DoubleClickSeconds = 0.35f;
/// Until somebody has seen what came, and keeps his finger off it.
constexpr float NoticeSeconds = 0.5f;

} // namespace

/// Follows each finger from the moment it goes down on an element.
class TouchRouter
{
public:
    static TouchRouter& Instance()
    {
        static ProcessState<TouchRouter> router;
        return *router;
    }

    // Asked here with null, about what lies behind all elements: a false then makes Press swallow
    // a touch that hit no box.
    std::function<bool(const SceneObject*)> filter;

    void Begin()
    {
        _input = Input::Pointer_E.Add([this](PointerEvent& event) { Take(event); });
        // Hover gets points, while Take and Scroll get pixels and convert them themselves.
        _hover = Input::Hover_E.Add([this](Vector2 pixels) { Hover(Canvas::ToPoints(pixels)); });
        _wheel = Input::Wheel_E.Add([this](Vector2 position, Vector2 notches) { Scroll(position, notches); });
        _paused = Loop::Paused_E.Add([this](bool isPaused) {
            if (isPaused) {
                ReleaseAll();
            }
        });
    }

    void ReleaseAll()
    {
        // The list is emptied first, so a target that calls back into the router finds no finger
        // that is already ending.
        for (Finger& finger : std::exchange(_fingers, {})) {
            End(finger, false);
        }
    }

    // Ends the target's press without a click, its drag and its hover. The finger itself stays in
    // the list, so its later events still count as taken.
    void Forget(TouchTarget& target)
    {
        for (Finger& finger : _fingers) {
            if (finger.pressed == &target) {
                Release(finger, false);
            }
            if (finger.dragged == &target) {
                // Cleared before the call, so that nothing called from there can end the same drag
                // again.
                finger.dragged = nullptr;
                target.EndDrag(finger.touch);
            }
        }
        if (_hovered == &target) {
            _hovered = nullptr;
            target.Hover(false);
        }
    }

private:
    struct Finger
    {
        Touch touch;
        /// What it went down on.
        Ref<SceneObject> element;
        Ref<TouchTarget> pressed;
        Ref<TouchTarget> dragged;
        // Stays true for the rest of the touch, so a drag is offered once, even if nobody took it.
        bool hasMoved = false;
    };

    /// The first that takes it, from the element down to the canvas.
    template <class Take>
    static TouchTarget* Offer(SceneObject* element, Take&& take)
    {
        for (SceneObject* at = element; at; at = at->Parent()) {
            // What it does may change the object's components.
            std::vector<Ref<TouchTarget>> targets;
            for (const auto& component : at->Components()) {
                auto* target = dynamic_cast<TouchTarget*>(component.get());
                if (target && target->IsActiveAndEnabled()) {
                    targets.emplace_back(target);
                }
            }
            for (const Ref<TouchTarget>& target : targets) {
                if (target && take(*target)) {
                    return target.Get();
                }
            }
        }
        return nullptr;
    }

    void Take(PointerEvent& event)
    {
        Vector2 position = Canvas::ToPoints(event.position);
        auto found =
            std::find_if(_fingers.begin(), _fingers.end(), [&](const Finger& f) { return f.touch.id == event.id; });
        if (event.phase == PointerEvent::Phase::Down) {
            if (found != _fingers.end()) {
                // Its way up was lost.
                Finger lost = *found;
                _fingers.erase(found);
                End(lost, false);
            }
            // When another listener took the event before, Press isn't called and no finger is
            // recorded: its later moves pass by here too.
            event.isTaken = event.isTaken || Press(event.id, position);
            return;
        }
        if (found == _fingers.end()) {
            return;
        }
        event.isTaken = true;
        // Needs the old position, so it comes before the next line.
        found->touch.delta = position - found->touch.position;
        found->touch.position = position;
        if (event.phase == PointerEvent::Phase::Moved) {
            Move(*found);
        } else {
            // Each phase other than Down and Moved ends the touch. The record leaves the list
            // before any target is called.
            Finger finger = *found;
            _fingers.erase(found);
            Box* below = finger.element ? Canvas::TouchableAt(position) : nullptr;
            bool isOver = false;
            // A click needs the pressed object at or above what lies below the finger now: letting
            // go on a label that stands on the button still counts.
            for (SceneObject* at = below ? &below->Object() : nullptr; at && finger.pressed; at = at->Parent()) {
                isOver |= at == &finger.pressed->Object();
            }
            End(finger, isOver && !finger.dragged);
        }
    }

    /// False when there is nothing.
    bool Press(int id, Vector2 position)
    {
        Box* box = Canvas::TouchableAt(position);
        float now = Time::RealtimeSinceStartup();
        // On a slow device the second click may come up long after it was made.
        bool isSoon = now - _lastClickTime < DoubleClickSeconds ||
                      (_lastClickFrame > 0 && Time::FrameCount() <= _lastClickFrame + 1);
        bool isSamePlace = Distance(position, _lastClick) < 2.0f * DragDistance;
        bool isAgain = isSoon && isSamePlace;
        Canvas* canvas = box ? box->Root() : nullptr;
        // What came by itself may have come late.
        bool isUnseen = canvas && canvas->ShownSince() > _lastClickTime && now - canvas->ShownSince() < NoticeSeconds;
        if ((isAgain && canvas != _lastCanvas.Get()) || (isSamePlace && isUnseen)) {
            // Clicked too fast: what came under the finger meanwhile, or was below, isn't meant.
            return true;
        }
        if (!box) {
            return IsBlocked(position);
        }
        // Quick clicks count 1, 2, 1, 2: a third one begins anew, as the one before it wasn't a
        // first.
        Finger finger{{id, position, {}, position, now, isAgain && _lastClicks == 1 ? 2 : 1},
                      &box->Object(),
                      nullptr,
                      nullptr,
                      false};
        // Listed before anybody is asked, since a target may end all touches while it answers. The
        // record is then searched by id, and without one no press is noted.
        _fingers.push_back(finger);
        TouchTarget* pressed =
            Offer(&box->Object(), [&](TouchTarget& target) { return target.Intercept(finger.touch); });
        if (!pressed) {
            pressed = Offer(&box->Object(), [&](TouchTarget& target) { return target.Press(finger.touch); });
        }
        auto own = std::find_if(_fingers.begin(), _fingers.end(), [&](const Finger& f) { return f.touch.id == id; });
        if (pressed && own != _fingers.end()) {
            own->pressed = pressed;
            // A count and not a flag, because several fingers may hold one target. Release takes
            // it back.
            ++pressed->_presses;
        }
        // True even if no target wanted the press: the box covers what is behind it, and the
        // finger can still begin a drag.
        return true;
    }

    /// Something is there that may not be touched now.
    bool IsBlocked(Vector2 position) const
    {
        for (Canvas* canvas : Canvas::All()) {
            if (canvas->ElementAt(position)) {
                return true;
            }
        }
        return filter && !filter(nullptr);
    }

    void Move(Finger& finger)
    {
        if (!finger.hasMoved && Distance(finger.touch.position, finger.touch.start) >= DragDistance) {
            finger.hasMoved = true;
            int id = finger.touch.id;
            // A copy, because `finger` may no longer be valid once targets have been asked.
            Touch touch = finger.touch;
            // The first drag covers the whole way since the finger went down: from 100 to 112 it
            // gets 12, even if the last event moved it by 3.
            touch.delta = touch.position - touch.start;
            TouchTarget* dragged =
                Offer(finger.element.Get(), [&](TouchTarget& target) { return target.BeginDrag(touch); });
            auto own =
                std::find_if(_fingers.begin(), _fingers.end(), [&](const Finger& f) { return f.touch.id == id; });
            if (dragged && own != _fingers.end()) {
                own->dragged = dragged;
                // Another target's press ends here without a click. A target that has both keeps
                // its press until the finger goes up.
                if (own->pressed != dragged) {
                    Release(*own, false);
                }
                dragged->Drag(touch);
            }
        } else if (finger.dragged) {
            Touch touch = finger.touch;
            finger.dragged->Drag(touch);
        }
    }

    void Release(Finger& finger, bool isClick)
    {
        if (TouchTarget* pressed = finger.pressed.Get()) {
            finger.pressed = nullptr;
            --pressed->_presses;
            if (isClick) {
                // Only clicks are remembered for the next Press; presses that end otherwise leave
                // these values alone.
                _lastClick = finger.touch.position;
                _lastClicks = finger.touch.clicks;
                _lastClickTime = Time::RealtimeSinceStartup();
                _lastClickFrame = Time::FrameCount();
                Box* box = pressed->Object().Get<Box>();
                // Read before the target hears of the click, as its answer may change where it
                // stands.
                _lastCanvas = box ? box->Root() : nullptr;
            }
            Touch touch = finger.touch;
            pressed->Release(touch, isClick);
        }
    }

    // A target that has both hears of the end of the drag first, then of the press.
    void End(Finger& finger, bool isClick)
    {
        if (TouchTarget* dragged = finger.dragged.Get()) {
            finger.dragged = nullptr;
            dragged->EndDrag(finger.touch);
        }
        Release(finger, isClick);
    }

    void Scroll(Vector2 pixels, Vector2 notches)
    {
        Vector2 position = Canvas::ToPoints(pixels);
        if (Box* box = Canvas::TouchableAt(position)) {
            // Made for this one call: the wheel leaves no finger in the list.
            Touch touch{PointerEvent::LeftButton, position, {}, position, Time::RealtimeSinceStartup()};
            Offer(&box->Object(), [&](TouchTarget& target) { return target.Wheel(touch, notches); });
        }
    }

    void Hover(Vector2 position)
    {
        Box* box = Canvas::TouchableAt(position);
        // Accepts the first active target on the way up, so an element without one hovers its
        // nearest parent that has one.
        TouchTarget* over = box ? Offer(&box->Object(), [](TouchTarget&) { return true; }) : nullptr;
        if (_hovered != over) {
            if (_hovered) {
                _hovered->Hover(false);
            }
            _hovered = over;
            if (over) {
                over->Hover(true);
            }
        }
    }

    std::vector<Finger> _fingers;
    Ref<TouchTarget> _hovered;
    Vector2 _lastClick;
    int _lastClicks = 0;
    // Below zero, so that a press in the first moments isn't taken for a second click.
    float _lastClickTime = -1.0f;
    int _lastClickFrame = 0;
    Ref<Canvas> _lastCanvas;
    Subscription _input;
    Subscription _hover;
    Subscription _wheel;
    Subscription _paused;
};

void TouchTarget::Enabled()
{
    // The box's own Enabled runs again when a target comes and, through Disabled, when it goes.
    if (Box* box = Object().Get<Box>()) {
        box->Enabled();
    }
}

void TouchTarget::Disabled()
{
    TouchRouter::Instance().Forget(*this);
    TouchTarget::Enabled(); // not that of whoever derives from it: he would listen again
}

std::function<bool(const SceneObject*)>& TouchTarget::Filter()
{
    return TouchRouter::Instance().filter;
}

void TouchTarget::ReleaseAll()
{
    TouchRouter::Instance().ReleaseAll();
}

void TouchTarget::ListenToInput()
{
    TouchRouter::Instance().Begin();
}

} // namespace Orvanne
