#include "game/match/characters/CharacterGameBehaviour.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/BoostInstance.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ReturnShot.h"
#include "game/match/characters/ServeShot.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CharacterGameBehaviour> characterGameBehaviourType;

Ball* CurrentBall()
{
    return Grid::BM()->CurrentBall();
}

/// Makes of a shot what can be played at that meeting point.
void SetShotTypeFromAdjustmentParametrs(const AdjustmentParametrs& parameters, ShotPoint& point)
{
    point.CommanderInputShotType = point.ShotType;
    if (point.ShotType == ShotTypes::Lob) {
        return;
    }
    AdjustmentShotTypes shot =
        parameters.AdjustmentPoint ? parameters.AdjustmentPoint->AdjustmentShotType : AdjustmentShotTypes::None;
    bool isStretched = AutoAdjustmentUtils::IsDifficultStretchVolleyShotType(shot);
    bool isSlice = point.ShotType == ShotTypes::Slice;
    ShotTypes type = point.ShotType;
    if (parameters.TimeSpanType == AdjustmentTimeSpanTypes::Barely && !isStretched) {
        type = ShotTypes::Difficult;
    } else if (AutoAdjustmentUtils::IsGeneralVolleyAdjustmentShotType(shot) && !isSlice) {
        point.ShotType = ShotTypes::Volley;
        return;
    } else if (AutoAdjustmentUtils::IsQuickVolleyAdjustmentShotType(shot)) {
        type = ShotTypes::QuickVolley;
    } else if (isStretched) {
        type = ShotTypes::DifficultStretchVolley;
    }
    if (type != point.ShotType && isSlice && point.ShotPointTiming == TimingState::Perfect) {
        point.ShotPointTiming = TimingState::Good;
    }
    point.ShotType = type;
}

} // namespace

CharacterGameBehaviour::CharacterGameBehaviour() = default;
CharacterGameBehaviour::~CharacterGameBehaviour() = default;

void CharacterGameBehaviour::Init(Character& character)
{
    CharacterComponent::Init(character);
    _shotCircle = std::make_unique<Kestrune::ShotCircle>(character);
    _staminaController = std::make_unique<Kestrune::StaminaController>(character);
    _powerShotController = std::make_unique<Kestrune::PowerShotController>(character);
    _returnShot = std::make_unique<ReturnShot>(*this, character);
    _serveShot = std::make_unique<ServeShot>(*this, character);
}

void CharacterGameBehaviour::Enabled()
{
    using Self = CharacterGameBehaviour;
    Listen(HitBall_E, &Self::OnHitBall);
    Listen(SetHitPoint_E, &Self::OnSetHitPoint);
    Listen(BallMotion::BallOnGround_E, &Self::OnBallOnGround);
    Listen(BallMotion::BallOnNetCollision_E, &Self::OnBallOnNet);
    Listen(BallMotion::BallOutOfGame_E, &Self::OnBallOutOfGame);
    Listen(Judge::MatchStarted, &Self::OnMatchStart);
    Listen(Judge::MatchRestarted, &Self::OnMatchStart);
    Listen(Judge::MatchEnded, &Self::OnMatchEnd);
    Listen(Judge::NewServeStarted, &Self::OnNewServe);
    Listen(Judge::ServeEnd_E, &Self::OnServeEnd);
    Listen(Judge::GoalScored, &Self::OnGoal);
    Listen(CharacterMotion::CharacterMoveTo_E, &Self::OnMoveTo);
    Listen(CharacterMotion::MotionEnd_E, &Self::OnMotionEnd);
    Listen(_character->ServeHitAnimation_E, &Self::OnServeContact);
}

void CharacterGameBehaviour::Disabled()
{
    _boostDelay.Stop();
    StopRoutines();
}

/// Not the boost's delay: after a replay the opponent hears of a new serve, and begins it, before we do.
void CharacterGameBehaviour::StopRoutines()
{
    _shotCircle->StopShrinking();
    _serveShot->Stop();
}

void CharacterGameBehaviour::FixedStep()
{
    _returnShot->FixedStep();
    _powerShotController->FixedStep();
    _staminaController->FixedStep();
}

