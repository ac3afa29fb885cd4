#include "game/match/input/SwipeState.h"

namespace Orvanne::Kestrune {

bool SwipeState::IsSwipeDown() const
{
    Vector3 way = SwipeEndPos - SwipeStartPos;
    float heading = std::atan2(way.x, way.z) * RadiansToDegrees;
    return std::fabs(heading) >= 110.0f;
}

} // namespace Orvanne::Kestrune
