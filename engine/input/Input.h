#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/Event.h"

namespace Orvanne {

enum class Key
{
    Shift,
    Escape,
    Space,
    Enter,
    Back,
    Left,
    Right,
    Up,
    Down,
    Count
};

/// A finger or a mouse button that goes down, moves or goes up. A finger has the lowest number that is free, from 0. On
/// a desktop the mouse is the finger; its ids are negative, one for each button.
struct PointerEvent
{
    enum class Phase
    {
        Down,
        Moved,
        Up
    };

    Phase phase = Phase::Down;
    int id = 0;
    /// Pixels from the bottom left.
    Vector2 position;
    /// Taken by who lies on top: those below have no use for it. One who took it when it went down gets all of it.
    bool isTaken = false;

    static constexpr int LeftButton = -1;
    static constexpr int RightButton = -2;
    static constexpr int MiddleButton = -3;
    /// Of a finger, or of the left mouse button.
    bool IsPrimary() const { return id >= LeftButton; }
};

/// What the player does with the device. The window tells it at the start of each frame; a test or a demonstration may
/// do the same.
class Input
{
public:
    static inline StaticEvent<PointerEvent&> Pointer_E;
    /// The mouse passes by with no button held.
    static inline StaticEvent<Vector2> Hover_E;
    /// Of the mouse: where it is, and how many notches to the right and up.
    static inline StaticEvent<Vector2, Vector2> Wheel_E;
    static inline StaticEvent<Key> KeyPressed_E;
    static bool IsKeyHeld(Key key);
    /// The player has last pointed with a mouse, not with a finger.
    static bool IsMouseInUse();

    /// Of the screen; 0 when the device does not tell.
    static float DotsPerInch();

    static void Point(PointerEvent event);
    static void SetKey(Key key, bool isHeld);
    static void SetDotsPerInch(float dots);

    /// Takes the window's events from now on.
    static void FollowWindow();
};

} // namespace Orvanne