bool CharacterGameBehaviour::IsFreeMatch()
{
    return IsFreePractice(Grid::JDG()->CurrentAndLastMatchType());
}

// The state of the game.

void CharacterGameBehaviour::SetGameState(GameStates state)
{
    if (state != _gameState) {
        GameStates old = std::exchange(_gameState, state);
        GameStateUpdate_E.Invoke({state, old, _courtSide});
    }
}

void CharacterGameBehaviour::ForceGameState(GameStates state)
{
    SetGameState(state);
    _isServe = false;
}

void CharacterGameBehaviour::SetServeMode(bool isMyServe)
{
    _isServe = isMyServe;
    SetGameState(isMyServe ? GameStates::ServePreparation : GameStates::PrepareReceiveServe);
}

void CharacterGameBehaviour::OnShotEnd()
{
    if (_gameState == GameStates::Shot || _gameState == GameStates::Serve) {
        Ball* ball = CurrentBall();
        bool isComing = ball && ball->HitInfo() && ball->HitInfo()->ShotFromCourtSide != _courtSide;
        SetGameState(isComing ? GameStates::PrepareReturnShot : GameStates::RecoveryMovement);
    }
}

bool CharacterGameBehaviour::IsAgentCanActing() const
{
    return _gameState != GameStates::NotInGame &&
           !(_gameState == GameStates::ServePreparation && _boostDelay.IsRunning());
}

void CharacterGameBehaviour::AddBeforeServeBoostDelay(float seconds)
{
    _boostDelay.Start([](float delay) -> Routine { co_await FixedWaitForSeconds(delay); }(seconds));
}

void CharacterGameBehaviour::OnSetHitPoint(SetHitPointEventArgs& args)
{
    bool isMine = args.ShotSourceCourtSide == _courtSide;
    if (isMine) {
        _powerShotController->OnSetShotPoint(args);
    }
    if (!args.Position) {
        return;
    }
    if (_gameState == GameStates::ServePreparation && isMine) {
        SetGameState(GameStates::Serve);
    }
    if (!args.IsExecuted) {
        return;
    }
    if (isMine) {
        if (_gameState == GameStates::PrepareReturnServe || _gameState == GameStates::PrepareReturnShot) {
            SetGameState(GameStates::Shot);
        }
    } else if (_gameState == GameStates::PrepareReceiveServe) {
        SetGameState(GameStates::PrepareReturnServe);
    } else if (_gameState == GameStates::RecoveryMovement) {
        SetGameState(GameStates::PrepareReturnShot);
    }
}

// Planned shots.

void CharacterGameBehaviour::SetNextHitPoint(std::shared_ptr<ShotPoint> point)
{
    if (!IsExecuteShots || (_isServe && _nextShotPoint && !FreeHits)) {
        return;
    }
    if (IsFreeMatch()) {
        _character->AnimatedMovementSystem().ResetCharacterRotation();
    }
    SetShotTypeToShotPoint(*point);
    if (IsUseShotCircle) {
        _shotCircle->Activate(*point);
        if (!_nextShotPoint) {
            _shotCircle->StopShrinking();
        }
        if (_gameState == GameStates::PrepareReturnServe || _gameState == GameStates::PrepareReturnShot) {
            _shotCircle->StartShotCircleShrinkingCoroutine(point->ShotType, point->ShotPointTiming);
        }
    } else {
        _shotCircle->Hide();
    }
    SetNextShotPoint(point);
    if (_isServe) {
        _serveShot->Start(std::move(point));
    }
}

void CharacterGameBehaviour::SetNextShotPoint(std::shared_ptr<ShotPoint> point)
{
    IsNeverMiss.Set(SafeShots::Help, false);
    IsNeverMiss.Set(SafeShots::Help, point && IsBottomPlayer() && !IsNeverMiss && Grid::JDG()->CanBottomNeverMiss());
    if (point || _nextShotPoint) {
        _nextShotPoint = std::move(point);
        Announce(_nextShotPoint, false);
    }
}

void CharacterGameBehaviour::SetExecutedShotPoint(std::shared_ptr<ShotPoint> point)
{
    if (point || _executedShotPoint) {
        _executedShotPoint = std::move(point);
        Announce(_executedShotPoint, true);
    }
}

