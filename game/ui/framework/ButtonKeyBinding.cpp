/*
 * Clicks the `Button` of the same object when the chosen gamepad or keyboard key is pressed, and
 * paints the gamepad key over it. Both listeners and the painting ask `IsReady`, so the picture is
 * seen only while a press would work. Listeners share one gamepad press: the first binding that is
 * ready marks it as taken, and later ones leave it alone.
 */
#include "game/ui/framework/ButtonKeyBinding.h"

#include "engine/data/Palette.h"
#include "engine/graphics/Icon.h"
#include "engine/runtime/SceneType.h"
#include "engine/ui/Button.h"
#include "engine/ui/KeySelection.h"
#include "engine/ui/Outline.h"
#include "game/localization/GamepadGraphics.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ButtonKeyBinding> buttonKeyBindingType;

constexpr float Size = 24.0f;

GamepadKey KeyOf(Gamepad::Button button)
{
    using Button = Gamepad::Button;
    switch (button) {
    case Button::A:
        return GamepadKey::ButtonA;
    case Button::B:
        return GamepadKey::ButtonB;
    case Button::X:
        return GamepadKey::ButtonX;
    case Button::Y:
        return GamepadKey::ButtonY;
    case Button::LeftBumper:
        return GamepadKey::LeftButton;
    case Button::RightBumper:
        return GamepadKey::RightButton;
    case Button::LeftTrigger:
        return GamepadKey::LeftTrigger;
    case Button::RightTrigger:
        return GamepadKey::RightTrigger;
    case Button::LeftStick:
        return GamepadKey::LeftStickButton;
    case Button::RightStick:
        return GamepadKey::RightStickButton;
    case Button::Left:
        return GamepadKey::DPadLeft;
    case Button::Right:
        return GamepadKey::DPadRight;
    case Button::Up:
        return GamepadKey::DPadUp;
    case Button::Down:
        return GamepadKey::DPadDown;
    case Button::Start:
        return GamepadKey::Start;
    case Button::Back:
        return GamepadKey::Back;
    // Named so that the switch covers the whole enum without a default; it ends as `None`, like a
    // value outside the enum.
    case Button::Count:
        break;
    }
    return GamepadKey::None;
}

} // namespace

void ButtonKeyBinding::Describe(Fields& fields)
{
    fields("key", &ButtonKeyBinding::_key)("keyboard", &ButtonKeyBinding::_keyboardKey);
}

void ButtonKeyBinding::Enabled()
{
    Graphic::Enabled();
    Listen(Gamepad::Pressing_E, &ButtonKeyBinding::OnGamepad);
    Listen(Input::KeyPressed_E, &ButtonKeyBinding::OnKey);
}

bool ButtonKeyBinding::IsReady() const
{
    // Without a button this is false, so the callers may use `Get<Button>()` unchecked once it was
    // true.
    auto* button = Object().Get<Button>();
    return button && UIManager::IsOnTop(Object()) && KeySelection::IsInReach(*button);
}

void ButtonKeyBinding::OnGamepad(Gamepad::Press& press)
{
    if (!press.IsTaken && KeyOf(press.Button) == _key && IsReady()) {
        // Before the click, so that whatever the click sets off finds the press taken already.
        press.IsTaken = true;
        Object().Get<Button>()->Click();
    }
}

void ButtonKeyBinding::OnKey(Orvanne::Key key)
{
    // An empty optional equals no key: without "keyboard" nothing is clicked here.
    if (key == _keyboardKey && IsReady()) {
        Object().Get<Button>()->Click();
    }
}

void ButtonKeyBinding::PaintOver(Painter& painter, const Surface& surface)
{
    if (!Gamepad::IsInUse() || _key == GamepadKey::None || !IsReady()) {
        return;
    }
    // In its corner; long buttons are round there, and have room before their text.
    const Rect& area = surface.area;
    // At scale 1, a button of 200 by 60 is long: the centre lies 45 + 12 = 57 from its left edge,
    // at mid-height. One of 60 by 60 is not: 12 + 5 = 17 from the left edge and from `YMax`.
    bool isLong = area.width > 2.0f * area.height;
    float half = 0.5f * Size * surface.scale;
    float inset = half + 5.0f * surface.scale;
    PaintKey(painter, _key,
             {area.x + (isLong ? 0.75f * area.height + half : inset), isLong ? area.Center().y : area.YMax() - inset},
             surface.scale);
}

void ButtonKeyBinding::PaintKey(Painter& painter, GamepadKey key, Vector2 centre, float scale)
{
    auto around = [centre](float size) { return Rect{centre.x - 0.5f * size, centre.y - 0.5f * size, size, size}; };
    constexpr float margin = 2.0f;
    // The ground is 24 + 2 * 2 = 28 points wide and comes first, so that it shows as a rim of 2
    // around the icon.
    Outline::Ellipse(around((Size + 2.0f * margin) * scale)).Fill(painter, Palette::Get("night"));
    Icon::Find(GamepadGraphics::GetSprite(key)).Paint(painter, around(Size * scale));
}

} // namespace Orvanne::Kestrune
