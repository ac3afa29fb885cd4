#pragma once

#include "game/match/animation/AnimatedMotionPart.h"
#include "game/match/animation/AnimatedMotionStatistics.h"
#include "game/match/animation/AnimationTransition.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/LayerWeightBlender.h"

namespace Orvanne::Kestrune {

class Character;

/// Which pose a character waits in. The numbers are the values of the controller's parameter.
enum class ReadyStance
{
    Common,
    ReciveServe,
    PrepareServe,
    Relaxed,
    Relaxed2,
    CommonAlternative
};

/// Plays movement states on a character's animator. Every change of what a body does goes through here, so that it can
/// be recorded; steps go on where the ones before them were.
class MovementStatePlayer
{
public:
    explicit MovementStatePlayer(Character& character) : _character(character) {}

    /// `startOffset`: where in its round the state starts. The upper body may blend over in its own time.
    void CrossFadeToMovementState(MovementState state, float duration, float startOffset = 0.0f,
                                  float topDuration = -1.0f);
    void CrossfadeToAnimationState(const AnimationTransition& transition, int layer = CharacterAnimatorLayers::Base);
    /// From what was played before into a part of a motion.
    void CrossFadeToPart(const AnimatedMotionPart& part, MovementState previous, float direction, bool isRecovering);
    /// Out of a shot, which lets go of the upper body slowly.
    void CrossFadeToReady(MovementState previous);

    Kestrune::ReadyStance ReadyStance() const { return _readyStance; }
    void SetReadyStance(Kestrune::ReadyStance stance);
    /// One of the two common ones, by chance.
    void SetCommonReadyStance();

    void SetFistPoseToLeftHand(bool isOn);
    /// The head hangs.
    void SetRelaxedHeadPose(bool isOn);

    void Reset();
    void FixedStep();

    // For developers.

    AnimatedMotionStatistics AnimationStatistics;
    struct Step
    {
        /// Where in its round the state started.
        float Offset = 0.0f;
        float Direction = 0.0f;
    };
    /// The last change from one part of a motion to the next.
    const Step& LastStep() const { return _lastStep; }

private:
    Animator& BodyAnimator() const;
    float GetMovementStateCycleOffset(MovementState state, MovementState previous, float direction) const;
    void SetTopLayerWeight(float duration);

    Character& _character;
    Kestrune::ReadyStance _readyStance = Kestrune::ReadyStance::Common;
    LayerWeightBlender _head{CharacterAnimatorLayers::Head};
    LayerWeightBlender _upperBody{CharacterAnimatorLayers::UpperBody};
    /// How long the upper body takes to go back to the rest, once it has taken over.
    float _upperBodyFadeOut = 0.0f;
    Step _lastStep;
};

} // namespace Orvanne::Kestrune