void CharacterGameBehaviour::Announce(const std::shared_ptr<ShotPoint>& point, bool isExecuted)
{
    SetHitPointEventArgs args;
    args.ShotSourceCourtSide = _courtSide;
    args.IsExecuted = isExecuted;
    if (point) {
        args.Position = point->PlannedPosition;
        args.ActualPosition = point->ActualPosition;
        args.ShotType = point->ShotType;
        args.HitType = _character->AnimatedMovementSystem().GetShotHandType(point->PlannedPosition);
        args.Power = point->Power;
        args.Precision = point->Precision;
        args.ShotCircleModifier = point->ShotCircleModifier;
        args.ShotPoint = point;
    }
    SetHitPoint_E.Invoke(args);
}

void CharacterGameBehaviour::SetShotTypeToShotPoint(ShotPoint& point) const
{
    const AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    point.CommanderInputShotType = point.ShotType;
    bool isLob = point.ShotType == ShotTypes::Lob;
    auto adjustment = movement.IsHitAnimation() ? movement.GetPreviousAdjustmentParametrs()
                                                : movement.GetExecutedOrDelayedOrQueuedAdjustmentParametrs();
    if (adjustment && !isLob) {
        SetShotTypeFromAdjustmentParametrs(*adjustment, point);
    }
    if (isLob && movement.IsHitAnimation() && ShotAnimation::Of(movement.CurrentMovementState()).Is(Shot::Overhead)) {
        point.ShotType = ShotTypes::None;
    }
    if (!FreeHits && point.ShotType == ShotTypes::Serve && _gameState != GameStates::ServePreparation) {
        point.ShotType = ShotTypes::None;
        auto typeOf = [](const std::shared_ptr<ShotPoint>& other) {
            return other ? EnumName(other->ShotType) : "Dosn't Exist";
        };
        Grid::BugReporter().SendAutoReport(
            "Serve Shot Not In Serve Gamestate",
            Format("Character: {0}\nGame State: {1}\nCommander: {2}\nNext Shot Point: {3}\nExecuted Shot Point: {4}"
                   "\nStack Trace:\n{5}",
                   _courtSide, _gameState, _character->CommanderType(), typeOf(_nextShotPoint),
                   typeOf(_executedShotPoint), StackTrace()),
            0.5f);
    }
}

void CharacterGameBehaviour::OnCharacterAutoAdjustment(const AdjustmentParametrs& parameters)
{
    if (!_nextShotPoint) {
        return;
    }
    SetShotTypeFromAdjustmentParametrs(parameters, *_nextShotPoint);
    if (IsUseShotCircle) {
        _shotCircle->Activate(*_nextShotPoint);
        _shotCircle->StartShotCircleShrinkingCoroutine(_nextShotPoint->ShotType, _nextShotPoint->ShotPointTiming);
    }
}

ShotTypes CharacterGameBehaviour::NextShotType() const
{
    return _nextShotPoint ? _nextShotPoint->ShotType : ShotTypes::Undefined;
}

void CharacterGameBehaviour::SetShotPointType(ShotTypes type)
{
    if (_nextShotPoint) {
        _nextShotPoint->ShotType = type;
    }
}

void CharacterGameBehaviour::UpdateNextShotPoint(Vector3 position)
{
    if (_nextShotPoint) {
        _nextShotPoint->PlannedPosition = position;
        _shotCircle->UpdateShotCirclePosition(position);
    }
}

void CharacterGameBehaviour::PreviewShotPoint(ShotPoint point)
{
    SetShotTypeToShotPoint(point);
    if (_nextShotPoint) {
        *_nextShotPoint = point;
        ShotAimed_E.Invoke(point, _courtSide);
    }
    if (IsUseShotCircle && (_nextShotPoint || ControlsSettings::Current().EnableEarlyFeedback)) {
        _shotCircle->Activate(point);
    }
}

void CharacterGameBehaviour::ApplyCurrentPoints()
{
    if (HasExecutedOrNextHitPoint()) {
        SetNextShotPoint(_executedShotPoint ? _executedShotPoint : _nextShotPoint);
    }
}

// Serving.

