#pragma once

#include "engine/input/Input.h"

namespace Orvanne {

/// Screens without a finger: arrow keys, or those of a gamepad, go from button to button; Enter, or A, clicks the chosen one. It looks as if the mouse lay on
/// it. Begins with the first key, and ends when a finger or the mouse is used again.
class KeySelection
{
public:
    static void Begin();
    /// The next button that way from the chosen one; the first time the topmost.
    static void Move(Vector2 way);
    static void Click();
    static void Leave();
};

} // namespace Orvanne
