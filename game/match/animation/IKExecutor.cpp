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
    _animator->SetLookAt(LookAtPosition, HeadIKWeightCoeff * HeadIKWeight);
    // Soles lift the body; a crouch lowers it.
    float lift = FootOffset - Skeleton::SoleToAnkle + AdditionalPelvisOffset;
    _animator->SetBodyPosition(_animator->BodyPosition() + Vector3::Up() * lift);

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
    foot.y = std::max(foot.y, FootOffset);
    _animator->SetIKPosition(goal, foot, weight);
    if (rotationWeight > 0.0f) {
        Vector3 along{toe.x - foot.x, toeHeight - foot.y, toe.z - foot.z};
        _animator->SetIKRotation(goal, Quaternion::LookRotation(along), rotationWeight);
    }
}

void IKExecutor::MoveRacket()
{
    auto move = [this](IKGoal goal, BonePlace grip) {
        _animator->SetIKPosition(goal, grip.position + RacketOffset, 1.0f);
        _animator->SetIKRotation(goal, grip.rotation, 1.0f);
    };
    BonePlace racket = _animator->Bone(HumanBone::RightGrip);
    BonePlace left = _animator->Bone(HumanBone::LeftGrip);
    move(IKGoal::RightHand, racket);

    constexpr float racketLength = 0.6f;
    constexpr float handWidth = 0.08f;
    Vector3 axis = racket.rotation * Vector3::Forward();
    float along = Clamp(Dot(left.position - racket.position, axis), 0.0f, racketLength);
    if (Distance(left.position, racket.position + axis * along) < handWidth) {
        move(IKGoal::LeftHand, left);
    }
}

} // namespace Orvanne::Kestrune
