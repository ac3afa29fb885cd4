#include "game/match/animation/AnimatedMovementSystem.h"

#include "engine/animation/Animator.h"
#include "engine/data/Format.h"
#include "engine/runtime/SceneType.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/animation/AfterpointPlanner.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/CharacterIKController.h"
#include "game/match/animation/HeadIKController.h"
#include "game/match/animation/MotionAftermath.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/animation/MotionPlanner.h"
#include "game/match/animation/MovementStatePlayer.h"
#include "game/match/animation/ShotAnimationTuning.h"
#include "game/match/animation/ShotPlayer.h"
#include "game/match/animation/ShotPreparation.h"
#include "game/match/animation/SplitStepTiming.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/steps/FixedYieldInstruction.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

const SceneType<AnimatedMovementSystem> animatedMovementSystemType;

using Parameters = CharacterAnimatorParameters;

constexpr float ClosestToNet = 0.1f;

/// The direction is chosen when the animation starts, not while it plays.
bool HasCustomDirection(MovementState state)
{
    using enum MovementState;
    switch (state) {
    case Disapointment:
    case AdjustmenntTopspinForehand:
    case AdjustmentTopspinBackhand:
    case AdjustmentSmash:
    case AdjustmentOverheadForehand:
    case AdjustmentOverheadBackhand:
    case ChangeHardToRight:
    case ChangeHardToLeft:
    case TurnToServeStanceRight:
    case TurnToServeStanceLeft:
    case FreeTurnInMotion:
    case FreeRelaxedTurn:
    case WinShotForehand:
    case WinShotBackhand:
    case LoseMatch:
    case WinMatch:
    case WinMatchHandWaving:
    case TournamentCupWin:
    case BlendTreeFastTurnBackwards:
        return true;
    default:
        return false;
    }
}

/// Straight back there are two clips, one to each side: no flickering between them.
float KeepSideOfBackwardRun(MovementState state, float previous, float direction)
{
    bool isShuffle = state == MovementState::Shuffle || state == MovementState::ShuffleWide;
    constexpr float band = 7.0f / 360.0f;
    bool isNear = std::fabs(previous - 0.5f) < band && std::fabs(direction - 0.5f) < band;
    bool isOtherSide = (previous < 0.5f) != (direction < 0.5f);
    return isOtherSide && (state == MovementState::TurnSprint_NoJump || (isShuffle && isNear)) ? previous : direction;
}

std::shared_ptr<AdjustmentParametrs> AdjustmentOf(const std::shared_ptr<AnimatedMotion>& motion)
{
    return motion ? motion->MotionParametrs.MotionCategories.AdjustmentParametrs : nullptr;
}

} // namespace

AnimatedMovementSystem::AnimatedMovementSystem() = default;
AnimatedMovementSystem::~AnimatedMovementSystem() = default;

void AnimatedMovementSystem::Init(Character& character)
{
    CharacterMotion::Init(character);
    _statePlayer = std::make_unique<MovementStatePlayer>(character);
    _motionCycle = std::make_unique<Kestrune::MotionCycleController>(*this, character);
    _shots = std::make_unique<ShotPlayer>(*this, character);
    _aftermath = std::make_unique<MotionAftermath>(*this, character);
    _splitStep = std::make_unique<SplitStepTiming>(*this);
    _characterIK = std::make_unique<CharacterIKController>(character);
    _characterHeadIK = std::make_unique<HeadIKController>(character);
    _preparation = std::make_unique<ShotPreparation>(character);
}

