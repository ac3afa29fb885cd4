#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/math/Vector3.h"

#include <array>

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

/// What the left hand can hold on to.
enum class LeftHandAnchor { None, RacketHandle, RacketThroat, RacketTop, HeadTop };

/// Where all corrections of a body's pose come together: the arm bends towards the ball, the head looks at it, the left
/// hand goes to the racket, feet stay on the ground. It also adds what a shot or a run needs to the root motion.
class IKExecutor
{
public:
    // Called by the body.

    void Init(Animator& animator) { _animator = &animator; }
    /// For every posed update of the animator.
    void IKCallback();
    /// Puts the body where its animations carried it.
    void AnimatorMoveCallback();

    /// Turns a bone of the right arm or of the trunk further by so many degrees, until it is told otherwise.
    void SetIKParameters(HumanBone bone, Vector3 rotation);

    void ApplyIKLeftHandAnchor(LeftHandAnchor anchor, float amount, bool doesApplyRotation = true);
    void ReleaseLeftHand() { ApplyIKLeftHandAnchor(LeftHandAnchor::None, 0.0f); }
    void SetIKLeftHandParameters(float amount) { _leftHandAmount = amount; }
    bool IKLeftHandAnchorState() const { return _leftHandAnchor != LeftHandAnchor::None; }

    /// Metres a second in the world, scaled by the curve that the shot's clip writes.
    void StartAdditionalRootmotion(Vector3 velocity) { _shotRootmotion = velocity; }
    void EndAdditionalRootmotion() { _shotRootmotion = {}; }
    /// Metres a second in the world, for the next update only.
    Vector3 MovementAdditionalRootmotion;

    Vector3 LookAtPosition;
    float HeadIKWeight = 0.0f;
    /// Clips switch the look off and on with it.
    float HeadIKWeightCoeff = 1.0f;

    // The shoes: how high ankles and toes are above the ground when a foot stands on it.
    float FootOffset = 0.065f;
    float ToeOffset = 0.06f;
    /// On court feet stay where the clips put them; in the club they are drawn to the floor.
    bool IsInGame = true;
    /// Above 0 the club's feet keep their own turn.
    int DisableIKFootRotationCounter = 0;
    /// Metres; below 0 in a crouch.
    float AdditionalPelvisOffset = 0.0f;
    /// An animation holds the left hand: replays must leave it alone.
    bool IsLockByAnimationCode = false;

private:
    void PlaceFootInGame(bool isLeft);
    void PlaceFootInClub(bool isLeft);
    void PlaceFoot(bool isLeft, float weight, float toeHeight, float rotationWeight);
    void HoldWithLeftHand();

    Animator* _animator = nullptr;
    std::array<Vector3, HumanBoneCount> _boneRotations;
    LeftHandAnchor _leftHandAnchor = LeftHandAnchor::None;
    float _leftHandAmount = 0.0f;
    bool _doesApplyLeftHandRotation = true;
    Vector3 _shotRootmotion;
};

} // namespace Orvanne::Kestrune
