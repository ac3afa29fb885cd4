#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "game/core/Range.h"
#include "game/match/animation/MovementState.h"

#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

/// How one shot is bent towards a ball that is higher or lower than its clip has it: authored in
/// `content/animation/arm_ik.json`.
struct IKShotParams
{
    /// All sets, in order of preference. Recordings name a set by its place.
    static const std::vector<IKShotParams>& All();

    struct BoneTurn
    {
        HumanBone Bone = HumanBone::RightHand;
        /// Degrees, when the shot is bent all the way.
        Vector3 Rotation;
        /// And as much more for a ball on the wrong side of the racket.
        Vector3 SideRotation;
        static void Describe(Fields& fields);
    };

    MovementState ShotMovement = MovementState::None;
    /// Bends up, for balls above the range's start; otherwise down, for balls below its end.
    bool IsUpperShotBlend = false;
    /// Heights of the ball between which the bend grows.
    Range ShotHeightRange;
    std::vector<BoneTurn> Turns;
    /// How much of the bend there is over the clip.
    Curve IKAmountCurve;

    /// The left hand stays on the racket, as much as this says over the clip; empty when it doesn't.
    Curve IKLeftHandPositionCurve;
    bool UseThroatAnchorPosLeftHandIK = false;
    /// Seconds that the body stays down for a low ball; 0 when it doesn't go down.
    float CrouchDuration = 0.0f;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