void AnimatedMovementSystem::Enabled()
{
    CharacterMotion::Enabled();
    AnimationCustomTables::TryInitAnimationCustomTables();
    Listen(_character->EndHitAnimation_E, &AnimatedMovementSystem::OnEndHitAnimation);
    Listen(_character->ShotAnimationImpact_E, &AnimatedMovementSystem::OnShotAnimationImpact);
    Listen(_character->AnimatorMove_E, &AnimatedMovementSystem::OnAnimatorMove);
    Listen(Ball::BallGoingToOut_E, &AnimatedMovementSystem::OnBallGoingOut);
    Listen(Ball::BallReturnShotTime_E, &AnimatedMovementSystem::OnBallReturnShotTime);
    Listen(Judge::MatchStarted, &AnimatedMovementSystem::OnMatchStart);
    Listen(AnimationCrossfade_E, &AnimatedMovementSystem::OnCrossfade);
}

// Moving.

Routine AnimatedMovementSystem::Move(MoveParams request)
{
    PrepareMove(request);
    std::shared_ptr<AnimatedMotion> motion;
    {
        MotionSituation now = _motionCycle->Situation();
        motion = MotionPlanner(now).BeginMotion(request);
    }
    if (request.Type == CycleStates::PreServe) {
        co_await ShowEmotion(*motion);
    }
    MotionSituation now = _motionCycle->Situation();
    MotionPlanner(now).CompleteMotion(*motion);

    const auto& adjustment = request.AdjustmentParametrs;
    AdjustmentPoint* point = adjustment ? adjustment->AdjustmentPoint.get() : nullptr;
    bool isMissed = motion->MotionParametrs.IsDisapointmentMotion || motion->IsDisapointmentWithRun;
    if (point && point->AnimatedMotion && !point->IsFailsaveShotPoint && !isMissed && request.HaveTimeForMotion) {
        // What was planned when the point was chosen is what its time was computed with.
        motion = std::exchange(point->AnimatedMotion, nullptr);
        motion->MotionParametrs.MotionCategories.AdjustmentParametrs = adjustment;
    }
    DebugRecordingInfo& told = _character->GameBehaviour().DebugRecordingInfoValue;
    told.ExecuteMotion = true;
    told.IsStopFromSprint = motion->IsStopFromSprintMotion();
    _motionCycle->ExecuteMotion(motion, request);
    CancelAutoadjustmentDelay();
    CharacterMoveTo_E.Invoke({CourtSide(), request, *motion});
}

void AnimatedMovementSystem::PrepareMove(MoveParams& request)
{
    SetExecutedMovePoint(MovePoint{request.TargetPos, request.Type, request.IsFastMotion}, &request);
    SetNextMovePoint(std::nullopt);
    _statePlayer->SetRelaxedHeadPose(false);
    if (request.Type == CycleStates::Ready || request.Type == CycleStates::Shot) {
        request.Type = CycleStates::Recover;
    }
    if (!request.IsAutoadjustment()) {
        // It may have waited for long.
        request.MoveTime = CalcRecoveryMoveTime(request.TargetPos, request.IsFastMotion, request.IsContinuesMotion);
        return;
    }
    const AdjustmentPoint& point = *request.AdjustmentParametrs->AdjustmentPoint;
    request.Type = CycleStates::Response;
    request.MoveTime = point.MoveTime;
    request.HaveTimeForMotion = IsAlwaysInTime() || point.IsReachableInTimeSpan(AdjustmentTimeSpanTypes::Perfect) ||
                                point.IsReachableInTimeSpan(AdjustmentTimeSpanTypes::Barely);
}

Routine AnimatedMovementSystem::ShowEmotion(AnimatedMotion& motion)
{
    MovementState emotion;
    {
        MotionSituation now = _motionCycle->Situation();
        emotion = AfterpointPlanner(*_character, now).AddAfterpointEmotionAnimation(motion);
    }
    if (_motionCycle->PreviousMotion() && CurrentMovementState() == MovementState::Disapointment) {
        if (emotion == MovementState::Relaxed_2) {
            co_await FixedWaitForSeconds(2.4f - SecondsInState());
        }
    } else if (motion.MotionParametrs.MotionCategories.PreviousMovementState == MovementState::StopFromSprint) {
        co_await FixedWaitForSeconds(0.8f);
    }
    if (emotion != MovementState::None && Animator().IsInTransition()) {
        co_await FixedWaitForSeconds(0.32f);
    }
    MotionSituation now = _motionCycle->Situation();
    AfterpointPlanner(*_character, now).AddAfterpointMoveAnimation(motion);
}

