#include "engine/input/Gamepad.h"

#include "engine/input/Input.h"
#include "engine/runtime/ProcessState.h"

#include <SDL.h>

#include <algorithm>
#include <array>

namespace Orvanne {

namespace {

using Button = Gamepad::Button;

struct GamepadState
{
    bool isConnected = false;
    bool isInUse = false;
    bool isTouched = false;
    /// Until the player touches something else.
    Subscription pointer;
    Subscription keys;
    Gamepad::Family family = Gamepad::Family::Letters;
    std::array<bool, static_cast<size_t>(Button::Count)> held{};
    Vector2 left;
    Vector2 right;
};

GamepadState& ThePad()
{
    static ProcessState<GamepadState> state;
    return *state;
}

/// In the order of SDL_GameControllerButton.
constexpr Button ButtonsOfDevice[] = {Button::A,          Button::B,          Button::X,           Button::Y,
                                      Button::Back,       Button::Start,      Button::Start,       Button::LeftStick,
                                      Button::RightStick, Button::LeftBumper, Button::RightBumper, Button::Up,
                                      Button::Down,       Button::Left,       Button::Right};

void OnAxis(const SDL_ControllerAxisEvent& event)
{
    constexpr float full = 32767.0f;
    constexpr float pulled = 0.3f;
    float value = std::max(static_cast<float>(event.value) / full, -1.0f);
    Vector2 left = Gamepad::LeftStick();
    Vector2 right = Gamepad::RightStick();
    switch (event.axis) {
    case SDL_CONTROLLER_AXIS_LEFTX:
        left.x = value;
        break;
    case SDL_CONTROLLER_AXIS_LEFTY:
        left.y = -value;
        break;
    case SDL_CONTROLLER_AXIS_RIGHTX:
        right.x = value;
        break;
    case SDL_CONTROLLER_AXIS_RIGHTY:
        right.y = -value;
        break;
    case SDL_CONTROLLER_AXIS_TRIGGERLEFT:
        Gamepad::SetHeld(Button::LeftTrigger, value > pulled);
        return;
    case SDL_CONTROLLER_AXIS_TRIGGERRIGHT:
        Gamepad::SetHeld(Button::RightTrigger, value > pulled);
        return;
    default:
        return;
    }
    Gamepad::SetSticks(left, right);
}

void SetInUse(bool isInUse)
{
    GamepadState& device = ThePad();
    if (std::exchange(device.isInUse, isInUse) != isInUse) {
        device.pointer = isInUse ? Input::Pointer_E.Add([](PointerEvent&) { SetInUse(false); }) : Subscription();
        device.keys = isInUse ? Input::KeyPressed_E.Add([](Key) { SetInUse(false); }) : Subscription();
        Gamepad::InUseChanged_E.Invoke();
    }
}

/// A stick that lies around trembles a little.
bool IsPushed()
{
    return std::max(ThePad().left.Length(), ThePad().right.Length()) > 0.5f;
}

void FollowThumbs()
{
    const auto& held = ThePad().held;
    bool isTouched = IsPushed() || std::find(held.begin(), held.end(), true) != held.end();
    if (std::exchange(ThePad().isTouched, isTouched) && !isTouched) {
        Gamepad::LetGo_E.Invoke();
    }
}

Gamepad::Family FamilyOf(SDL_GameController* controller)
{
    constexpr int padMaker = 0x28de;
    constexpr std::array padModels{0x1102, 0x1142}; // with a cable, and without
    if (SDL_GameControllerGetVendor(controller) == padMaker &&
        std::count(padModels.begin(), padModels.end(), SDL_GameControllerGetProduct(controller)) > 0) {
        return Gamepad::Family::TouchPads;
    }
    switch (SDL_GameControllerGetType(controller)) {
    case SDL_CONTROLLER_TYPE_XBOX360:
        return Gamepad::Family::LettersAndArrows;
    case SDL_CONTROLLER_TYPE_PS3:
    case SDL_CONTROLLER_TYPE_PS4:
    case SDL_CONTROLLER_TYPE_PS5:
        return Gamepad::Family::Shapes;
    case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_PRO:
    case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_PAIR:
        return Gamepad::Family::SwappedLetters;
    default:
        return Gamepad::Family::Letters;
    }
}

} // namespace

bool Gamepad::IsConnected()
{
    return ThePad().isConnected;
}
bool Gamepad::IsInUse()
{
    return ThePad().isInUse;
}
Gamepad::Family Gamepad::CurrentFamily()
{
    return ThePad().family;
}
void Gamepad::SetFamily(Family family)
{
    ThePad().family = family;
}
bool Gamepad::IsHeld(Button button)
{
    return ThePad().held[static_cast<size_t>(button)];
}
Vector2 Gamepad::LeftStick()
{
    return ThePad().left;
}
Vector2 Gamepad::RightStick()
{
    return ThePad().right;
}

void Gamepad::SetHeld(Button button, bool isHeld)
{
    ThePad().isConnected = true;
    bool wasHeld = std::exchange(ThePad().held[static_cast<size_t>(button)], isHeld);
    if (isHeld && !wasHeld) {
        SetInUse(true);
        Press press{button};
        Pressing_E.Invoke(press);
        if (!press.IsTaken) {
            Pressed_E.Invoke(button);
        }
    }
    FollowThumbs();
}

void Gamepad::SetSticks(Vector2 left, Vector2 right)
{
    ThePad().isConnected = true;
    ThePad().left = left;
    ThePad().right = right;
    if (IsPushed()) {
        SetInUse(true);
    }
    FollowThumbs();
}

void Gamepad::Begin()
{
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER); // without one the game is played by hand
}

void Gamepad::Take(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_CONTROLLERDEVICEADDED:
        SetFamily(FamilyOf(SDL_GameControllerOpen(event.cdevice.which)));
        break;
    case SDL_CONTROLLERDEVICEREMOVED: {
        SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
        bool isMissed = IsInUse();
        SetInUse(false);
        ThePad() = {}; // nothing stays held
        if (isMissed) {
            Lost_E.Invoke();
        }
        break;
    }
    case SDL_CONTROLLERAXISMOTION:
        OnAxis(event.caxis);
        break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        if (event.cbutton.button < std::size(ButtonsOfDevice)) {
            SetHeld(ButtonsOfDevice[event.cbutton.button], event.type == SDL_CONTROLLERBUTTONDOWN);
        }
        break;
    default:
        break;
    }
}

} // namespace Orvanne
