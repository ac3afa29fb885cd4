// How a character follows the match around it.

#include "game/match/characters/CharacterGameBehaviour.h"

#include "game/core/Grid.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ReturnShot.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

namespace {

StaminaModifierSource PauseBefore(const NewServeEventArgs& serve)
{
    if (!Grid::JDG()->IsTiebreakOnlyMacth()) {
        if (serve.LastBallStatusType == LastBallStatusType::SetWon) {
            return StaminaModifierSource::NewSet;
        }
        if (serve.LastBallStatusType == LastBallStatusType::GameWon) {
            return StaminaModifierSource::NewGame;
        }
    }
    return StaminaModifierSource::NewServe;
}

} // namespace

void CharacterGameBehaviour::OnMatchStart(const MatchStartEventArgs& args)
{
    _character->AnimatedMovementSystem().Reset();
    // In practice balls go where they are aimed; in lessons the opponent's do.
    IsUseShotCircle |= std::exchange(_isShotCircleBackAfterMatch, false);
    bool isExact = IsFreePractice(args.Matchtype()) || (IsLesson(args.Matchtype()) && IsTopPlayer());
    if (isExact && std::exchange(IsUseShotCircle, false)) {
        _isShotCircleBackAfterMatch = true;
    }
    _boostDelay.Stop();
    _returnShot->Reset();
    _powerShotController->OnMatchStart();
    _staminaController->OnMatchStart();
}

void CharacterGameBehaviour::OnMatchEnd()
{
    IsUseShotCircle |= std::exchange(_isShotCircleBackAfterMatch, false);
    StopRoutines();
    _returnShot->Reset();
    _shotCircle->Hide();
    SetExecutedShotPoint(nullptr);
    SetNextShotPoint(nullptr);
    _character->AnimatedMovementSystem().StopDelayingNextMotion();
    SetGameState(GameStates::NotInGame);
    ForceShotCircleMissOnNextOpportunity = false;
}

void CharacterGameBehaviour::OnNewServe(const NewServeEventArgs& args)
{
    StopRoutines();
    _returnShot->Reset();
    _serveAction = nullptr;
    _isTossBallForServe = false;
    IsMissingShotPointAtBallReturn = false;
    IsExecuteShots = true;
    _character->AnimatedMovementSystem().IsExecuteMotions = true;
    _character->AnimatedMovementSystem().StopDelayingNextMotion();
    _shotCircle->Hide();
    SetExecutedShotPoint(nullptr);
    SetNextShotPoint(nullptr);
    TryCreateFakeBallInHand();
    SharedBallRacketDiff() = {};
    _powerShotController->OnPointEnd();

    _staminaController->OnNewServe();
    if (args.GoalReason != GoalReasonTypes::None) {
        _staminaController->Rest(PauseBefore(args));
    }
}

void CharacterGameBehaviour::OnServeEnd()
{
    StopRoutines();
}

/// The ball is out of play for this character.
void CharacterGameBehaviour::LeaveGame()
{
    SetExecutedShotPoint(nullptr);
    _character->AnimatedMovementSystem().StopDelayingNextMotion();
    if (!IsFreeMatch()) {
        SetGameState(GameStates::NotInGame);
    }
}

void CharacterGameBehaviour::OnGoal()
{
    IsExecuteShots = false;
    LeaveGame();
    _shotCircle->Hide();
    _powerShotController->OnPointEnd();
    if (Ball* ball = Grid::BM()->CurrentBall()) {
        ball->ResetAfterBounceCustomHitHeight();
    }
}

void CharacterGameBehaviour::OnBallOnGround(const BallOnGroundEventArgs& args)
{
    const auto& motion = _character->AnimatedMovementSystem().CurrentMotion();
    Ball* ball = Grid::BM()->CurrentBall();
    if (args.HitFromSide != _courtSide && motion && motion->MotionParametrs.IsAutoAdjustmentMotion && ball &&
        ball->AdjustmentParameters() && !ball->AdjustmentParameters()->IsAutoAdjustmentSuccessful()) {
        _shotCircle->Hide();
    }
}

void CharacterGameBehaviour::OnBallOnNet()
{
    LeaveGame();
}

void CharacterGameBehaviour::OnBallOutOfGame()
{
    _returnShot->OnBallOutOfGame();
    _shotCircle->Hide();
    LeaveGame();
    if (IsFreeMatch()) {
        IsExecuteShots = true;
    }
}

void CharacterGameBehaviour::OnHitBall(HitBallEventArgs& args)
{
    IsMissingShotPointAtBallReturn = false;
    _boostDelay.Stop();
    _returnShot->Reset();
    _powerShotController->OnHitBall();
    if (args.ShotFromSide == _courtSide) {
        _shotCircle->Hide(0.5f);
        _staminaController->OnHitBall(args);
    } else if (!args.IsServeHit) {
        SetExecutedShotPoint(nullptr);
    }
}

void CharacterGameBehaviour::OnMoveTo(const CharacterMoveToEventArgs& args)
{
    if (args.PlayerCourtSide == _courtSide) {
        _staminaController->OnMoveTo(args);
    }
}

void CharacterGameBehaviour::OnMotionEnd(const MotionEndEventArgs& args)
{
    if (_serveAction && args.CourtSide == _courtSide) {
        Grid::FixedStepRoutinesHandler()->ServeGameActionToExecutes = std::exchange(_serveAction, nullptr);
    }
}

} // namespace Orvanne::Kestrune
