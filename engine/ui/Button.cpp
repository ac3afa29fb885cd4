/*
 * Turns presses, releases and hovering into a button state and clicks. Each input sets its flag
 * and then calls `Tell`, which reports the state only if it differs from the last one told. A
 * click runs `OnClicked` before `Clicked`, so a toggle has already switched when the listeners of
 * `Clicked` hear of it.
 */
#include "engine/ui/Button.h"

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {

namespace {

const SceneType<Button> buttonType;
const SceneType<Toggle> toggleType;

void Gather(const SceneObject& object, std::vector<Toggle*>& toggles)
{
    if (auto* toggle = object.Get<Toggle>()) {
        toggles.push_back(toggle);
    }
    for (const auto& child : object.Children()) {
        Gather(*child, toggles);
    }
}

} // namespace

void Button::Describe(Fields& fields)
{
    fields("Clicked", &Button::Clicked)("interactable", &Button::_isInteractable)("first", &Button::_isFirst);
}

Button::State Button::CurrentState() const
{
    return !_isInteractable ? State::Disabled : _isHeld ? State::Pressed : _isHovered ? State::Hovered : State::Normal;
}

void Button::Tell()
{
    // `_told` is set before the event, so a listener that leads back here doesn't get the same
    // state twice.
    if (State state = CurrentState(); state != _told) {
        _told = state;
        StateChanged.Invoke(state);
    }
}

void Button::SetInteractable(bool isInteractable)
{
    _isInteractable = isInteractable;
    Tell();
}

bool Button::Press(const Touch&)
{
    // A press on a disabled button isn't held, so its release can't click even if the button was
    // enabled meanwhile.
    _isHeld = _isInteractable;
    Tell();
    return true;
}

void Button::Release(const Touch&, bool isClick)
{
    bool wasHeld = std::exchange(_isHeld, false);
    Tell();
    if (wasHeld && isClick) {
        Click();
    }
}

void Button::Hover(bool isOver)
{
    _isHovered = isOver;
    Tell();
}

void Button::Disabled()
{
    TouchTarget::Disabled();
    _isHeld = false;
    _isHovered = false;
    Tell();
}

void Button::Click()
{
    if (_isInteractable && IsActiveAndEnabled()) {
        AnyClicked.Invoke(*this);
        OnClicked();
        Clicked.Invoke();
    }
}

void Toggle::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Changed", &Toggle::Changed)("on", &Toggle::_isOn)("group", &Toggle::_group);
}

void Toggle::OnClicked()
{
    // In a group a click can only switch on; alone it flips.
    SetOn(_group || !_isOn);
}

void Toggle::SetOn(bool isOn)
{
    if (isOn == _isOn) {
        return;
    }
    _isOn = isOn;
    if (isOn && _group) {
        std::vector<Toggle*> others;
        Gather(*_group, others);
        for (Toggle* other : others) {
            // Toggles below the same element may belong to another group or none. The others
            // report their change before this one does, and as they are switched off, they don't
            // go through the group again.
            if (other != this && other->_group == _group) {
                other->SetOn(false);
            }
        }
    }
    Changed.Invoke(isOn);
}

} // namespace Orvanne
