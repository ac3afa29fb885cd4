#pragma once

#include <bit>
#include <cstdint>

namespace Orvanne {

/// The bones of a human figure, parents before their children.
enum class HumanBone
{
    Hips,
    Spine,
    Chest,
    Neck,
    Head,
    LeftEye,
    RightEye,

    LeftShoulder,
    LeftUpperArm,
    LeftLowerArm,
    LeftHand,
    LeftFingers,    // all four, from the knuckles
    LeftFingerTips, // from their middle joints
    LeftThumb,
    LeftGrip, // no flesh: where the hand holds things

    RightShoulder,
    RightUpperArm,
    RightLowerArm,
    RightHand,
    RightFingers,
    RightFingerTips,
    RightThumb,
    RightGrip,

    LeftUpperLeg,
    LeftLowerLeg,
    LeftFoot,
    LeftToes,
    RightUpperLeg,
    RightLowerLeg,
    RightFoot,
    RightToes,
};

inline constexpr int HumanBoneCount = 31;

/// Some of the bones: a bit for each.
using HumanBones = uint32_t;
inline constexpr HumanBones AllHumanBones = (HumanBones{1} << HumanBoneCount) - 1;
/// In the order above, both ends included.
constexpr HumanBones HumanBonesFrom(HumanBone first, HumanBone last)
{
    return (HumanBones{2} << static_cast<int>(last)) - (HumanBones{1} << static_cast<int>(first));
}

template <class Call>
void ForEachBone(HumanBones bones, Call&& call)
{
    for (; bones != 0; bones &= bones - 1) {
        call(std::countr_zero(bones));
    }
}

} // namespace Orvanne
