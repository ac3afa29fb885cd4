#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

#include <string>

namespace Orvanne::Kestrune {

/// A finger's way over the court, from where it went down.
struct SwipeState
{
    /// On the ground, as the camera shows it.
    Vector3 SwipeStartPos;
    Vector3 SwipeEndPos;
    Vector2 SwipeStartScreenPos;
    Vector2 SwipeEndScreenPos;
    /// How long the ball still needed to the player's hit when the finger went down; `TooEarlyToTell` while nobody had
    /// hit it towards him, or he didn't know yet where he would meet it.
    float SwipeStartTime = TooEarlyToTell;
    static constexpr float TooEarlyToTell = -1.0f;
    /// It has become a shot.
    bool IsSwipedUsed = false;
    /// Long enough; one at a time on the court.
    bool IsSwipeStarted = false;
    /// Another finger swipes already.
    bool NoStartableSwipe = false;
    /// With two fingers, or with what stands for the second one: Shift, or the right mouse button.
    bool IsDoubleSwipe = false;
    /// Unscaled time of its last movement.
    float LastUpdateTime = 0.0f;

    /// Back towards the player.
    bool IsSwipeDown() const;
    /// For developers.
    std::string GetLog() const;
};

} // namespace Orvanne::Kestrune
