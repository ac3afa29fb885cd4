#pragma once

#include "engine/math/Vector3.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne::Kestrune {

class Area;
class Character;
struct SwipeState;

/// How long a swipe is, and how long it has to be, in pixels.
struct SwipeLengths
{
    float Length = 0.0f;
    /// For the shortest and the longest shot.
    float Min = 0.0f;
    float Max = 0.0f;
    /// What the player's distance from the net makes of his setting, and both together.
    float NetDistanceModifier = 1.0f;
    float FinalModifier = 1.0f;

    /// 0 for the shortest shot, 1 for the longest.
    float Fraction() const { return InverseLerp(Min, Max, Length); }
};

/// Where a swipe sends the ball. Its direction on the screen is one on the court, through the place where the ball will
/// be met; its length in inches says how deep the ball lands.
class SwipeTarget
{
public:
    /// `player` stands on the bottom side. The place is on the ground, and may be outside the area.
    static Vector3 Select(Character& player, const Area& area, const SwipeState& swipe, TimingState timing,
                          bool isOutGuarded);

    static SwipeLengths Measure(const SwipeState& swipe, float playerDepth);

    /// From the racket of a server at the origin: where serves are met.
    static constexpr Vector3 ServeOffset{4.283524e-2f, 2.7f, 0.4258595f};

private:
    static Vector3 MeetingPoint(const Character& player);
    static float MaxShotLength(const Area& area, Vector3 direction);
    static void ClampToArea(const Area& area, Vector3 direction, Vector3& near, Vector3& far);
};

} // namespace Orvanne::Kestrune
