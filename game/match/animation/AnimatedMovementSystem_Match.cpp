// What the ball and the match mean to a character's movement.

#include "engine/animation/Animator.h"
#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/CharacterIKController.h"
#include "game/match/animation/HeadIKController.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/animation/MovementStatePlayer.h"
#include "game/match/animation/ShotPlayer.h"
#include "game/match/ball/Ball.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {
using Parameters = CharacterAnimatorParameters;
}

void AnimatedMovementSystem::OnBallGoingOut()
{
    // Nobody plays a ball that goes out.
    const auto& motion = CurrentMotion();
    if (motion && motion->MotionParametrs.IsAutoAdjustmentMotion && motion->MotionParametrs.HaveTimeForMotion) {
        _motionCycle->EndCurrentMotionExecution(true);
    } else if (!_shots->DelayedAdjustmentParametrs() && !(QueueMoveParams() && QueueMoveParams()->IsAutoadjustment())) {
        return;
    }
    _shots->CancelDelay();
    CancelDelayMotion();
}

void AnimatedMovementSystem::OnBallReturnShotTime(const BallEventArgs& args)
{
    const auto& motion = CurrentMotion();
    if (!motion || !args.Ball.HitInfo() || args.Ball.HitInfo()->ShotFromCourtSide == CourtSide()) {
        return;
    }
    // It ran although it could not get there: now it sees that.
    const MotionParametrs& parameters = motion->MotionParametrs;
    const auto& adjustment = parameters.MotionCategories.AdjustmentParametrs;
    bool isDeepLob = adjustment && adjustment->IsDeepLobDisapointmentAdjustment;
    if (parameters.IsAutoAdjustmentMotion && !parameters.HaveTimeForMotion &&
        parameters.IsDisapointmentMotionWithMovement && !isDeepLob && !motion->IsDisapointmentWithRun) {
        _motionCycle->EndCurrentMotionExecution(true);
    }
}

void AnimatedMovementSystem::OnNewServe(const NewServeEventArgs& args)
{
    CharacterMotion::OnNewServe(args);
    _motionCycle->OnNewServe();
    const Judge* judge = Grid::JDG();
    TutorialType lesson =
        judge && judge->CurrentOrPreviousMatch() ? judge->CurrentOrPreviousMatch()->TutorialType : TutorialType::Common;
    bool isLesson = IsLesson(MatchType()) && (lesson == TutorialType::SwipeSlice || lesson == TutorialType::SwipeLob);
    _statePlayer->SetReadyStance(IsDontUseServeStence || isLesson ? ReadyStance::Common
                                 : args.ServeSide == CourtSide()  ? ReadyStance::PrepareServe
                                                                  : ReadyStance::ReciveServe);
    Animator().SetFloat(Parameters::StopFromSprintCoef, 1.0f);
    // Where it went between the points would turn its first stop in this one.
    _motionDirection = 0.0f;
    for (auto direction : {Parameters::Direction, Parameters::DirectionDiscrete, Parameters::DirectionDisapointment}) {
        Animator().SetFloat(direction, 0.0f);
    }
    Animator().Update(0.0f);
    _isNetCrossingReported = false;
    _previousPosition = _character->RootTransform().Position();
    SetFistPoseToLeftHand(false);
    _statePlayer->SetRelaxedHeadPose(false);
    _characterIK->Reset();
    _characterHeadIK->StartLookingAtBall();
}

void AnimatedMovementSystem::OnGoal()
{
    CharacterMotion::OnGoal();
    _characterHeadIK->StopLookingAtBall();
}

void AnimatedMovementSystem::OnMatchEnd()
{
    CharacterMotion::OnMatchEnd();
    _shots->CancelDelay();
    _characterIK->Reset();
}

bool AnimatedMovementSystem::IsPointDecided()
{
    const Judge* judge = Grid::JDG();
    const Ball* ball = CurrentBall();
    const AdjustmentParametrs* adjustment = ball ? ball->AdjustmentParameters().get() : nullptr;
    return (judge && judge->IsServeWaitAfterScore()) || (adjustment && !adjustment->IsAutoAdjustmentSuccessful());
}

} // namespace Orvanne::Kestrune