void AnimatedMovementSystem::UpdateCurrentMotionPosition(Vector3 position)
{
    if (!CorrectAndCheckAvaliabilityOfMovePosition(position, true)) {
        return;
    }
    if (_executedMovePoint) {
        _executedMovePoint->Position = position;
    }
    if (const auto& motion = CurrentMotion()) {
        motion->MotionParametrs.UpdateTargetPos(position, _character->RootTransform().Position());
    }
}

void AnimatedMovementSystem::StopAndSetPosition(Vector3 position, bool isUpdateAnimation)
{
    CharacterMotion::StopAndSetPosition(position, isUpdateAnimation);
    SetMovePoints(std::nullopt, std::nullopt);
    _isDisapointmentTurned = false;
    _shots->OnShotEnd();
    if (isUpdateAnimation) {
        _motionCycle->SetCurrentMovementState(MovementState::Ready);
        _statePlayer->CrossFadeToMovementState(MovementState::Ready, 0.0f);
    }
    _motionCycle->StopMotion();
    SetPosition(position);
    ResetCharacterRotation();
}

void AnimatedMovementSystem::Reset()
{
    _motionDirection = 0.0f;
    _motionCycle->Reset();
    _statePlayer->SetCommonReadyStance();
    _statePlayer->Reset();
}

// Every fixed step.

void AnimatedMovementSystem::FixedStep()
{
    CharacterMotion::FixedStep();
    if (!IsGameMotionMode()) {
        return;
    }
    UpdateCharacterDirection();
    _playbackSpeed = PlaybackSpeed();
    Animator().SetFloat(Parameters::Speed, _playbackSpeed);
    Animator().SetFloat(Parameters::Ready, static_cast<float>(_statePlayer->ReadyStance()));
    _statePlayer->FixedStep();
    _characterIK->FixedUpdateCallBack();
    _characterHeadIK->FixedUpdateCallback();
    _preparation->FixedUpdateCallback();
    _motionCycle->FixedStep();
    _shots->FixedStep();
    _splitStep->FixedStep();
    StandWhenOpponentsDeviceIsSilent();
}

void AnimatedMovementSystem::UpdateCharacterDirection()
{
    float previous = std::exchange(_motionDirection, _motionCycle->AngleToTargetPos());
    MovementState state = CurrentMovementState();
    if (!_isDisapointmentTurned && state == MovementState::Disapointment && !Animator().IsInTransition()) {
        TurnBackwardsDisapointment();
    }
    const auto& motion = CurrentMotion();
    AnimatedMotionPart* part = motion ? motion->ExecutedMotionPart() : nullptr;
    bool isConstant = part && part->IsConstantDirection;
    if (HasCustomDirection(state) || isConstant) {
        if (!part || (state == MovementState::Disapointment && _isDisapointmentTurned)) {
            return;
        }
        const MotionParametrs& parameters = motion->MotionParametrs;
        float direction = part->UsePreviousMotionDirection ? parameters.MotionCategories.PreviousDirection
                                                           : parameters.MotionCategories.TargetDirection;
        if (parameters.IsMotionWithCorrectedDirection) {
            direction = AnimationUtils::RecalculateDirectionAccordingToBodyOrientation(
                parameters.MotionStartBodyOrientation, direction);
        }
        bool isStop = state == MovementState::StopFromSprint || state == MovementState::Disapointment;
        bool isSteered =
            isConstant && state != MovementState::StopFromSprint && state != MovementState::BlendTreeFastTurnBackwards;
        Animator().SetFloat(isSteered ? Parameters::Direction
                            : isStop  ? Parameters::DirectionDisapointment
                                      : Parameters::DirectionDiscrete,
                            direction);
        return;
    }

    if (motion) {
        if (motion->AngleBlender && !motion->AngleBlender->IsBlendComplete()) {
            _motionDirection = motion->AngleBlender->GetNextAngle();
        } else if (part && part->AngleBlender && !part->AngleBlender->IsBlendComplete()) {
            _motionDirection = part->AngleBlender->GetNextAngle();
        }
        if (motion->MotionParametrs.IsMotionWithCorrectedDirection) {
            _motionDirection = AnimationUtils::RecalculateDirectionAccordingToBodyOrientation(
                motion->MotionParametrs.MotionStartBodyOrientation, _motionDirection);
        }
    }
    _motionDirection = KeepSideOfBackwardRun(state, previous, _motionDirection);
    Animator().SetFloat(Parameters::Direction, _motionDirection);
}

