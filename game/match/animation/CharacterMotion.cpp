#include "game/match/animation/CharacterMotion.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float RecoveryTimeBuffer = 0.5f;
constexpr float ShortestMoveTime = 0.001f;
constexpr float MinDistanceToNet = 0.5f;
constexpr float NearCourtMiddle = 2.0f;

/// Its ball is reached and hit, not just tried for.
bool IsSureOfItsBall(const MoveParams& move)
{
    return move.IsAutoadjustment() && move.AdjustmentParametrs->IsAutoAdjustmentSuccessful();
}

float AtLeastSomeTime(float seconds)
{
    return seconds > 0.0f && std::isfinite(seconds) ? seconds : ShortestMoveTime;
}

} // namespace

// Requests.

void CharacterMotion::SetMovePoint(Vector3 targetPos, MoveOptions options)
{
    const auto& adjustment = options.AdjustmentParametrs;
    bool isReplanned = adjustment && adjustment->IsRecaluclated && IsBottom(CourtSide()) && IsHitAnimation();
    bool isRemoteBetweenPoints =
        IsNetAgent() && options.CycleState != CycleStates::PreServe && GameState() == GameStates::NotInGame;
    if (isReplanned || isRemoteBetweenPoints) {
        return;
    }
    DebugRecordingInfo& told = _character->GameBehaviour().DebugRecordingInfoValue;
    told.SetMovePoint = true;
    told.Delay_next_motion = options.IsDelayNextMotion;
    told.IsAdjustment_parametrs = adjustment != nullptr;
    bool isRunningToBall = _queuedMove && _queuedMove->IsAutoadjustment();
    if (!IsExecuteMotions || (isRunningToBall && !adjustment)) {
        told.SetMoveReturnNoExecuteMotions = true;
        return;
    }
    if (!Approximately(targetPos.y, 0.0f)) {
        Grid::BugReporter().SendAutoReport("Move Position Is Not On Ground", StackTrace());
        targetPos.y = 0.0f;
    }
    if (!CorrectAndCheckAvaliabilityOfMovePosition(targetPos, options.IsCorrectMovePoint)) {
        told.SetMoveReturnCorrectAndCheckAvaliability = true;
        return;
    }
    told.StopFixedCoroutineWhileExisting = _queuedMove.has_value();
    DropQueuedMove();

    MoveParams move;
    move.TargetPos = targetPos;
    move.Type = options.CycleState;
    move.IsDelayNextMotion = options.IsDelayNextMotion;
    move.IsContinuesMotion = options.IsContinuesMotion;
    move.AdjustmentParametrs = adjustment;
    move.MotionEndCallback = std::move(options.MotionEndCallback);
    // Who sprints goes on sprinting.
    bool isFastWanted = options.IsFastMotion || (!adjustment && CurrentMovementState() == MovementState::Sprint);
    move.IsFastMotion = isFastWanted && IsFastMotionPossibleForCharacter();
    if (adjustment) {
        _isDelayingNextMotion = false;
    } else {
        _recoveryState =
            move.IsFastMotion ? RecoveryExecutionState::ExecutedFastRecovery : RecoveryExecutionState::Executed;
    }
    move.MoveTime = move.TotalTime = GetMotionTime(move, move.HaveTimeForMotion);
    if (move.Type == CycleStates::None) {
        move.Type = GetMoveType();
        if (move.Type == CycleStates::Response && !adjustment && GameState() == GameStates::PrepareReturnShot) {
            move.Type = CycleStates::Recover;
        }
    }

    _queuedMove = move;
    _delayedMove.Start(ReleaseMove());
    SetNextMovePoint(MovePoint{targetPos, move.Type, move.IsFastMotion}, &move);
}

void CharacterMotion::MoveToAfterpointPos(Vector3 position, std::function<void()> motionEndCallback)
{
    CancelDelayMotion();
    SetMovePoint(position, {.CycleState = CycleStates::PreServe, .MotionEndCallback = std::move(motionEndCallback)});
}

