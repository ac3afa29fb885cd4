#include "engine/animation/FigurePose.h"

#include "engine/animation/LimbBend.h"

namespace Orvanne {

void FigurePose::Begin(const Skeleton& skeleton, const Pose& pose, BonePlace figure)
{
    _skeleton = &skeleton;
    _pose = pose;
    _figure = figure;
    _goals = {};
    _lookAtWeight = 0.0f;
    PlaceAll();
}

void FigurePose::SetLookAt(Vector3 position, float weight)
{
    _lookAt = position;
    _lookAtWeight = Clamp01(weight);
}

void FigurePose::SetGoalPosition(IKGoal goal, Vector3 position, float weight)
{
    Goal& set = _goals[static_cast<int>(goal)];
    set.position = position;
    set.positionWeight = Clamp01(weight);
}

void FigurePose::SetGoalRotation(IKGoal goal, Quaternion rotation, float weight)
{
    Goal& set = _goals[static_cast<int>(goal)];
    set.rotation = rotation;
    set.rotationWeight = Clamp01(weight);
}

void FigurePose::Finish()
{
    PlaceAll();
    if (_lookAtWeight > 0.0f) {
        Look();
    }
    auto reach = [this](IKGoal goal, HumanBone upper, HumanBone end) {
        const Goal& set = _goals[static_cast<int>(goal)];
        if (set.positionWeight > 0.0f || set.rotationWeight > 0.0f) {
            Reach(set, upper, end);
        }
    };
    reach(IKGoal::LeftFoot, HumanBone::LeftUpperLeg, HumanBone::LeftFoot);
    reach(IKGoal::RightFoot, HumanBone::RightUpperLeg, HumanBone::RightFoot);
    reach(IKGoal::LeftHand, HumanBone::LeftUpperArm, HumanBone::LeftHand);
    reach(IKGoal::RightHand, HumanBone::RightUpperArm, HumanBone::RightHand);
}

void FigurePose::Settle()
{
    Finish();
    _goals = {};
    _lookAtWeight = 0.0f;
}

void FigurePose::PlaceAll()
{
    _skeleton->Place(_pose.hips, _pose.turns, _places);
    for (BonePlace& place : _places) {
        place = _figure.Child(place);
    }
}

/// Turns a bone in the world; what hangs on it goes with it.
void FigurePose::Turn(HumanBone bone, Quaternion world)
{
    int turned = static_cast<int>(bone);
    int parent = Skeleton::Parent(turned);
    Quaternion parentRotation = parent < 0 ? _figure.rotation : _places[parent].rotation;
    _pose.turns[turned] = (parentRotation.Inverse() * world).Normalized();
    _places[turned].rotation = world;
    for (int child = turned + 1; child < HumanBoneCount && Skeleton::Parent(child) >= turned; ++child) {
        _places[child] = _places[Skeleton::Parent(child)].Child(
            {_skeleton->Offset(static_cast<HumanBone>(child)), _pose.turns[child]});
    }
}

void FigurePose::Look()
{
    constexpr float neckShare = 0.4f;
    constexpr float farthest = 70.0f; // beyond the shoulders nobody turns his head
    const BonePlace& chest = Place(HumanBone::Chest);
    Vector3 eyes = Place(HumanBone::Head).Point({0.0f, 0.085f, 0.08f});
    Vector3 ahead = chest.rotation * Vector3::Forward();
    Vector3 wanted = (_lookAt - eyes).Normalized();
    if (wanted.SquaredLength() == 0.0f) {
        return;
    }
    float angle = Angle(ahead, wanted);
    float weight = _lookAtWeight * InverseLerp(165.0f, 110.0f, angle); // for what is behind nobody chooses a shoulder
    if (angle > farthest) {
        wanted = Slerp(ahead, wanted, farthest / angle);
    }
    auto turn = [&](HumanBone bone, float share) {
        Vector3 looks = Place(HumanBone::Head).rotation * Vector3::Forward();
        Quaternion whole = Quaternion::FromToRotation(looks, wanted);
        Turn(bone, Slerp(Quaternion::Identity(), whole, share * weight) * Place(bone).rotation);
    };
    turn(HumanBone::Neck, neckShare);
    turn(HumanBone::Head, 1.0f);
}

void FigurePose::Reach(const Goal& goal, HumanBone upper, HumanBone end)
{
    HumanBone lower = static_cast<HumanBone>(static_cast<int>(upper) + 1);
    bool isHand = end == HumanBone::LeftHand || end == HumanBone::RightHand;
    HumanBone grip = end == HumanBone::LeftHand ? HumanBone::LeftGrip : HumanBone::RightGrip;

    Quaternion endRotation = Place(end).rotation;
    if (goal.rotationWeight > 0.0f) {
        Quaternion wanted = isHand ? goal.rotation * _pose[grip].Inverse() : goal.rotation;
        endRotation = Slerp(endRotation, wanted, goal.rotationWeight);
    }
    if (goal.positionWeight > 0.0f) {
        Vector3 wanted = isHand ? goal.position - endRotation * _skeleton->Offset(grip) : goal.position;
        Vector3 target = Lerp(Place(end).position, wanted, goal.positionWeight);
        Vector3 start = Place(upper).position;
        Vector3 joint = Place(lower).position;
        // A straight limb knows only by its hinge which way it bends: knees forwards, elbows back.
        Vector3 hinge = Place(upper).rotation * Vector3{0.0f, 0.0f, isHand ? -0.05f : 0.05f};
        Vector3 middle = BendLimb(start, Distance(start, joint), Distance(joint, Place(end).position), target,
                                  joint - LerpUnclamped(start, Place(end).position, 0.5f) + hinge);
        Turn(upper, Quaternion::FromToRotation(joint - start, middle - start) * Place(upper).rotation);
        Turn(lower, Quaternion::FromToRotation(Place(end).position - Place(lower).position, target - middle) *
                        Place(lower).rotation);
    }
    Turn(end, endRotation);
}

} // namespace Orvanne