float AnimatedMovementSystem::PlaybackSpeed()
{
    const auto& motion = CurrentMotion();
    const AnimatedMotionPart* part = motion ? motion->ExecutedMotionPart() : nullptr;
    MovementState state = CurrentMovementState();
    CycleStates cycle = _motionCycle->CurrentCycleState;
    _playback = {};
    if (!part || state == MovementState::Walk || (cycle != CycleStates::Response && cycle != CycleStates::Recover)) {
        _help = 0.0f;
        return 1.0f;
    }
    const StateInfo_DirectionalSpeed* info = part->MovementStateInfo;
    if (!info) {
        _help = 0.0f;
        return 1.0f;
    }
    float direction = _motionCycle->AngleToTargetPos();
    float tableSpeed = info->GetSpeedInDirectionInterpolated(direction);
    float ownSpeed = CharacterSpeed(motion->UseBoostSpeedModify);
    float limit = motion->IsClampWithCharacterSpeed ? ownSpeed : std::max(ownSpeed, part->DesiredSpeed);
    const MotionParametrs& parameters = motion->MotionParametrs;
    bool isTimed = parameters.HaveTimeForMotion && !parameters.MotionCategories.IsContinuesMotion;
    // A slow start may be made up for, a little.
    float speed = isTimed ? std::min(motion->GetSpeedToArriveInTime(_motionCycle->Coasting()), limit * 1.25f)
                          : std::min(part->DesiredSpeed, limit);
    float pace = part->AccelerationCurve ? part->AccelerationCurve->Evaluate(part->Duration) : 1.0f;
    float playback = speed / tableSpeed * pace;
    _playback = {playback, info->MaxAcceleration, pace, tableSpeed * playback};

    // Legs that would whirl get help: the body is carried for the rest.
    struct Help
    {
        float fromPlayback, atMost;
    };
    Help help = state == MovementState::ShuffleWide ? Help{1.3f, 1.7f}
                : state == MovementState::Sprint    ? Help{1.1f, 2.5f}
                                                    : Help{100.0f, 0.0f};
    float excess = Clamp(playback - help.fromPlayback, 0.0f, help.atMost / tableSpeed);
    playback -= excess;
    constexpr float acceleration = 40.0f; // metres a second, each second
    _help = MoveTowards(_help, tableSpeed * excess, acceleration * Time::FixedDeltaTime());
    _character->Body()->IKExecutor().MovementAdditionalRootmotion =
        AnimationUtils::TennisDirectionToNormalizedVector(CourtSide(), direction) * _help;
    if (!part->AccelerationCurve) {
        bool isUnlimited = motion->MotionParametrs.IsFailSaveMotion && state == MovementState::ShuffleWide;
        playback = std::clamp(playback, 1.0f, isUnlimited ? 10.0f : std::max(info->MaxAcceleration, 1.0f));
    }
    return state == MovementState::Sprint ? std::max(playback, 0.5f) : playback;
}

