#pragma once

#include "engine/runtime/Component.h"
#include "engine/ui/Box.h"

#include <functional>

namespace Orvanne {

/// A finger, or the mouse, on a screen. All places are in points.
struct Touch
{
    int id = 0;
    Vector2 position;
    /// Since the last event.
    Vector2 delta;
    /// Where it went down.
    Vector2 start;
    float startTime = 0.0f;
    /// 2 for the second of two quick clicks at the same place.
    int clicks = 1;
};

/// Base of everything that answers fingers, the mouse and the wheel. What an element doesn't want is offered to those
/// that it stands on, one after the other.
class TouchTarget : public Component
{
public:
    // Presses. Who takes one hears how it ends.

    virtual bool Press(const Touch& touch) { return false; }
    /// `isClick`: the finger went up where it belongs, and nobody has dragged meanwhile.
    virtual void Release(const Touch& touch, bool isClick) {}

    /// Asked before the elements on it: a list that glides is held, and nothing on it is meant.
    virtual bool Intercept(const Touch& touch) { return false; }

    // Drags begin when a finger has moved a little. Who takes one gets all of it; the press then ends without a click.

    virtual bool BeginDrag(const Touch& touch) { return false; }
    virtual void Drag(const Touch& touch) {}
    virtual void EndDrag(const Touch& touch) {}

    /// Of the mouse; a notch is 1.
    virtual bool Wheel(const Touch& touch, Vector2 notches) { return false; }
    /// The mouse comes over it, or leaves.
    virtual void Hover(bool isOver) {}

    // Keys and gamepads choose one target after the other: see `KeySelection`.

    virtual bool CanBeChosen() const { return false; }
    /// Enter, or A on a gamepad.
    virtual void Use() {}
    /// An arrow, while it is chosen. True when that was for itself; else the next one that way is chosen.
    virtual bool Step(Vector2 way) { return false; }

    /// Held down right now.
    bool IsPressed() const { return _presses > 0; }

    void Enabled() override;
    /// Presses and drags end.
    void Disabled() override;

    /// Says what may be touched now: an element or, without one, what lies behind all of them. Without a filter all
    /// may.
    static std::function<bool(const SceneObject*)>& Filter();
    /// Ends all touches, as if the fingers had left the screen.
    static void ReleaseAll();

private:
    friend class Canvas;
    friend class TouchRouter;
    static void ListenToInput();

    int _presses = 0;
};

} // namespace Orvanne
