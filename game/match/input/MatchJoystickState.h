#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne::Kestrune {

/// What the player holds, as finely as matches take it: recordings keep it, and play the same by it.
struct HeldGamepad
{
    Vector2 LeftStick;
    Vector2 RightStick;
    bool IsLeftTrigger = false;
    bool IsRightTrigger = false;
    bool IsLeftBumper = false;
    bool IsRightBumper = false;

    bool operator==(const HeldGamepad&) const = default;
    /// A thumb is never quite still: what has hardly changed is as it was.
    static HeldGamepad FromDevice(const HeldGamepad& before);
    /// One number, which a float can hold.
    int32_t Pack() const;
    static HeldGamepad Unpack(int32_t packed);
};

/// The gamepad as a match understands it. The left stick runs, the right one aims; a held bumper makes a swipe of it.
struct MatchJoystickState
{
    enum class ButtonState
    {
        Unpressed,
        Down,
        Hold,
        Up
    };

    struct StickState
    {
        /// Where it has come to: it follows the player's thumb within a moment.
        Vector2 StickBias;
        Vector2 StickBiasDelta;
        /// On the court, seen from the player.
        Vector3 WorldStickDirection() const { return {StickBias.x, 0.0f, StickBias.y}; }
        bool IsStickBiased() const { return StickBias.SquaredLength() >= 0.1f; }
        /// `sensitivity`: the whole way in so many parts of a second; 0 is there at once.
        void UpdateState(Vector2 target, float sensitivity);
    };

    StickState MotionStickState;
    /// Aims taps and swipes alike.
    StickState ShotStickState;
    bool IsTapSlicePressed = false;
    bool IsTapLobPressed = false;
    bool IsSwipeShotButtonPressed = false;
    bool IsFastMotionPressed = false;
    ButtonState FastMotionButtonState = ButtonState::Unpressed;
    ButtonState RTState = ButtonState::Unpressed;

    // One push makes one shot.
    bool IsTapShotInputWasReleasedAfterShot = true;
    bool IsSwipeShotInputWasReleasedAfterShot = true;
    bool PreviousSwipeShotSimulationState = false;
    bool CurrentSwipeShotSimulationState = false;

    /// Once a fixed step.
    void Update(const HeldGamepad& held);
    void UpdateCharacterJoystickState(GameStates characterState);

    static ButtonState Next(ButtonState state, bool isHeld);
};

} // namespace Orvanne::Kestrune
