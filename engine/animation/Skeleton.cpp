#include "engine/animation/Skeleton.h"

#include "engine/data/EnumNames.h"

namespace Orvanne {

Skeleton::Skeleton(float height, std::array<Vector3, HumanBoneCount> joints) : _height(height)
{
    std::array<Quaternion, HumanBoneCount> turns;
    turns[static_cast<int>(HumanBone::LeftUpperArm)] = Quaternion::AngleAxis(45.0f, Vector3::Forward());
    turns[static_cast<int>(HumanBone::RightUpperArm)] = Quaternion::AngleAxis(-45.0f, Vector3::Forward());
    for (int bone = 0; bone < HumanBoneCount; ++bone) {
        int parent = _parents[bone];
        _offsets[bone] = parent < 0 ? joints[bone] : joints[bone] - joints[parent];
    }
    Place(joints[0], turns, _bindPose);
}

void Skeleton::Place(Vector3 hips, std::span<const Quaternion, HumanBoneCount> turns,
                     std::span<BonePlace, HumanBoneCount> places) const
{
    places[0] = {hips, turns[0]};
    for (int bone = 1; bone < HumanBoneCount; ++bone) {
        places[bone] = places[_parents[bone]].Child({_offsets[bone], turns[bone]});
    }
}

std::string_view Skeleton::Name(HumanBone bone)
{
    return EnumMembers<HumanBone>()[static_cast<size_t>(bone)].second;
}

namespace {

/// The joints of the right half and the middle; the left half is their mirror image.
std::array<Vector3, HumanBoneCount> Figure(float shoulderWidth, float hipWidth, float armLength, float trunkLength)
{
    // How far a joint above the hips rises when the trunk is longer or shorter.
    auto trunk = [&](float height) { return 1.0f + (height - 1.0f) * trunkLength; };
    float shoulder = shoulderWidth / 2.0f;
    float hip = hipWidth / 2.0f;
    float armHeight = trunk(1.475f);
    auto arm = [&](float along, float y, float z) { return Vector3{shoulder + along * armLength, armHeight + y, z}; };

    std::array<Vector3, HumanBoneCount> joints;
    auto set = [&](HumanBone bone, Vector3 joint) { joints[static_cast<int>(bone)] = joint; };
    auto setBoth = [&](HumanBone left, HumanBone right, Vector3 joint) {
        set(right, joint);
        set(left, {-joint.x, joint.y, joint.z});
    };
    set(HumanBone::Hips, {0.0f, 1.0f, 0.0f});
    set(HumanBone::Spine, {0.0f, trunk(1.11f), -0.015f});
    set(HumanBone::Chest, {0.0f, trunk(1.27f), -0.02f});
    set(HumanBone::Neck, {0.0f, trunk(1.54f), -0.025f});
    set(HumanBone::Head, {0.0f, trunk(1.645f), -0.005f});
    setBoth(HumanBone::LeftEye, HumanBone::RightEye, {0.0365f, trunk(1.645f) + 0.077f, 0.091f});

    setBoth(HumanBone::LeftShoulder, HumanBone::RightShoulder, {0.025f, trunk(1.47f), 0.0f});
    setBoth(HumanBone::LeftUpperArm, HumanBone::RightUpperArm, arm(0.0f, 0.0f, -0.01f));
    setBoth(HumanBone::LeftLowerArm, HumanBone::RightLowerArm, arm(0.305f, 0.0f, -0.01f));
    setBoth(HumanBone::LeftHand, HumanBone::RightHand, arm(0.57f, 0.0f, -0.01f));
    setBoth(HumanBone::LeftFingers, HumanBone::RightFingers, arm(0.665f, 0.0f, -0.01f));
    setBoth(HumanBone::LeftFingerTips, HumanBone::RightFingerTips, arm(0.71f, 0.0f, -0.01f));
    setBoth(HumanBone::LeftThumb, HumanBone::RightThumb, arm(0.595f, -0.012f, 0.025f));
    setBoth(HumanBone::LeftGrip, HumanBone::RightGrip, arm(0.655f, -0.03f, -0.01f));

    setBoth(HumanBone::LeftUpperLeg, HumanBone::RightUpperLeg, {hip, 0.97f, 0.0f});
    setBoth(HumanBone::LeftLowerLeg, HumanBone::RightLowerLeg, {hip, 0.515f, 0.005f});
    setBoth(HumanBone::LeftFoot, HumanBone::RightFoot, {hip, Skeleton::SoleToAnkle, -0.01f});
    setBoth(HumanBone::LeftToes, HumanBone::RightToes, {hip, 0.02f, 0.13f});
    return joints;
}

} // namespace

const Skeleton& Skeleton::Man()
{
    static const Skeleton man(1.85f, Figure(0.38f, 0.19f, 1.0f, 1.0f));
    return man;
}

const Skeleton& Skeleton::Woman()
{
    static const Skeleton woman(1.79f, Figure(0.34f, 0.2f, 0.95f, 0.935f));
    return woman;
}

} // namespace Orvanne