void AnimatedMovementSystem::TurnBackwardsDisapointment()
{
    float direction = Animator().Float(Parameters::DirectionDisapointment);
    if (direction < 0.3125f || direction > 0.6875f) {
        return;
    }
    _isDisapointmentTurned = true;
    // The clip has turned the body; from here on the root is turned instead, so that what follows starts from there.
    Vector3 forward = Animator().ClipBone(HumanBone::Hips).rotation * Vector3::Forward();
    forward.y = 0.0f;
    _character->RootTransform().SetRotation(Quaternion::LookRotation(-forward));
    Animator().SetFloat(Parameters::DirectionDisapointment, AnimationUtils::InvertDirection(direction));
    _statePlayer->CrossfadeToAnimationState(
        {.CourtSide = CourtSide(),
         .StateNameHash = AnimationUtils::MovementStateToNameHash(MovementState::Disapointment),
         .TransitionOffset = Animator().CurrentState().normalizedTime,
         .IsNeedAfterTranistionUpdate = true});
}

void AnimatedMovementSystem::StartDisapointment(float direction)
{
    _isDisapointmentTurned = false;
    Animator().SetFloat(Parameters::DirectionDisapointment, direction);
}

void AnimatedMovementSystem::OnMatchStart()
{
    _statePlayer->AnimationStatistics.OnMatchStart();
}

void AnimatedMovementSystem::OnCrossfade(const AnimationTransition& transition)
{
    if (transition.CourtSide == CourtSide()) {
        _characterHeadIK->OnCrossfade(transition.StateNameHash);
    }
}

void AnimatedMovementSystem::OnAnimatorMove()
{
    SceneTransform& root = _character->RootTransform();
    Vector3 position = root.Position();
    Judge* judge = Grid::JDG();
    if (judge && judge->IsMatchPlaying() && std::fabs(position.z) < ClosestToNet) {
        if (!std::exchange(_isNetCrossingReported, true)) {
            Grid::BugReporter().SendAutoReport(
                "Character Cross Net", Format("Character: {0}\nMovement: {1}", CourtSide(), CurrentMovementState()));
        }
        root.SetPosition({position.x, position.y, _previousPosition.z});
    }
    _previousPosition = root.Position();
}

/// A message that never came must not leave the opponent frozen at the end of an animation.
void AnimatedMovementSystem::StandWhenOpponentsDeviceIsSilent()
{
    if (!IsNetworked() || Animator().IsInTransition()) {
        return;
    }
    AnimatorStateInfo state = Animator().CurrentState();
    if (!state.isLooping && state.normalizedTime > 1.0f &&
        state.nameHash != AnimationUtils::MovementStateToNameHash(MovementState::Ready)) {
        _statePlayer->CrossFadeToMovementState(MovementState::Ready, 0.1f);
        _motionCycle->CurrentCycleState = CycleStates::Ready;
    }
}

// From part to part, and the end.

void AnimatedMovementSystem::OnMovementStateChange(const AnimatedMotionPart& part, MovementState previous,
                                                   float direction)
{
    if (previous == MovementState::WinShotForehand || previous == MovementState::WinShotBackhand) {
        SetFistPoseToLeftHand(false);
    }
    if (part.MovementState == MovementState::Disapointment) {
        _motionDirection = _motionCycle->AngleToTargetPos();
        StartDisapointment(_motionDirection);
        const Judge* judge = Grid::JDG();
        bool hasWon = judge && judge->MatchStatistics() && judge->MatchStatistics()->LastGoalSide == CourtSide();
        _statePlayer->SetRelaxedHeadPose(hasWon);
    }
    _statePlayer->CrossFadeToPart(part, previous, direction, _motionCycle->CurrentCycleState == CycleStates::Recover);
}

