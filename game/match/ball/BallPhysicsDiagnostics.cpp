/*
 * Remembers the target and landing points of the last shot in one object for the process, and
 * marks them on the court when asked. The two setters store points whether or not the display is
 * on; DisplayPoints only reads them.
 */
#include "game/match/ball/BallPhysicsDiagnostics.h"

#include "engine/runtime/ProcessState.h"
#include "game/match/DebugPoint.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

BallPhysicsDiagnostics& BallPhysicsDiagnostics::Instance()
{
    static ProcessState<BallPhysicsDiagnostics> instance;
    return *instance;
}

void BallPhysicsDiagnostics::SetOriginalShotPosition(Vector3 target, Vector3 actual)
{
    OriginalShotPosition = target;
    // A fallback belongs to one shot, so the previous one must not be shown with this one.
    FallbackShotPosition.reset();
    ActualShotPosition = actual;
}

void BallPhysicsDiagnostics::SetFallbackPosition(Vector3 fallback, Vector3 actual)
{
    FallbackShotPosition = fallback;
    // The new flight replaces the old landing point, while the original target stays for
    // comparison.
    ActualShotPosition = actual;
}

void BallPhysicsDiagnostics::DisplayPoints(const HitInfo& hit) const
{
    if (!DisplayShotPositions) {
        return;
    }
    constexpr Color red{1.0f, 0.0f, 0.0f};
    constexpr Color green{0.0f, 1.0f, 0.0f};
    constexpr Color blue{0.0f, 0.0f, 1.0f};
    auto show = [](const char* name, const std::optional<Vector3>& place, Color tint) {
        // An empty place shows nothing; void() only gives both branches the same type.
        place ? DebugPoint::Shown_E.Invoke({.Name = name, .Position = *place, .Tint = tint}) : void();
    };
    show("start pos", hit.StartPos, red);
    show("target pos", hit.OriginalTargetPosition, blue);
    show("mid", hit.ShotType == ShotTypes::Lob ? std::optional(hit.VirtualNetPos) : std::nullopt, green);
    show("Original", OriginalShotPosition, blue);
    show("Fallback", FallbackShotPosition, red);
    show("Actual", ActualShotPosition, green);
}

} // namespace Orvanne::Kestrune