CycleStates CharacterMotion::GetMoveType() const
{
    switch (GameState()) {
    case GameStates::ServePreparation:
    case GameStates::RecoveryMovement:
        return CycleStates::Recover;
    case GameStates::Serve:
    case GameStates::Shot:
        return CycleStates::Shot;
    case GameStates::PrepareReturnShot:
    case GameStates::PrepareReceiveServe:
    case GameStates::PrepareReturnServe:
        return CycleStates::Response;
    case GameStates::NotInGame:
        break;
    }
    return CycleStates::Ready;
}

float CharacterMotion::GetMotionTime(const MoveParams& move, bool& haveTimeForMotion) const
{
    if (!move.IsAutoadjustment() || !CurrentBall()) {
        haveTimeForMotion = true;
        return CalcRecoveryMoveTime(move.TargetPos, move.IsFastMotion, move.IsContinuesMotion);
    }
    const AdjustmentParametrs& adjustment = *move.AdjustmentParametrs;
    bool isBoosted = adjustment.AdjustmentPoint && adjustment.AdjustmentPoint->UseBoostSpeedModify;
    float distance = Distance(_character->RootTransform().Position(), move.TargetPos);
    float time = adjustment.TimeToBallReachReturnPoint;
    haveTimeForMotion =
        IsAlwaysInTime() || (time >= distance / CharacterSpeed(isBoosted) && adjustment.IsReachableByBounce);
    return AtLeastSomeTime(time);
}

float CharacterMotion::CalcRecoveryMoveTime(Vector3 targetPos, bool isFastMotion, bool isMaximumSpeed) const
{
    float time = Distance(_character->RootTransform().Position(), targetPos) / CharacterSpeed();
    const Ball* ball = CurrentBall();
    if (ball && !isFastMotion && !isMaximumSpeed && time < ball->TimeToReturnHit()) {
        time = std::max(time, ball->TimeToReturnHit() - RecoveryTimeBuffer);
    }
    return AtLeastSomeTime(time);
}

bool CharacterMotion::IsFastMotionPossibleForCharacter() const
{
    return IsFreePractice(MatchType()) ||
           (_character->GameBehaviour().StaminaController().IsEnoughStaminaForFastRecovey() &&
            IsGameStateAllowedFastRecovery());
}

bool CharacterMotion::IsGameStateAllowedFastRecovery() const
{
    return GameState() != GameStates::ServePreparation && GameState() != GameStates::PrepareReceiveServe;
}

// The move that waits.

Routine CharacterMotion::ReleaseMove()
{
    bool isSureOfItsBall = IsSureOfItsBall(*_queuedMove);
    bool isForBall = isSureOfItsBall && !_queuedMove->AdjustmentParametrs->AdjustmentPoint->IsFailsaveShotPoint;
    float longestWait = LongestWait(*_queuedMove);
    constexpr float interval = 0.05f;
    DebugRecordingInfo& told = _character->GameBehaviour().DebugRecordingInfoValue;
    told.DelayMoveFixedCoroutine = true;
    float waited = 0.0f;
    for (; BreakHit() && !(isForBall && waited > longestWait); waited += interval) {
        co_await FixedWaitForSeconds(interval);
        if (!_character->Body()) {
            co_return; // the match has been left
        }
    }
    told.Delayed = waited;

    _isDelayingNextMotion = told.IsDelayingNextMotion = _queuedMove->IsDelayNextMotion;
    told.CharacterGameBehaviourGameState = static_cast<int32_t>(GameState());
    if (GameState() == GameStates::RecoveryMovement) {
        _recoveryState =
            _queuedMove->IsFastMotion ? RecoveryExecutionState::ExecutedFastRecovery : RecoveryExecutionState::Executed;
    }
    co_await FixedWaitForFrames(1);

    CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    if ((GameState() == GameStates::Serve || behaviour.IsTossBallForServe()) && !IsNetAgent()) {
        // Who serves stays.
        behaviour.CancelServeShotCallback();
        _motionEndCallback = std::move(_queuedMove->MotionEndCallback);
        _queuedMove.reset();
        SetNextMovePoint(std::nullopt); // a gamepad waits for the run that comes
        co_return;
    }
    const AnimatedMotion* running = CurrentMotion().get();
    const AnimatedMotionPart* played = running ? running->ExecutedMotionPart() : nullptr;
    if (_queuedMove->Type == CycleStates::PreServe && played &&
        played->MovementState == MovementState::TurnSprint_NoJump && running->NextMotionPart()) {
        co_await FixedWaitForSeconds(0.5f);
    }
    // What it starts may ask for the next move already.
    MoveParams move = *std::exchange(_queuedMove, std::nullopt);
    _motionEndCallback = std::move(move.MotionEndCallback);
    _move.Start(Move(std::move(move)));
}