void CharacterGameBehaviour::ServeHit(float precision, float power, Vector3 servePoint, TimingState timing,
                                      ShotInputType inputType)
{
    if (Grid::JDG()->ServeSide() == _courtSide) {
        auto point = std::make_shared<ShotPoint>(servePoint, ShotTypes::Serve, power, precision);
        point->ShotPointTiming = timing;
        point->InputType = inputType;
        SetNextHitPoint(std::move(point));
    }
}

void CharacterGameBehaviour::DelayedServeHit(float precision, float power, Vector3 servePoint, TimingState timing)
{
    if (Grid::JDG()->ServeSide() == _courtSide) {
        StopBeforeServe();
        _serveAction = [=, this] { ServeHit(precision, power, servePoint, timing, ShotInputType::Auto); };
    }
}

void CharacterGameBehaviour::StopBeforeServe()
{
    Vector3 position = _character->RootTransform().Position();
    position.y = 0.0f;
    SetMovePointCommandEventArgs command{position, _courtSide, CommanderTypes::Human};
    CharacterCommander::SetMovePointCommand_E.Invoke(command);
    _character->AnimatedMovementSystem().SetMovePoint(position, {.CycleState = CycleStates::Recover});
}

void CharacterGameBehaviour::OnServeTossStart()
{
    if (_character->AnimatedMovementSystem().ExecutedMovePoint()) {
        StopBeforeServe();
        _serveAction = [this] { OnServeTossStart(); };
        return;
    }
    _isTossBallForServe = true;
    _character->AnimatedMovementSystem().OnServeTossStart();
    CreateFakeBall(FakeBall::FakeBallBehaviourType::Toss);
    ServeToss_E.Invoke({_courtSide, true});
}

void CharacterGameBehaviour::OnServeTossEnd()
{
    _isTossBallForServe = false;
    _character->AnimatedMovementSystem().OnServeTossEnd();
    ServeToss_E.Invoke({_courtSide, false});
    TryCreateFakeBallInHand();
}

void CharacterGameBehaviour::OnServeContact()
{
    _serveShot->OnContact();
}

void CharacterGameBehaviour::TryCreateFakeBallInHand()
{
    if (Grid::JDG()->ServeSide() == _courtSide) {
        CreateFakeBall(FakeBall::FakeBallBehaviourType::InHand);
    }
}

void CharacterGameBehaviour::CreateFakeBall(FakeBall::FakeBallBehaviourType behaviour)
{
    CharacterBody& body = *_character->Body();
    Grid::BM()->CreateFakeBall(body.HandPivotLeft().Transform().Position(), body, behaviour);
}

// Played on another device.

void CharacterGameBehaviour::PlanRemoteShot(const StrikeHitParameters& strike)
{
    const Kestrune::HitInfo& hit = *strike.HitInfo;
    auto point = std::make_shared<ShotPoint>(hit.ShotCirclePosition, hit.ShotType, hit.Power);
    point->ShotPointTiming = hit.ShotTiming;
    point->InputType = hit.InputType;
    SetNextShotPoint(std::move(point));
}

void CharacterGameBehaviour::StartRemoteServe(bool isOverhead, float delay)
{
    _serveShot->StartRemote(isOverhead, delay);
}

void CharacterGameBehaviour::FollowRemoteServe(std::shared_ptr<StrikeHitParameters> strike, float delay)
{
    PlanRemoteShot(*strike);
    _serveShot->FollowRemote(std::move(strike), delay);
}

void CharacterGameBehaviour::FollowRemoteHit(std::shared_ptr<StrikeHitParameters> strike)
{
    PlanRemoteShot(*strike);
    _returnShot->FollowRemote(std::move(strike));
}

// Striking.

const std::shared_ptr<StrikeHitParameters>& CharacterGameBehaviour::StrikeHitParams() const
{
    return _returnShot->Prepared();
}

const Area& CharacterGameBehaviour::TargetShotArea() const
{
    return Grid::JDG()->GetTargetShotArea(_courtSide, _isServe);
}

Vector3 CharacterGameBehaviour::GetShotStartPosition(ShotTypes shotType) const
{
    Vector3 racket = _character->RacketCenter();
    return {racket.x, shotType == ShotTypes::Serve ? BallMotion::SERVE_START_HEIGHT : DefaultTopspinShotHeight,
            racket.z};
}

