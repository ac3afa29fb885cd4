#include "game/match/animation/IKExecutor.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/match/animation/CharacterAnimatorParameters.h"

namespace Orvanne::Kestrune {

void IKExecutor::AnimatorMoveCallback()
{
    if (!_animator->DoesApplyRootMotion()) {
        return;
    }
    Vector3 extra = _shotRootmotion.SquaredLength() > 0.0f
                        ? _shotRootmotion * _animator->Float(CharacterAnimatorParameters::AdditionalRootmotion)
                        : std::exchange(MovementAdditionalRootmotion, {});
    SceneTransform& root = _animator->Transform();
    root.SetRotation(_animator->RootRotation());
    root.SetPosition(_animator->RootPosition() + extra * Time::FixedDeltaTime());
}

void IKExecutor::IKCallback()
{
    TurnShoulders();
    _animator->SetLookAt(LookAtPosition, HeadIKWeightCoeff * HeadIKWeight);
    // Soles lift the body; a crouch lowers it.
    float lift = FootOffset - Skeleton::SoleToAnkle + AdditionalPelvisOffset + Jump;
    _animator->SetBodyPosition(_animator->BodyPosition() + Vector3::Up() * lift);

    if (Stoop > 0.0f) {
        BendKneesAndTrunk();
    }
    for (bool isLeft : {true, false}) {
        IsInGame ? PlaceFootInGame(isLeft) : PlaceFootInClub(isLeft);
    }
    if (RacketOffset.SquaredLength() > 0.0f) {
        MoveRacket();
    }
}

void IKExecutor::PlaceFootInGame(bool isLeft)
{
    constexpr float nearGround = 0.01f;
    Vector3 toe = _animator->Bone(isLeft ? HumanBone::LeftToes : HumanBone::RightToes).position;
    PlaceFoot(isLeft, 1.0f, std::max(toe.y, ToeOffset), Clamp01((nearGround - toe.y) / nearGround));
}

void IKExecutor::PlaceFootInClub(bool isLeft)
{
    constexpr float threshold = 0.04f;
    constexpr float blendHeight = 0.075f;
    float height = _animator->Bone(isLeft ? HumanBone::LeftFoot : HumanBone::RightFoot).position.y;
    float weight = Clamp01((FootOffset + blendHeight + threshold - height) / blendHeight);
    PlaceFoot(isLeft, weight, ToeOffset, DisableIKFootRotationCounter > 0 ? 0.0f : weight);
}

void IKExecutor::PlaceFoot(bool isLeft, float weight, float toeHeight, float rotationWeight)
{
    IKGoal goal = isLeft ? IKGoal::LeftFoot : IKGoal::RightFoot;
    Vector3 foot = _animator->Bone(isLeft ? HumanBone::LeftFoot : HumanBone::RightFoot).position;
    Vector3 toe = _animator->Bone(isLeft ? HumanBone::LeftToes : HumanBone::RightToes).position;
    foot.y = std::max(foot.y, FootOffset) + Jump;
    _animator->SetIKPosition(goal, foot, weight);
    if (rotationWeight > 0.0f && Jump == 0.0f) {
        Vector3 along{toe.x - foot.x, toeHeight - foot.y, toe.z - foot.z};
        _animator->SetIKRotation(goal, Quaternion::LookRotation(along), rotationWeight);
    }
}

void IKExecutor::TurnShoulders()
{
    Quaternion root = _animator->Transform().Rotation();
    Vector3 ahead = root.Inverse() * _animator->Bone(HumanBone::Chest).rotation * Vector3::Forward();
    float turned = std::atan2(ahead.x, ahead.z) * RadiansToDegrees;
    float side = ShouldersTurn < 0.0f ? -1.0f : 1.0f;
    float wanted = ShouldersTurn * side;
    float missing = wanted - turned * side;
    float runsTheOtherWay = InverseLerp(75.0f, 115.0f, missing); // and has no time for it
    // A swing takes over smoothly.
    float softness = 0.35f * wanted;
    missing = 0.5f * (missing + std::sqrt(missing * missing + softness * softness));
    missing = side * std::min(missing, wanted) * (1.0f - runsTheOtherWay);
    if (std::fabs(missing) < 0.1f) {
        return;
    }
    for (bool isLeft : {true, false}) {
        BonePlace foot = _animator->Bone(isLeft ? HumanBone::LeftFoot : HumanBone::RightFoot);
        IKGoal goal = isLeft ? IKGoal::LeftFoot : IKGoal::RightFoot;
        _animator->SetIKPosition(goal, foot.position, 1.0f);
        _animator->SetIKRotation(goal, foot.rotation, 1.0f);
    }
    auto turn = [&](HumanBone bone, Quaternion parent, float share) {
        Quaternion further = Quaternion::AngleAxis(missing * share, Vector3::Up());
        _animator->SetBoneLocalRotation(bone, parent.Inverse() * further * _animator->Bone(bone).rotation);
    };
    turn(HumanBone::Hips, root, 0.35f);
    turn(HumanBone::Spine, _animator->Bone(HumanBone::Hips).rotation, 0.3f);
    turn(HumanBone::Chest, _animator->Bone(HumanBone::Spine).rotation, 0.35f);
    turn(HumanBone::Neck, _animator->Bone(HumanBone::Chest).rotation, -0.5f);
    turn(HumanBone::Head, _animator->Bone(HumanBone::Neck).rotation, -0.4f);
    _animator->SettlePose();

    constexpr float raised = 0.0035f; // metres for each degree: the racket is up before the swing begins
    for (bool isLeft : {true, false}) {
        BonePlace grip = _animator->Bone(isLeft ? HumanBone::LeftGrip : HumanBone::RightGrip);
        IKGoal goal = isLeft ? IKGoal::LeftHand : IKGoal::RightHand;
        _animator->SetIKPosition(goal, grip.position + Vector3::Up() * (raised * std::fabs(missing)), 1.0f);
        _animator->SetIKRotation(goal, grip.rotation, 1.0f);
    }
    _animator->SettlePose();
}

void IKExecutor::BendKneesAndTrunk()
{
    constexpr float kneeShare = 0.45f;
    constexpr float lowestHips = 0.56f;
    float knees = std::max(Stoop * kneeShare + std::min(AdditionalPelvisOffset, 0.0f), 0.0f);
    Vector3 hips = _animator->BodyPosition();
    hips.y = std::max(hips.y - knees, std::min(hips.y, lowestHips));
    _animator->SetBodyPosition(hips);

    auto lean = [&](HumanBone bone, float degrees) {
        _animator->SetBoneLocalRotation(bone, _animator->BoneLocalRotation(bone) *
                                                  Quaternion::AngleAxis(degrees * Stoop, Vector3::Right()));
    };
    lean(HumanBone::Hips, 28.0f);
    lean(HumanBone::Spine, 16.0f);
    lean(HumanBone::Chest, 16.0f);
}

void IKExecutor::MoveRacket()
{
    BonePlace racket = _animator->Bone(HumanBone::RightGrip);
    BonePlace left = _animator->Bone(HumanBone::LeftGrip);
    constexpr Vector3 strings{0.0f, 0.0f, 0.42f};
    constexpr float nearestToGround = 0.14f; // half the width of its head
    Vector3 offset = RacketOffset;
    offset.y = std::max(offset.y, std::min(nearestToGround - racket.Point(strings).y, 0.0f));

    // Its head drops or rises more than the hand does.
    constexpr float handShare = 0.7f;
    Vector3 from = racket.Point(strings) - racket.position;
    Vector3 to = from + offset * (1.0f - handShare);
    BonePlace moved{{}, Quaternion::FromToRotation(from, to) * racket.rotation};
    moved.position = racket.Point(strings) + offset - moved.rotation * strings;
    _animator->SetIKPosition(IKGoal::RightHand, moved.position, 1.0f);
    _animator->SetIKRotation(IKGoal::RightHand, moved.rotation, 1.0f);

    constexpr float racketLength = 0.6f;
    constexpr float handWidth = 0.08f;
    Vector3 held = racket.rotation.Inverse() * (left.position - racket.position);
    float away = Distance(held, {0.0f, 0.0f, Clamp(held.z, 0.0f, racketLength)});
    if (float hold = InverseLerp(3.0f * handWidth, handWidth, away); hold > 0.0f) {
        _animator->SetIKPosition(IKGoal::LeftHand, moved.Point(held), hold);
        _animator->SetIKRotation(IKGoal::LeftHand, moved.rotation * racket.rotation.Inverse() * left.rotation, hold);
    }
}

} // namespace Orvanne::Kestrune
