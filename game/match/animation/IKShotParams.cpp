#include "game/match/animation/IKShotParams.h"

#include "engine/data/ContentFile.h"
#include "engine/runtime/ProcessState.h"

#include <optional>

namespace Orvanne::Kestrune {

const std::vector<IKShotParams>& IKShotParams::All()
{
    static ProcessState<std::optional<std::vector<IKShotParams>>> sets;
    if (!*sets) {
        *sets = ContentFile("animation/arm_ik.json").Read<std::vector<IKShotParams>>();
    }
    return **sets;
}

void IKShotParams::Describe(Fields& fields)
{
    fields("shot", &IKShotParams::ShotMovement)("isUp", &IKShotParams::IsUpperShotBlend)("heights", &IKShotParams::ShotHeightRange)(
        "turns", &IKShotParams::Turns)("amount", &IKShotParams::IKAmountCurve)(
        "leftHand", &IKShotParams::IKLeftHandPositionCurve)("isLeftHandOnThroat", &IKShotParams::UseThroatAnchorPosLeftHandIK)(
        "crouch", &IKShotParams::CrouchDuration);
}

void IKShotParams::BoneTurn::Describe(Fields& fields)
{
    fields("bone", &BoneTurn::Bone)("rotation", &BoneTurn::Rotation)("sideRotation", &BoneTurn::SideRotation);
}

} // namespace Orvanne::Kestrune