void AnimatedMovementSystem::OnMotionEnd(const MotionEndParams& end)
{
    _motionTimeError = end.MotionTimeError;
    _shots->CancelDelay();
    InvokeMotionEndCallback();
    SetFistPoseToLeftHand(false);
    _statePlayer->SetRelaxedHeadPose(false);
    const std::shared_ptr<AnimatedMotion>& motion = PreviousMotion();
    if (!end.IsShotMotion && motion && motion->MotionParametrs.MotionCategories.IsContinuesMotion &&
        IsBottom(CourtSide())) {
        IsContinuesMotionEndedOnCurrentFrame = true;
    }
    SetExecutedMovePoint(std::nullopt);

    Judge* judge = Grid::JDG();
    auto adjustment = GetPreviousAdjustmentParametrs();
    bool isBeforeShot = !end.IsShotMotion && !end.IsMotionCanceled && adjustment &&
                        motion->MotionParametrs.HaveTimeForMotion && (!judge || judge->IsMatchPlaying());
    if (isBeforeShot) {
        _shots->OnRunEnd(adjustment, end.MotionTimeError);
    }
    if (!isBeforeShot || _shots->DelayedAdjustmentParametrs()) {
        _aftermath->TakeStance();
        _aftermath->Play(end);
    }
    if (!isBeforeShot && (!judge || !judge->IsMatchEndTransition())) {
        LeaveNetBuffer();
    }
    Vector3 position = _character->RootTransform().Position();
    SetPosition({position.x, 0.0f, position.z});
    MotionEnd_E.Invoke({end, CourtSide(), motion, isBeforeShot, *_character});
}

void AnimatedMovementSystem::LeaveNetBuffer()
{
    const CourtAreas* court = CourtAreas::Current();
    Vector3 position = _character->RootTransform().Position();
    auto isInBuffer = [court](Vector3 point) { return court && court->NetBufferArea.Contains(point); };
    if (isInBuffer(position) && (!NextMovePoint() || isInBuffer(NextMovePoint()->Position))) {
        SetMovePoint(CorrectPointWithNetBuffer(position, 0.5f));
    }
}

// Shots.

void AnimatedMovementSystem::OnEndHitAnimation()
{
    if (!_shots->HoldForBall()) {
        OnShotAnimationEnd();
    }
}

void AnimatedMovementSystem::OnShotAnimationEnd()
{
    CharacterMotion::OnShotAnimationEnd();
    _characterIK->OnShotAnimationEnd();
    _shots->OnShotEnd();
    OnMotionEnd({.IsShotMotion = true});
    ShotAnimationEnd_E.Invoke({CourtSide(), false, _character->RootTransform().Position()});
}

bool AnimatedMovementSystem::IsDelayNextMotionDueCurrentAnimation() const
{
    const ShotAnimationTuning& tuning = ShotAnimationTuning::Instance();
    float hold = 0.0f;
    switch (CurrentMovementState()) {
    case MovementState::LoseShotForehand:
    case MovementState::LoseShotBackhand:
        hold = 3.0f;
        break;
    case MovementState::MissServeForehand:
        hold = tuning.MissShotForehandAnimationDuration;
        break;
    case MovementState::MissServeBackhand:
        hold = tuning.MissShotBackhandAnimationDuration;
        break;
    case MovementState::VeryDifficultBackhandWithSprintDissapapointment:
        hold = 2.0f;
        break;
    case MovementState::VeryDifficultForehandWithSprintDissapapointment:
        hold = 1.1f;
        break;
    case MovementState::Disapointment:
        hold = 1.8f;
        break;
    default:
        return false;
    }
    return Animator().IsInTransition() || SecondsInState() <= hold;
}

float AnimatedMovementSystem::SecondsInState() const
{
    AnimatorStateInfo state = Animator().CurrentState();
    return state.normalizedTime * state.length / state.speed;
}

float AnimatedMovementSystem::GetCurrentRemainAnimationTime() const
{
    return std::max(AnimationCustomTables::GetShotAnimationHitEndEventTime(CurrentMovementState()) - SecondsInState(),
                    0.0f);
}