float CharacterMotion::LongestWait(const MoveParams& move) const
{
    const Ball* ball = CurrentBall();
    if (!IsSureOfItsBall(move) || !ball) {
        return 10.0f;
    }
    const AdjustmentPoint& point = *move.AdjustmentParametrs->AdjustmentPoint;
    float untilShot = ball->TimeToReturnHit() -
                      AnimationCustomTables::GetShotAnimationDuration(point.AdjustmentShotType, point.HandType);
    return IsHitAnimation() ? std::min(std::max(untilShot, GetCurrentRemainAnimationTime()), ball->TimeToReturnHit())
                            : untilShot;
}

void CharacterMotion::DropQueuedMove()
{
    _delayedMove.Stop();
    _queuedMove.reset();
}

void CharacterMotion::CancelDelayMotion()
{
    DropQueuedMove();
    _isDelayingNextMotion = false;
    _character->GameBehaviour().IsExecuteShots = true;
}

void CharacterMotion::ResetState()
{
    _move.Stop();
    DropQueuedMove();
    _motionEndCallback = nullptr;
    StopAllRoutines();
}

void CharacterMotion::InvokeMotionEndCallback()
{
    if (auto callback = std::exchange(_motionEndCallback, nullptr)) {
        callback();
    }
}

void CharacterMotion::OnShotAnimationEnd()
{
    if (_queuedMove && !_queuedMove->IsAutoadjustment()) {
        _isDelayingNextMotion = false;
    }
    _character->GameBehaviour().OnShotEnd();
}

void CharacterMotion::StopAndSetPosition(Vector3 position, bool)
{
    DropQueuedMove();
    _move.Stop();
    _motionEndCallback = nullptr;
    StopAndSetPosition_E.Invoke({position, CourtSide()});
}

// Move points.

void CharacterMotion::SetMovePoints(std::optional<Vector3> next, std::optional<Vector3> executed)
{
    auto response = [](std::optional<Vector3> position) {
        return position ? std::optional(MovePoint{*position, CycleStates::Response}) : std::nullopt;
    };
    SetNextMovePoint(response(next));
    SetExecutedMovePoint(response(executed));
}

void CharacterMotion::ApplyCurrentPoints()
{
    if (const auto& point = _executedMovePoint ? _executedMovePoint : _nextMovePoint) {
        SetMovePoint(point->Position);
    }
}

void CharacterMotion::SetNextMovePoint(std::optional<MovePoint> point, const MoveParams* move)
{
    _nextMovePoint = std::move(point);
    RaiseSetMovePoint(_nextMovePoint, false, move);
}

void CharacterMotion::SetExecutedMovePoint(std::optional<MovePoint> point, const MoveParams* move)
{
    _executedMovePoint = std::move(point);
    RaiseSetMovePoint(_executedMovePoint, true, move);
}

