#pragma once

#include "engine/math/Vector3.h"

#include <optional>

namespace Orvanne::Kestrune {

struct HitInfo;

/// For developers: where the last shot was meant to land and where it does.
struct BallPhysicsDiagnostics
{
    std::optional<Vector3> OriginalShotPosition;
    /// Aimed at instead, when the first flight missed the shot circle.
    std::optional<Vector3> FallbackShotPosition;
    std::optional<Vector3> ActualShotPosition;
    /// They are marked on the court, with where the ball is hit.
    bool DisplayShotPositions = false;
    /// Every shot is solved anew towards the middle of its shot circle.
    bool ForceShotFallback = false;

    static BallPhysicsDiagnostics& Instance();
    void SetOriginalShotPosition(Vector3 target, Vector3 actual);
    void SetFallbackPosition(Vector3 fallback, Vector3 actual);
    void DisplayPoints(const HitInfo& hit) const;
};

} // namespace Orvanne::Kestrune
