#include "game/match/animation/IKExecutor.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/match/animation/CharacterAnimatorParameters.h"

namespace Orvanne::Kestrune {

namespace {

/// Where things are on the racket, along the grip, and on the head.
struct AnchorPlace
{
    HumanBone bone;
    Vector3 position;
};

AnchorPlace PlaceOf(LeftHandAnchor anchor)
{
    switch (anchor) {
    case LeftHandAnchor::RacketThroat: return {HumanBone::RightGrip, {0.0f, 0.0f, 0.24f}};
    case LeftHandAnchor::RacketTop: return {HumanBone::RightGrip, {0.0f, 0.0f, 0.58f}};
    case LeftHandAnchor::HeadTop: return {HumanBone::Head, {0.0f, 0.22f, 0.0f}};
    case LeftHandAnchor::RacketHandle:
    case LeftHandAnchor::None: break;
    }
    return {HumanBone::RightGrip, {0.0f, 0.0f, 0.1f}};
}

} // namespace

void IKExecutor::SetIKParameters(HumanBone bone, Vector3 rotation)
{
    _boneRotations[static_cast<int>(bone)] = rotation;
}

void IKExecutor::ApplyIKLeftHandAnchor(LeftHandAnchor anchor, float amount, bool doesApplyRotation)
{
    _leftHandAnchor = anchor;
    _leftHandAmount = amount;
    _doesApplyLeftHandRotation = doesApplyRotation;
}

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
    _animator->SetLookAt(LookAtPosition, HeadIKWeightCoeff * HeadIKWeight);
    // Soles lift the body; a crouch lowers it.
    float lift = FootOffset - Skeleton::SoleToAnkle + AdditionalPelvisOffset;
    _animator->SetBodyPosition(_animator->BodyPosition() + Vector3::Up() * lift);

    for (bool isLeft : {true, false}) {
        IsInGame ? PlaceFootInGame(isLeft) : PlaceFootInClub(isLeft);
    }
    for (int bone = 0; bone < HumanBoneCount; ++bone) {
        if (_boneRotations[bone].SquaredLength() > 0.0f) {
            auto turned = static_cast<HumanBone>(bone);
            _animator->SetBoneLocalRotation(turned, _animator->BoneLocalRotation(turned) * Quaternion::Euler(_boneRotations[bone]));
        }
    }
    HoldWithLeftHand();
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
    foot.y = std::max(foot.y, FootOffset);
    _animator->SetIKPosition(goal, foot, weight);
    if (rotationWeight > 0.0f) {
        Vector3 along{toe.x - foot.x, toeHeight - foot.y, toe.z - foot.z};
        _animator->SetIKRotation(goal, Quaternion::LookRotation(along), rotationWeight);
    }
}

void IKExecutor::HoldWithLeftHand()
{
    if (_leftHandAnchor == LeftHandAnchor::None || _leftHandAmount <= 0.0f) {
        return;
    }
    AnchorPlace anchor = PlaceOf(_leftHandAnchor);
    BonePlace bone = _animator->Bone(anchor.bone);
    _animator->SetIKPosition(IKGoal::LeftHand, bone.Point(anchor.position), _leftHandAmount);
    if (_doesApplyLeftHandRotation) {
        _animator->SetIKRotation(IKGoal::LeftHand, bone.rotation, _leftHandAmount);
    }
}

} // namespace Orvanne::Kestrune