void CharacterMotion::RaiseSetMovePoint(const std::optional<MovePoint>& point, bool isExecuted,
                                        const MoveParams* move) const
{
    SetMovePointEventArgs args;
    if (point) {
        args.Position = point->Position;
        args.IsFastMotion = point->IsFastMotion;
    }
    args.CourtSide = CourtSide();
    args.IsExecuted = isExecuted;
    args.IsAutoadjustment = move && move->IsAutoadjustment();
    args.IsContinuesMotion = move && move->IsContinuesMotion;
    SetMovePoint_E.Invoke(args);
}

bool CharacterMotion::CorrectAndCheckAvaliabilityOfMovePosition(Vector3& targetPos, bool isCorrected) const
{
    bool isAllowed = true;
    if (Judge* judge = Grid::JDG()) {
        bool isShotPlanned = _character->GameBehaviour().NextShotPoint() != nullptr;
        targetPos = judge->CorrectMovePointWithServeAreaIfNeeded(targetPos, CourtSide(), isShotPlanned, isAllowed);
    }
    if (isAllowed && isCorrected) {
        CorrectMovePoint(targetPos);
    }
    return isAllowed;
}

void CharacterMotion::CorrectMovePoint(Vector3& targetPos) const
{
    float limit = IsTop(CourtSide()) ? MinDistanceToNet : -MinDistanceToNet;
    if (IsTop(CourtSide()) ? targetPos.z >= limit : targetPos.z <= limit) {
        return;
    }
    Vector3 position = _character->RootTransform().Position();
    float depth = targetPos.z - position.z;
    if (depth == 0.0f) {
        depth = 0.01f;
    }
    targetPos.x = position.x + (targetPos.x - position.x) * (limit - position.z) / depth;
    targetPos.z = limit;
}

Vector3 CharacterMotion::CorrectPointWithNetBuffer(Vector3 point, float additionalShift) const
{
    const CourtAreas* court = CourtAreas::Current();
    if (!court || !court->NetBufferArea.Contains(point)) {
        return point;
    }
    float away = IsTop(CourtSide()) ? 1.0f : -1.0f;
    Vector3 border;
    if (!court->NetBufferArea.GetAreaPointInDirection(point, {point.x, 0.0f, away * 1000.0f}, border, 0.0f)) {
        return point;
    }
    return {border.x, 0.0f, border.z + away * additionalShift};
}

// The body.

void CharacterMotion::SetPosition(Vector3 position)
{
    _character->RootTransform().SetPosition(position);
}

void CharacterMotion::SetGlobalAnimationState(GlobalAnimationStates state)
{
    _animationState = state;
    _character->Body()->IKExecutor().DisableIKFootRotationCounter = 0;
    _character->Body()->IKExecutor().IsInGame = IsGameMotionMode();
}

void CharacterMotion::ResetCharacterRotation()
{
    _character->RootTransform().SetRotation(Quaternion::Euler(0.0f, IsTop(CourtSide()) ? 180.0f : 0.0f, 0.0f));
}

float CharacterMotion::GetOrientation() const
{
    return _character->RootTransform().Rotation().Yaw();
}

float CharacterMotion::GetAngleToNet() const
{
    Vector3 toNet{0.0f, 0.0f, -_character->RootTransform().Position().z};
    return toNet == Vector3() ? 0.0f : Angle(_character->RootTransform().Forward(), toNet);
}

ShotHandTypes CharacterMotion::GetShotHandType(Vector3 shotTarget) const
{
    auto previous = GetPreviousAdjustmentParametrs();
    const Ball* ball = CurrentBall();
    const AdjustmentParametrs* coming = ball ? ball->AdjustmentParameters().get() : nullptr;
    if (previous && coming && coming->AdjustmentPoint &&
        coming->AdjustmentPoint->HandType == previous->HandPositioningType) {
        return previous->HandPositioningType;
    }
    const SceneTransform& root = _character->RootTransform();
    Vector3 way = root.InverseTransformDirection(shotTarget - root.Position());
    return way.x >= 0.0f ? ShotHandTypes::Forehand : ShotHandTypes::Backhand;
}

// Recovery.

