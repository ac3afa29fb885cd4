#pragma once

#include "engine/ui/TouchTarget.h"

namespace Orvanne {

/// Can be clicked. How it looks is up to the graphics of its element, which may ask for its `State`.
///
///     "Button": { "Clicked": "OnResume" }
class Button : public TouchTarget
{
public:
    enum class State
    {
        Normal,
        Hovered,
        Pressed,
        Disabled
    };

    static void Describe(Fields& fields);

    Event<> Clicked;
    /// Whenever its state changes: to animate it.
    Event<State> StateChanged;
    /// Of any button: for the sounds.
    static inline StaticEvent<Button&> AnyClicked;

    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable);
    Button::State CurrentState() const;
    /// As if it had been clicked.
    void Click();

    /// Keys and gamepads begin here.
    bool IsFirst() const { return _isFirst; }
    void SetFirst() { _isFirst = true; }

    bool Press(const Touch& touch) override;
    void Release(const Touch& touch, bool isClick) override;
    void Hover(bool isOver) override;
    bool CanBeChosen() const override { return _isInteractable; }
    void Use() override { Click(); }
    void Disabled() override;

protected:
    virtual void OnClicked() {}

private:
    void Tell();

    bool _isInteractable = true;
    bool _isFirst = false;
    bool _isHovered = false;
    bool _isHeld = false;
    State _told = State::Normal;
};

/// On or off; of those in one group exactly one is on.
class Toggle : public Button
{
public:
    static void Describe(Fields& fields);

    Event<bool> Changed;

    bool IsOn() const { return _isOn; }
    void SetOn(bool isOn);
    /// Without telling anybody.
    void SetOnQuietly(bool isOn) { _isOn = isOn; }

private:
    void OnClicked() override;

    /// The element on which its group stands; none when it stands for itself.
    Ref<SceneObject> _group;
    bool _isOn = false;
};

} // namespace Orvanne
