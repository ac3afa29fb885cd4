// What developers read about a character's movement while a match runs.

#include "engine/animation/Animator.h"
#include "engine/data/Format.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/animation/MovementStatePlayer.h"
#include "game/match/characters/Character.h"

namespace Orvanne::Kestrune {

namespace {

/// The movement state that plays as that state of the animator.
std::string_view NameOf(const AnimatorStateInfo& state, bool isMale)
{
    for (const auto& [movement, name] : EnumMembers<MovementState>()) {
        if (NameHash(AnimationUtils::MovementStateToStateName(movement, isMale)) == state.nameHash) {
            return name;
        }
    }
    return "Undefined";
}

} // namespace

std::string AnimatedMovementSystem::GetMotionTimingInfo() const
{
    AnimatorStateInfo state = Animator().CurrentState();
    std::string text = Format("{0} {1:0.0}", NameOf(state, _character->IsMale()), state.normalizedTime);
    if (Animator().IsInTransition()) {
        text += Format(" (T){0}", NameOf(Animator().NextState(), _character->IsMale()));
    }
    text += Format("\nCycle State: {0}", _motionCycle->CurrentCycleState);
    const auto& motion = CurrentMotion();
    if (!motion) {
        return text + Format("\nMotion Time Error: {0:0.00}", _motionTimeError);
    }
    const AnimatedMotionPart* part = motion->ExecutedMotionPart();
    text += Format("\nTotal Motion Time: {0:0.00}\nCurrent Motion Part Time: {1:0.00}", motion->Duration,
                   part ? part->Duration : 0.0f);
    text += Format("\nDistance To Target: {0:0.00}\nDirection: {1:0.00}", motion->DistanceToTarget, _motionDirection);
    text += Format("\nCurrent Animation Playback Speed: {0:0.00}\nDesired Animation Playback Speed: {1:0.00}",
                   _playbackSpeed, _playback.Desired);
    text += Format("\nMax Animation Playback Speed: {0:0.00}\nAcceleration Coeff: {1:0.00}", _playback.Max,
                   _playback.Acceleration);
    text += Format("\nCurrent Rootmotion: {0:0.00}\nAdditional Rootmotion: {1:0.00}\nTable Rootmotion: {2:0.00}",
                   Animator().Velocity().Length(), _help, _playback.TableRootmotion);
    return text + Format("\nMotion Part Desired Speed: {0:0.00}\nAvarage Motion Speed: {1:0.00}",
                         part ? part->DesiredSpeed : 0.0f, motion->AvarageSpeed());
}

std::string AnimatedMovementSystem::GetMotionSpeedInfo() const
{
    const auto& motion = CurrentMotion() ? CurrentMotion() : PreviousMotion();
    if (!motion) {
        return {};
    }
    float wanted = motion->MotionParametrs.DesiredMotionSpeed;
    std::string text =
        Format("{0:0.0} : {1:0.0} //S={2:0.0}", wanted, CharacterSpeed(), Animator().Velocity().Length());
    const char* colour = !motion->MotionParametrs.HaveTimeForMotion ? "bad-night"
                         : motion->IsTurnSprintTimeCompensated      ? "gold"
                                                                    : nullptr;
    return colour ? Format("<color={0}>{1}</color>", colour, text) : text;
}

std::string AnimatedMovementSystem::GetMotionInfo() const
{
    const auto& motion = CurrentMotion();
    return motion ? motion->GetInfo() + "\n" + motion->GetTimeInfo() + "\n" + motion->GetDistanceInfo() : "";
}

std::string AnimatedMovementSystem::GetTransitionInfo() const
{
    const MovementStatePlayer::Step& step = _statePlayer->LastStep();
    return Format("Transition Offset: {0:0.00}\nTransition Direction: {1:0.00}\nCharacter Direction: {2:0.00}",
                  step.Offset, step.Direction, _motionDirection);
}

std::string AnimatedMovementSystem::GetAnimatorInfo() const
{
    using Parameters = CharacterAnimatorParameters;
    return Format("Speed: {0:0.00}\nDirection: {1:0.00}\nAngle To Net: {2:0}", Animator().Float(Parameters::Speed),
                  Animator().Float(Parameters::Direction), GetAngleToNet());
}

} // namespace Orvanne::Kestrune
