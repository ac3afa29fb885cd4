#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne {
class Animator;
}

namespace Orvanne::Kestrune {

/// Where all corrections of a body's pose come together: the racket goes to the ball, the head looks at it, feet stay
/// on the ground. It also adds what a shot or a run needs to the root motion.
class IKExecutor
{
public:
    // Called by the body.

    void Init(Animator& animator) { _animator = &animator; }
    /// For every posed update of the animator.
    void IKCallback();
    /// Puts the body where its animations carried it.
    void AnimatorMoveCallback();

    /// From where the clips have the racket, in the world. A left hand that holds it goes along.
    Vector3 RacketOffset;
    /// Metres that knees and trunk bend for it.
    float Stoop = 0.0f;
    /// Metres that the whole body is off the ground for it.
    float Jump = 0.0f;
    /// Degrees to the right, or to the left below 0, that the shoulders are turned at least. The racket goes with them.
    float ShouldersTurn = 0.0f;

    Vector3 LookAtPosition;
    float HeadIKWeight = 0.0f;
    /// Clips switch the look off and on with it.
    float HeadIKWeightCoeff = 1.0f;

    /// Metres a second in the world, scaled by the curve that the shot's clip writes.
    void StartAdditionalRootmotion(Vector3 velocity) { _shotRootmotion = velocity; }
    void EndAdditionalRootmotion() { _shotRootmotion = {}; }
    /// Metres a second in the world, for the next update only.
    Vector3 MovementAdditionalRootmotion;

    // The shoes: how high ankles and toes are above the ground when a foot stands on it.
    float FootOffset = 0.065f;
    float ToeOffset = 0.06f;
    /// On court feet stay where the clips put them; in the club they are drawn to the floor.
    bool IsInGame = true;
    /// Above 0 the club's feet keep their own turn.
    int DisableIKFootRotationCounter = 0;
    /// Metres; below 0 in a crouch.
    float AdditionalPelvisOffset = 0.0f;

private:
    void PlaceFootInGame(bool isLeft);
    void PlaceFootInClub(bool isLeft);
    void PlaceFoot(bool isLeft, float weight, float toeHeight, float rotationWeight);
    void TurnShoulders();
    void BendKneesAndTrunk();
    void MoveRacket();

    Animator* _animator = nullptr;
    Vector3 _shotRootmotion;
};

} // namespace Orvanne::Kestrune
