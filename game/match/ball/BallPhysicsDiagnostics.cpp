#include "game/match/ball/BallPhysicsDiagnostics.h"

#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

BallPhysicsDiagnostics& BallPhysicsDiagnostics::Instance()
{
    static ProcessState<BallPhysicsDiagnostics> instance;
    return *instance;
}

void BallPhysicsDiagnostics::SetOriginalShotPosition(Vector3 target, Vector3 actual)
{
    OriginalShotPosition = target;
    FallbackShotPosition.reset();
    ActualShotPosition = actual;
}

void BallPhysicsDiagnostics::SetFallbackPosition(Vector3 fallback, Vector3 actual)
{
    FallbackShotPosition = fallback;
    ActualShotPosition = actual;
}

} // namespace Orvanne::Kestrune
