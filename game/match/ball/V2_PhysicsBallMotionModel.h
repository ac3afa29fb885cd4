#pragma once

#include "game/match/ball/BallPhysicsParameters.h"
#include "game/match/ball/V2_PhysicsBallMotionModelStrikeParams.h"

namespace Orvanne::Kestrune {

struct AimHintInfo;
class Area;
struct HitInfo;
class PlayerSkills;

/// Turns a hit into a flight: chooses where the ball passes the net, solves speed and spin for the target, and sees to it
/// that it lands where the player was shown.
class V2_PhysicsBallMotionModel
{
public:
    explicit V2_PhysicsBallMotionModel(const BallPhysicsParameters& parameters) : _parameters(parameters) {}

    const BallPhysicsParameters& Parameters() const { return _parameters; }

    /// Writes speeds, spin and the corrected target into the hit.
    V2_PhysicsBallMotionModelStrikeParams CalculateStrikeParams(HitInfo& hit) const;
    /// The player can't hit as fast as the distance needs; `amount` is what is missing. Writes the speeds into the hit.
    bool IsShotNeedSpeedModification(HitInfo& hit, const PlayerSkills& skills, Vector3 target, float& amount) const;

    /// What the ball must pass over: the net, or the top of a lob.
    Vector3 CalcShotTargetMiddleTrajectoryPosition(const HitInfo& hit, const PlayerSkills& skills) const;

private:
    BallPhysicsParameters _parameters;
};

} // namespace Orvanne::Kestrune