void CharacterMotion::FixedStep()
{
    if (GameState() == GameStates::RecoveryMovement && !IsRecoveryMotionExecuted() && !_nextMovePoint) {
        _recoveryDelayTimer += Time::FixedDeltaTime();
    }
}

void CharacterMotion::OnPreHitBall(HitBallEventArgs& args)
{
    if (args.ShotFromSide == CourtSide() || args.IsServeHit) {
        return;
    }
    bool isNearMiddle = std::fabs(_character->RootTransform().Position().x) < NearCourtMiddle;
    args.IsReceivingCharacterSetRecovery = IsRecoveryMotionExecuted();
    args.IsReceivingCharacterMissingRecovery = !IsRecoveryMotionExecuted() && !isNearMiddle;
    args.ReceivingCharacterRecoveryDelay = _recoveryDelayTimer;
    args.ReceivingCharacterTargetRecoveryPos =
        _executedMovePoint ? std::optional(_executedMovePoint->Position) : std::nullopt;
    args.IsReceivingCharacterSetFastMotion = _recoveryState == RecoveryExecutionState::ExecutedFastRecovery;
    RecoveryStatus_E.Invoke(
        {CourtSide(), args.IsReceivingCharacterMissingRecovery, IsRecoveryMotionExecuted(), isNearMiddle});
}

void CharacterMotion::OnHitBall(HitBallEventArgs& args)
{
    if (args.ShotFromSide == CourtSide()) {
        ResetRecovery();
    }
}

void CharacterMotion::ResetRecovery()
{
    _recoveryState = RecoveryExecutionState::NotExecuted;
    _recoveryDelayTimer = 0.0f;
}

std::string CharacterMotion::GetRecoveryLog() const
{
    return Format("Is Recovery Was Set: {0}\nRecovery Delay: {1}\n", IsRecoveryMotionExecuted(), _recoveryDelayTimer);
}

// The match.

void CharacterMotion::Init(Character& character)
{
    CharacterComponent::Init(character);
    _autoAdjustment = Object().Get<CharacterAutoAdjustment>();
}

void CharacterMotion::Enabled()
{
    Listen(Judge::NewServeStarted, &CharacterMotion::OnNewServe);
    Listen(Judge::GoalScored, &CharacterMotion::OnGoal);
    Listen(Judge::MatchEnded, &CharacterMotion::OnMatchEnd);
    Listen(CharacterGameBehaviour::PreHitBall_E, &CharacterMotion::OnPreHitBall);
    Listen(CharacterGameBehaviour::HitBall_E, &CharacterMotion::OnHitBall);
}

void CharacterMotion::OnGoal()
{
    DropQueuedMove();
    _recoveryState = RecoveryExecutionState::NotExecuted;
}

GameStates CharacterMotion::GameState() const
{
    return _character->GameBehaviour().GameState();
}
Ball* CharacterMotion::CurrentBall()
{
    return Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
}
MatchTypes CharacterMotion::MatchType()
{
    return Grid::JDG() ? Grid::JDG()->ShownMatchType() : MatchTypes::None;
}
bool CharacterMotion::IsNetAgent() const
{
    return _autoAdjustment && _autoAdjustment->IsNetAgent;
}
bool CharacterMotion::IsAlwaysInTime() const
{
    return _autoAdjustment && (_autoAdjustment->IsNetAgent || _autoAdjustment->IsForcedHit);
}

bool CharacterMotion::IsNetworked()
{
    return Grid::JDG() && Grid::JDG()->CurrentOrPreviousMatch() && Grid::JDG()->CurrentOrPreviousMatch()->IsNetworked;
}

float CharacterMotion::CharacterSpeed(bool isBoosted) const
{
    const PlayerSkills& skills = _character->Skills();
    float speed = skills.GetPhysicalValue(SkillPointType::Speed);
    return isBoosted && _character->VolleyBoostIsActive()
               ? speed * skills.GetBoostValueMultiplyCoeff(SkillPointType::Speed)
               : speed;
}

} // namespace Orvanne::Kestrune
