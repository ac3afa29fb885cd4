/*
 * Judges a recorded swipe by its way over the court, and writes it out as text for developers.
 */
#include "game/match/input/SwipeState.h"

#include "engine/data/Format.h"

namespace Orvanne::Kestrune {

bool SwipeState::IsSwipeDown() const
{
    Vector3 way = SwipeEndPos - SwipeStartPos;
    // The heading is 0 straight ahead and 180 straight back, so 110 leaves 20 degrees of slack
    // past sideways: a way of (1, -0.2) has 101 and is not down, (1, -0.5) has 117 and is. A swipe
    // without length has 0.
    float heading = std::atan2(way.x, way.z) * RadiansToDegrees;
    return std::fabs(heading) >= 110.0f;
}

std::string SwipeState::GetLog() const
{
    return Format("Pixels: {0:0}, {1:0} to {2:0}, {3:0}\nOn the court: {4:0.00}, {5:0.00} to {6:0.00}, {7:0.00}\n"
                  "Seconds before the hit: {8:0.00}\nLong enough: {9}\nBecame a shot: {10}\nWith two fingers: {11}",
                  SwipeStartScreenPos.x, SwipeStartScreenPos.y, SwipeEndScreenPos.x, SwipeEndScreenPos.y,
                  SwipeStartPos.x, SwipeStartPos.z, SwipeEndPos.x, SwipeEndPos.z, SwipeStartTime, IsSwipeStarted,
                  IsSwipedUsed, IsDoubleSwipe);
}

} // namespace Orvanne::Kestrune
