#include "game/match/ball/PhysicConsts.h"

#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

PhysicConsts::Tunables& PhysicConsts::Tuned()
{
    static ProcessState<Tunables> tunables;
    return *tunables;
}

float PhysicConsts::calcServeShotSpeed(float power)
{
    float speed = minServeShotStartSpeed + (maxServeShotStartSpeed - minServeShotStartSpeed) * power;
    // A power that is no number serves at full speed.
    speed = speed < MaxServeShotStartSpeedExtended ? speed : MaxServeShotStartSpeedExtended;
    return std::max(speed, minServeShotStartSpeed);
}

} // namespace Orvanne::Kestrune
