#include "engine/ui/HoldButton.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"

namespace Orvanne {

namespace {

const SceneType<HoldButton> sceneType;

} // namespace

void HoldButton::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Held", &HoldButton::Held)("after", &HoldButton::_holdSeconds)("every", &HoldButton::_repeatSeconds);
}

bool HoldButton::Press(const Touch& touch)
{
    _isWaiting = IsInteractable();
    _wasHeld = false;
    _next = Time::UnscaledNow() + _holdSeconds;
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
        Held.Invoke();
    }
}

} // namespace Orvanne
