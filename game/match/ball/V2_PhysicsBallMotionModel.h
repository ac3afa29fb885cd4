#pragma once

#include "game/match/ball/BallPhysicsParameters.h"
#include "game/match/ball/V2_PhysicsBallMotionModelStrikeParams.h"
#include "game/terms/ShotTypes.h"

namespace Orvanne::Kestrune {

class AimHintInfo;
class Area;
struct HitInfo;
class PlayerSkills;

/// Turns a hit into a flight: chooses where the ball passes the net, solves speed and spin for the target, and sees to
/// it that the ball lands where the player was shown.
class V2_PhysicsBallMotionModel
{
public:
    explicit V2_PhysicsBallMotionModel(const BallPhysicsParameters& parameters) : _parameters(parameters) {}

    const BallPhysicsParameters& Parameters() const { return _parameters; }

    /// Writes speeds, spin and the corrected target into the hit. A hit without a place or a target is an error.
    V2_PhysicsBallMotionModelStrikeParams CalculateStrikeParams(HitInfo& hit) const;

    /// Its ball must land in the court.
    static bool IsGuaranteed(const HitInfo& hit);

    /// The shot is so short that the player is too slow for it; `amount` is what is missing. Writes the speeds into the
    /// hit.
    bool IsShotNeedSpeedModification(HitInfo& hit, const PlayerSkills& skills, Vector3 target, float& amount) const;

    /// What the ball must pass over: the net, or the top of a lob.
    Vector3 CalcShotTargetMiddleTrajectoryPosition(const HitInfo& hit, const PlayerSkills& skills) const;

private:
    /// Solves anew where the flight would miss the shot circle, and returns where the ball lands.
    Vector3 EnsureActualPositionIsInsideShotCircle(const HitInfo& hit, const PlayerSkills& skills, const Area& area,
                                                   Vector3 start, Vector3 middle, AimHintInfo aim,
                                                   V2_PhysicsBallMotionModelStrikeParams& strike) const;
    AimHintInfo CreateFallbackTrajectory(const HitInfo& hit, ShotTypes shotType, const PlayerSkills& skills,
                                         Vector3 start, Vector3 middle, Vector3 target) const;

    BallPhysicsParameters _parameters;
};

} // namespace Orvanne::Kestrune
