#include "game/match/input/MatchJoystickState.h"

#include "engine/input/Gamepad.h"
#include "engine/runtime/Time.h"

namespace Orvanne::Kestrune {

namespace {

/// Of the whole way, in a second.
constexpr float MotionStickSensitivity = 5.0f;

/// A stick at rest is never quite in its middle.
Vector2 WithoutDeadZone(Vector2 stick)
{
    constexpr float deadZone = 0.1f;
    return {std::fabs(stick.x) < deadZone ? 0.0f : stick.x, std::fabs(stick.y) < deadZone ? 0.0f : stick.y};
}

} // namespace

void MatchJoystickState::StickState::UpdateState(Vector2 target, float sensitivity)
{
    Vector2 before = StickBias;
    Vector2 way = target - before;
    float step = sensitivity * Time::UnscaledDeltaTime();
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

void MatchJoystickState::Update()
{
    using Button = Gamepad::Button;
    MotionStickState.UpdateState(WithoutDeadZone(Gamepad::LeftStick()), MotionStickSensitivity);
    ShotStickState.UpdateState(WithoutDeadZone(Gamepad::RightStick()), MotionStickSensitivity);
    IsTapSlicePressed = Gamepad::IsHeld(Button::LeftTrigger);
    IsTapLobPressed = Gamepad::IsHeld(Button::RightTrigger);
    IsSwipeShotButtonPressed = Gamepad::IsHeld(Button::RightBumper);
    IsFastMotionPressed = Gamepad::IsHeld(Button::LeftBumper);
    FastMotionButtonState = Next(FastMotionButtonState, IsFastMotionPressed);
    RTState = Next(RTState, IsTapLobPressed);
}

void MatchJoystickState::UpdateCharacterJoystickState(GameStates characterState)
{
    auto follow = [isShot = characterState == GameStates::Shot](bool& wasReleased, bool isUsed) {
        wasReleased = !isUsed || (wasReleased && !isShot);
    };
    follow(IsTapShotInputWasReleasedAfterShot, ShotStickState.IsStickBiased());
    follow(IsSwipeShotInputWasReleasedAfterShot, IsSwipeShotButtonPressed);
    PreviousSwipeShotSimulationState =
        std::exchange(CurrentSwipeShotSimulationState, ShotStickState.IsStickBiased() && IsSwipeShotButtonPressed);
}

} // namespace Orvanne::Kestrune
