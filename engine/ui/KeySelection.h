#pragma once

#include "engine/input/Input.h"

#include <functional>

namespace Orvanne {

class TouchTarget;

/// Screens without a finger: the arrow keys, or the cross and the left stick of a gamepad, go from one thing to the
/// next, and Enter or A uses it. The right stick scrolls. What is chosen looks as if the mouse lay on it. It begins
/// with the first key, and ends when a finger or the mouse is used again.
///
/// Once begun, something is always chosen: in a window that opens its first button (`"first": true`), and in one that
/// comes to light again what was chosen there before.
class KeySelection
{
public:
    static void Begin();
    /// None while it rests.
    static TouchTarget* Chosen();

    /// The next one that way. The first time, where to begin.
    static void Move(Vector2 way);
    /// Something else has led the player there, such as a key of its own.
    static void GoTo(TouchTarget& target);
    /// False when there is nothing to use.
    static bool Use();
    static void Leave();

    /// A finger could use it now, if need be after scrolling: what lies below a window waits, and so does all below a
    /// blocker.
    static bool IsInReach(const TouchTarget& target);
    /// All that arrows lead to now, from where keys begin: what is seen and stands not among them is a fault of the
    /// screen.
    static std::vector<TouchTarget*> Reachable();

    /// Says that the sticks play the game below: they leave the screens alone then, and nothing is chosen unasked.
    static std::function<bool()>& IsPlaying();
};

} // namespace Orvanne
