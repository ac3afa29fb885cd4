#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/Event.h"

union SDL_Event;

namespace Orvanne {

/// A game controller. Of several the one that was used last counts. Its four main buttons are named as they lie: A
/// below, B right, X left, Y above.
class Gamepad
{
public:
    enum class Button
    {
        A,
        B,
        X,
        Y,
        LeftBumper,
        RightBumper,
        LeftTrigger,
        RightTrigger,
        LeftStick,
        RightStick,
        Left,
        Right,
        Up,
        Down,
        Start,
        Back,
        Count
    };

    static bool IsConnected();
    /// The player has touched it last, not the screen, the mouse or the keyboard: screens speak of its buttons then.
    static bool IsInUse();
    static inline StaticEvent<> InUseChanged_E;
    /// The one that he played with is unplugged, or its battery is empty.
    static inline StaticEvent<> Lost_E;

    static bool IsHeld(Button button);
    /// One goes down. Screens hear of it first, and the game below them only when none of them has taken it.
    struct Press
    {
        Gamepad::Button Button;
        bool IsTaken = false;
    };
    static inline StaticEvent<Press&> Pressing_E;
    static inline StaticEvent<Button> Pressed_E;
    /// He has let go of all buttons and sticks, as when a finger goes up.
    static inline StaticEvent<> LetGo_E;
    /// What stands on its buttons.
    enum class Family
    {
        /// A B X Y, as in `Button`.
        Letters,
        Shapes,
        /// Letters too, but B A Y X.
        SwappedLetters,
        /// As `Letters`, with arrows on the two small buttons in the middle.
        LettersAndArrows,
        /// The same, with a pad to stroke in place of the right stick.
        TouchPads
    };
    static Family CurrentFamily();

    /// From -1 to 1, to the right and up.
    static Vector2 LeftStick();
    static Vector2 RightStick();

    // What the player does with it. The window tells it at the start of each frame; a test may do the same.

    static void SetHeld(Button button, bool isHeld);
    static void SetSticks(Vector2 left, Vector2 right);
    static void SetFamily(Family family);

    /// The window's own.
    static void Begin();
    static void Take(const SDL_Event& event);
};

} // namespace Orvanne
