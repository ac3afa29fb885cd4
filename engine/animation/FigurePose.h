#pragma once

#include "engine/animation/Pose.h"
#include "engine/animation/Skeleton.h"

#include <array>

namespace Orvanne {

enum class IKGoal
{
    LeftFoot,
    RightFoot,
    LeftHand,
    RightHand
};

/// A pose on a figure in the world, and the corrections that bring feet, hands and eyes where they belong.
class FigurePose
{
public:
    /// Takes a pose and drops all corrections.
    void Begin(const Skeleton& skeleton, const Pose& pose, BonePlace figure);
    /// Works the corrections in.
    void Finish();
    /// The same, and takes the result for the pose that further corrections start from.
    void Settle();

    const std::array<BonePlace, HumanBoneCount>& Places() const { return _places; }
    const BonePlace& Place(HumanBone bone) const { return _places[static_cast<int>(bone)]; }

    Quaternion Turn(HumanBone bone) const { return _pose[bone]; }
    void SetTurn(HumanBone bone, Quaternion turn) { _pose[bone] = turn; }
    Vector3 Hips() const { return _figure.Point(_pose.hips); }
    void SetHips(Vector3 position) { _pose.hips = _figure.rotation.Inverse() * (position - _figure.position); }
    void SetLookAt(Vector3 position, float weight);
    void SetGoalPosition(IKGoal goal, Vector3 position, float weight);
    void SetGoalRotation(IKGoal goal, Quaternion rotation, float weight);

private:
    struct Goal
    {
        Vector3 position;
        Quaternion rotation;
        float positionWeight = 0.0f;
        float rotationWeight = 0.0f;
    };

    void PlaceAll();
    void Look();
    void Reach(const Goal& goal, HumanBone upper, HumanBone end);
    void Turn(HumanBone bone, Quaternion world);

    const Skeleton* _skeleton = &Skeleton::Man();
    BonePlace _figure;
    Pose _pose;
    std::array<BonePlace, HumanBoneCount> _places;
    std::array<Goal, 4> _goals;
    Vector3 _lookAt;
    float _lookAtWeight = 0.0f;
};

} // namespace Orvanne
