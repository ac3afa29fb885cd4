/*
 * Press starts a wait in unscaled time, Frame invokes Held when it is over, and Release ends it.
 * Frame sets `_wasHeld`, by which Release turns a click after a hold into none.
 */
#include "engine/ui/HoldButton.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"

namespace Orvanne {

namespace {

const SceneType<HoldButton> holdButtonType;

} // namespace

void HoldButton::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Held", &HoldButton::Held)("after", &HoldButton::_holdSeconds)("every", &HoldButton::_repeatSeconds);
    fields("quickens", &HoldButton::_quickenSeconds);
}

bool HoldButton::Press(const Touch& touch)
{
    _isWaiting = IsInteractable();
    _wasHeld = false;
    _began = Time::UnscaledNow() + _holdSeconds;
    _next = _began;
    return Button::Press(touch);
}

void HoldButton::Release(const Touch& touch, bool isClick)
{
    _isWaiting = false;
    Button::Release(touch, isClick && !_wasHeld);
}

void HoldButton::Frame()
{
    if (_isWaiting && Time::UnscaledNow() >= _next) {
        _wasHeld = true;
        _isWaiting = _repeatSeconds > 0.0f;
        _next += _repeatSeconds;
        // Counted from the end of the first wait: with "after" 1 and "quickens" 2, a finger that
        // has been down for 3 seconds gets ten calls a round, and from 5 seconds on a hundred.
        float quicker = _quickenSeconds > 0.0f ? (Time::UnscaledNow() - _began) / _quickenSeconds : 0.0f;
        int times = quicker >= 2.0f ? 100 : quicker >= 1.0f ? 10 : 1;
        // What it does may be the last that is possible.
        for (int i = 0; i < times && IsInteractable() && IsActiveAndEnabled(); ++i) {
            Held.Invoke();
        }
    }
}

} // namespace Orvanne