void AnimatedMovementSystem::OnShotAnimationImpact()
{
    _shots->OnImpact();
}
void AnimatedMovementSystem::OnServeTossStart()
{
    _statePlayer->CrossFadeToMovementState(MovementState::Toss, 0.1f);
}
void AnimatedMovementSystem::OnServeTossEnd()
{
    _statePlayer->CrossFadeToMovementState(MovementState::Ready, 0.3f);
}

// Questions.

Animator& AnimatedMovementSystem::Animator() const
{
    return _character->Body()->Animator();
}
MovementState AnimatedMovementSystem::CurrentMovementState() const
{
    return _motionCycle->CurrentMovementState();
}
const std::shared_ptr<AnimatedMotion>& AnimatedMovementSystem::CurrentMotion() const
{
    return _motionCycle->CurrentMotion();
}
const std::shared_ptr<AnimatedMotion>& AnimatedMovementSystem::PreviousMotion() const
{
    return _motionCycle->PreviousMotion();
}
bool AnimatedMovementSystem::IsHitAnimation() const
{
    return _motionCycle->CurrentCycleState == CycleStates::Shot;
}
bool AnimatedMovementSystem::IsIdleAnimation() const
{
    return _motionCycle->CurrentCycleState == CycleStates::Ready;
}
bool AnimatedMovementSystem::IsAfterShotImpactPhase() const
{
    return _shots->IsAfterShotImpactPhase();
}
MovementState AnimatedMovementSystem::LastShotMovement() const
{
    return _shots->LastShotMovement();
}
bool AnimatedMovementSystem::IsSliced() const
{
    return _shots->IsSliced();
}
void AnimatedMovementSystem::SliceBlend(ShotHandTypes hand)
{
    _shots->SliceBlend(hand);
}
void AnimatedMovementSystem::CancelAutoadjustmentDelay()
{
    _shots->CancelDelay();
}
void AnimatedMovementSystem::SetFistPoseToLeftHand(bool isOn)
{
    _statePlayer->SetFistPoseToLeftHand(isOn);
}
void AnimatedMovementSystem::PlayReturnShot(const std::shared_ptr<AdjustmentParametrs>& adjustment)
{
    _shots->PlayReturnShot(adjustment);
}
void AnimatedMovementSystem::PlayReturnShot(ShotTypes shotType)
{
    _shots->PlayReturnShot(shotType);
}

void AnimatedMovementSystem::PlayServeShotAnimation(bool isBounceBall, bool isHitOnly, bool isOverhead,
                                                    bool isAlternativeBounce)
{
    _shots->PlayServeShotAnimation(isBounceBall, isHitOnly, isOverhead, isAlternativeBounce);
}

void AnimatedMovementSystem::CrossfadeToAnimationState(const AnimationTransition& transition, int layer)
{
    _statePlayer->CrossfadeToAnimationState(transition, layer);
}

bool AnimatedMovementSystem::IsContinuesMotionInExecution() const
{
    return CurrentMotion() && CurrentMotion()->MotionParametrs.MotionCategories.IsContinuesMotion;
}

std::shared_ptr<AdjustmentParametrs> AnimatedMovementSystem::GetExecutedOrDelayedOrQueuedAdjustmentParametrs() const
{
    if (auto executed = AdjustmentOf(CurrentMotion())) {
        return executed;
    }
    if (const auto& delayed = _shots->DelayedAdjustmentParametrs()) {
        return delayed;
    }
    return QueueMoveParams() ? QueueMoveParams()->AdjustmentParametrs : nullptr;
}

std::shared_ptr<AdjustmentParametrs> AnimatedMovementSystem::GetPreviousAdjustmentParametrs() const
{
    return AdjustmentOf(PreviousMotion());
}

} // namespace Orvanne::Kestrune
