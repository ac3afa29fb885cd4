/*
 * Turns the device into a coarse, repeatable HeldGamepad, packs that into one number and back, and
 * derives from it the state a match reads. FromDevice() needs the previous value to suppress
 * jitter. In each fixed step Update() moves the sticks and buttons on, and
 * UpdateCharacterJoystickState() then works from the result.
 */
#include "game/match/input/MatchJoystickState.h"

#include "engine/input/Gamepad.h"
#include "engine/runtime/Time.h"

namespace Orvanne::Kestrune {

namespace {

/// Of the whole way, in a second.
constexpr float MotionStickSensitivity = 5.0f;

/// Each axis has so many places on either side of its middle.
constexpr int Places = 15;

float Steady(float axis, float before)
{
    constexpr float deadZone = 0.1f;
    if (std::fabs(axis) < deadZone) {
        return 0.0f;
    }
    bool hasMoved = std::fabs(axis - before) * Places > 0.9f;
    return hasMoved ? std::round(Clamp(axis, -1.0f, 1.0f) * Places) / Places : before;
}

Vector2 Steady(Vector2 stick, Vector2 before)
{
    return {Steady(stick.x, before.x), Steady(stick.y, before.y)};
}

} // namespace

HeldGamepad HeldGamepad::FromDevice(const HeldGamepad& before)
{
    using Button = Gamepad::Button;
    return {Steady(Gamepad::LeftStick(), before.LeftStick),
            Steady(Gamepad::RightStick(), before.RightStick),
            Gamepad::IsHeld(Button::LeftTrigger),
            Gamepad::IsHeld(Button::RightTrigger),
            Gamepad::IsHeld(Button::LeftBumper),
            Gamepad::IsHeld(Button::RightBumper)};
}

// Each axis is a digit from 0 to 30 in base 31, each button a bit. The largest result is 31^4 * 16
// - 1 = 14,776,335, below 2^24, so a float holds it exactly. More places or buttons would break
// that.
int32_t HeldGamepad::Pack() const
{
    int32_t packed = 0;
    for (float axis : {LeftStick.x, LeftStick.y, RightStick.x, RightStick.y}) {
        packed = packed * (2 * Places + 1) + static_cast<int32_t>(std::round(axis * Places)) + Places;
    }
    for (bool isHeld : {IsLeftTrigger, IsRightTrigger, IsLeftBumper, IsRightBumper}) {
        packed = packed * 2 + isHeld;
    }
    return packed;
}

// Takes the digits off from the low end, so both lists must stay the exact reverse of those in
// Pack().
HeldGamepad HeldGamepad::Unpack(int32_t packed)
{
    HeldGamepad held;
    for (bool* button : {&held.IsRightBumper, &held.IsLeftBumper, &held.IsRightTrigger, &held.IsLeftTrigger}) {
        *button = packed % 2 != 0;
        packed /= 2;
    }
    for (float* axis : {&held.RightStick.y, &held.RightStick.x, &held.LeftStick.y, &held.LeftStick.x}) {
        *axis = static_cast<float>(packed % (2 * Places + 1) - Places) / Places;
        packed /= 2 * Places + 1;
    }
    return held;
}

void MatchJoystickState::StickState::UpdateState(Vector2 target, float sensitivity)
{
    Vector2 before = StickBias;
    Vector2 way = target - before;
    float step = sensitivity * Time::FixedDeltaTime();
    // The length check also keeps a stick that is already there from dividing by zero.
    StickBias = sensitivity <= 0.0f || way.Length() <= step ? target : before + way * (step / way.Length());
    StickBiasDelta = StickBias - before;
}

MatchJoystickState::ButtonState MatchJoystickState::Next(ButtonState state, bool isHeld)
{
    if (isHeld) {
        return state == ButtonState::Unpressed ? ButtonState::Down : ButtonState::Hold;
    }
    return state == ButtonState::Hold ? ButtonState::Up : ButtonState::Unpressed;
}

void MatchJoystickState::Update(const HeldGamepad& held)
{
    MotionStickState.UpdateState(held.LeftStick, MotionStickSensitivity);
    ShotStickState.UpdateState(held.RightStick, MotionStickSensitivity);
    IsTapSlicePressed = held.IsLeftTrigger;
    IsTapLobPressed = held.IsRightTrigger;
    IsSwipeShotButtonPressed = held.IsRightBumper;
    IsFastMotionPressed = held.IsLeftBumper;
    FastMotionButtonState = Next(FastMotionButtonState, IsFastMotionPressed);
    RTState = Next(RTState, IsTapLobPressed);
}

void MatchJoystickState::UpdateCharacterJoystickState(GameStates characterState)
{
    // Letting go sets the flag at once. While the input is held, the Shot state clears it, and it
    // stays cleared until the next release.
    auto follow = [isShot = characterState == GameStates::Shot](bool& wasReleased, bool isUsed) {
        wasReleased = !isUsed || (wasReleased && !isShot);
    };
    follow(IsTapShotInputWasReleasedAfterShot, ShotStickState.IsStickBiased());
    follow(IsSwipeShotInputWasReleasedAfterShot, IsSwipeShotButtonPressed);
    // The exchange keeps the last step's value, so comparing the two shows when a swipe begins or
    // ends.
    PreviousSwipeShotSimulationState =
        std::exchange(CurrentSwipeShotSimulationState, ShotStickState.IsStickBiased() && IsSwipeShotButtonPressed);
}

} // namespace Orvanne::Kestrune
