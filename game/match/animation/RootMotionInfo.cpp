/*
 * Reads a speed for any direction from evenly spaced samples that close into a circle.
 */
#include "game/match/animation/RootMotionInfo.h"

namespace Orvanne::Kestrune {

float StateInfo_DirectionalSpeed::GetSpeedInDirectionInterpolated(float direction) const
{
    auto count = DirectionToSpeed.size();
    if (count == 0) {
        return 0.0f;
    }
    // With 4 samples, direction 0.9 gives 3.6: sample 3 blended 0.6 towards sample 0.
    float place = Clamp01(direction) * static_cast<float>(count);
    auto index = static_cast<size_t>(place);
    float speed = DirectionToSpeed[index % count];
    return Lerp(speed, DirectionToSpeed[(index + 1) % count], place - static_cast<float>(index));
}

} // namespace Orvanne::Kestrune
