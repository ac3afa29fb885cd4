#pragma once

#include "game/match/ball/V2_PhysicsBallMotionModelStrikeParams.h"
#include "game/match/characters/HitInfo.h"

#include <memory>

namespace Orvanne::Kestrune {

/// A hit that is computed and waits for the ball to arrive.
struct StrikeHitParameters
{
    std::shared_ptr<Kestrune::HitInfo> HitInfo;
    V2_PhysicsBallMotionModelStrikeParams PhysicalStrikeParams;
    bool IsShotCircleModifiedWithStamina = false;

    /// Computes the flight.
    StrikeHitParameters(std::shared_ptr<Kestrune::HitInfo> hit, bool isModifiedWithStamina);
    StrikeHitParameters(std::shared_ptr<Kestrune::HitInfo> hit, const V2_PhysicsBallMotionModelStrikeParams& strike,
                        bool isModifiedWithStamina);

    Vector3 StartPos() const { return HitInfo->StartPos; }
    ShotHandTypes ShotHandType() const { return HitInfo->HandType; }
    Vector3 CorrectedTargetPos() const { return HitInfo->TargetPos; }
};

} // namespace Orvanne::Kestrune