Vector3 CharacterGameBehaviour::CorrectShotPointWithNetBuffer(Vector3 position, float& correction) const
{
    float buffer = AutoAdjustmentUtils::CalcDistanceToNet(_character->RootTransform().Position()) * 0.05f + 1.0f;
    float nearest = IsTopPlayer() ? -buffer : buffer;
    bool isTooNear = IsTopPlayer() ? position.z > nearest : position.z < nearest;
    // For the top player, too, it is measured from the bottom player's side of the net.
    correction = isTooNear ? std::fabs(position.z - buffer) : 0.0f;
    position.z = isTooNear ? nearest : position.z;
    return position;
}

bool CharacterGameBehaviour::IsShotPointCanMissButStillInCourt(Vector3 planned, TimingState timing) const
{
    return !IsNeverMiss && IsUseShotCircle && timing != TimingState::Perfect &&
           TargetShotArea().IsContainsInAreaBox(planned, 0.0f);
}

bool CharacterGameBehaviour::IsShotForDrpoShotBoost(Vector3 target) const
{
    return IsDropShotBoost && _character->Look().Boost &&
           std::fabs(target.z) <= std::fabs(CourtAreas::Current()->TopDownArea.TopLeftPos().z);
}

bool CharacterGameBehaviour::IsPointInRacketOrCharacterBodyDepthBuffer(Vector3 position, bool& isBehind) const
{
    constexpr float behind = 0.48f;
    float racket = _character->RacketCenter().z;
    float body = _character->RootTransform().Position().z;
    isBehind = AutoAdjustmentUtils::IsPositionBehindDepthBuffer(position, racket, behind, _courtSide) &&
               AutoAdjustmentUtils::IsPositionBehindDepthBuffer(position, body, behind, _courtSide);
    // The feet stand in front of the body.
    float ahead = position.y < 0.4f ? 0.4f : 0.2f;
    return AutoAdjustmentUtils::IsPositionInDepthBuffer(position, racket, 0.1f, behind, _courtSide) ||
           AutoAdjustmentUtils::IsPositionInDepthBuffer(position, body, ahead, behind, _courtSide);
}

Vector3& CharacterGameBehaviour::SharedBallRacketDiff()
{
    static ProcessState<Vector3> difference;
    return *difference;
}

void CharacterGameBehaviour::Strike(const StrikeHitParameters& strike, bool isServe)
{
    _shotCircle->StopShrinking();
    const std::shared_ptr<HitInfo>& hit = strike.HitInfo;
    std::shared_ptr<ShotPoint> point = _nextShotPoint;
    point->GetAsExecutedPoint(hit->TargetPos);
    SetExecutedShotPoint(point);
    _character->AnimatedMovementSystem().StopDelayingNextMotion(); // only the run to this ball had to be finished

    HitBallEventArgs args;
    if (Ball* incoming = isServe ? nullptr : CurrentBall(); incoming && incoming->AdjustmentParameters()) {
        BallShotDifficultType difficulty = incoming->AdjustmentParameters()->BallShotDifficulty;
        args.IsDiveShot = difficulty == BallShotDifficultType::IsDiveShot;
        args.IsVeryDifficultWithSprintShot = difficulty == BallShotDifficultType::isVeryDifficultWithSprintShot;
    }
    Grid::BM()->StrikeWithParams(hit, strike.PhysicalStrikeParams, isServe, true);

    args.StartPos = isServe ? hit->StartPos : CurrentBall()->Position();
    args.TargetPos = hit->TargetPos;
    args.ShotFromSide = _courtSide;
    args.IsServeHit = isServe;
    args.ShotHandType = hit->HandType;
    args.ShotType = point->ShotType;
    args.IsStaminaInfluence = strike.IsShotCircleModifiedWithStamina;
    args.HitInfo = hit;
    args.ShotPoint = std::move(point);
    PreHitBall_E.Invoke(args);
    HitBall_E.Invoke(args);

    SetNextShotPoint(nullptr);
    _lastHitTime = Time::FixedNow();
    SharedBallRacketDiff() = _character->RacketCenter() - CurrentBall()->Position();
}

} // namespace Orvanne::Kestrune
