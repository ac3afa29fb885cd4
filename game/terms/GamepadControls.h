#pragma once

#include <cstdint>

namespace Orvanne::Kestrune {

/// What hints name and show. Stored in content by its number.
enum class GamepadKey : int32_t
{
    None = 0,
    ButtonA,
    ButtonB,
    ButtonX,
    ButtonY,
    LeftButton,
    RightButton,
    LeftTrigger,
    RightTrigger,
    LeftStickButton,
    RightStickButton,
    DPadLeft,
    DPadRight,
    DPadUp,
    DPadDown,
    LSLeft,
    LSRight,
    LSUp,
    LSDown,
    Start,
    LeftStick,
    RightStick,
    Back,
    DPad
};

/// Something to do with a gamepad: a key, held together with another one when there is a modifier.
struct GamepadAction
{
    GamepadKey Modifier = GamepadKey::None;
    GamepadKey Key = GamepadKey::None;
};

/// What the game is played with, as texts tell it.
struct GamepadControls
{
    static constexpr GamepadAction Confirm{.Key = GamepadKey::ButtonA};
    static constexpr GamepadAction Aim{.Key = GamepadKey::RightStick};
    static constexpr GamepadAction TimedShot{GamepadKey::RightButton, GamepadKey::RightStick};
    static constexpr GamepadAction SliceShot{GamepadKey::LeftTrigger, GamepadKey::RightStick};
    static constexpr GamepadAction Slice{.Key = GamepadKey::LeftTrigger};
    static constexpr GamepadAction Lob{GamepadKey::RightTrigger, GamepadKey::RightStick};
    static constexpr GamepadAction Serve{.Key = GamepadKey::RightTrigger};
    static constexpr GamepadAction Recovery{.Key = GamepadKey::LeftStick};
    static constexpr GamepadAction QuickRecovery{GamepadKey::LeftButton, GamepadKey::LeftStick};
    static constexpr GamepadAction Sprint{.Key = GamepadKey::LeftButton};
    static constexpr GamepadAction PowerShot{.Key = GamepadKey::ButtonB};
};

} // namespace Orvanne::Kestrune
