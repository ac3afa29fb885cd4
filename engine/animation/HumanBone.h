#pragma once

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

} // namespace Orvanne
