#include "game/match/characters/ReturnShot.h"

#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/adjustment/IAdjustmentExchange.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/ShotTable.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

// Seconds before the ball arrives.
constexpr float TimeToPrepare = 0.1f;
constexpr float TimeToStrike = 0.02f;

/// Balls farther than this from its body are out of the computer player's reach: across and along the court.
constexpr float ReachX = 2.5f;
constexpr float ReachZ = 4.0f;

/// How wide the rim of the shot circle is that slow shots land on.
constexpr float RingWidth = 0.3f;
/// As far inside the lines are shots kept that may not miss.
constexpr float NeverMissMargin = 0.1f;

bool IsWithin(Vector3 distance, float x, float z)
{
    return std::fabs(distance.x) <= x && std::fabs(distance.z) <= z;
}

/// 0 when the ball goes on in its direction, 1 when it goes straight back.
float CalcDirectionChangeAmount(const HitInfo& incoming, Vector3 start, Vector3 target)
{
    return Angle(target - start, incoming.TargetPos - incoming.StartPos) / 180.0f;
}

} // namespace

void ReturnShot::OnBallOutOfGame()
{
    if (std::exchange(_isTryingLate, false)) {
        constexpr const char* subject = "Missed last autoadjustment strike. Unuccess";
        Grid::BugReporter().SendAutoReport(subject, subject);
    }
}

void ReturnShot::Reset()
{
    _prepared = nullptr;
    _hasMissed = _isTryingLate = false;
    _missDistance = std::numeric_limits<float>::infinity();
}

void ReturnShot::FixedStep()
{
    if (_character.AnimatedMovementSystem().IsHitAnimation()) {
        _lastSwingTime = Time::FixedNow();
    }
    Ball* ball = Grid::BM()->CurrentBall();
    if (!ball) {
        return;
    }
    if (_character.AnimatedMovementSystem().IsNetAgent()) {
        return AwaitRemote();
    }
    if (IsTimeToPrepare()) {
        Prepare();
    }
    if (_prepared && ball->TimeToReturnHit() <= TimeToStrike) {
        if (_behaviour.IsBottomPlayer() ||
            IsWithin(ball->Position() - _character.RootTransform().Position(), ReachX, ReachZ)) {
            Strike();
        } else {
            _prepared = nullptr;
            _hasMissed = true;
            _missDistance = FromRacket(ball->Position()).Length();
        }
    } else if (_hasMissed) {
        TryLateStrike();
    }
}

void ReturnShot::AwaitRemote()
{
    const Ball& ball = *Grid::BM()->CurrentBall();
    if (!ball.HitInfo() || ball.HitInfo()->ShotFromCourtSide == _behaviour.CharacterCourtSide() || ball.IsScored()) {
        return;
    }
    auto isThere = [&](Vector3 place) {
        float next = ball.Position().z + ball.GeometricInfo().velocity.z * Time::FixedDeltaTime();
        return _behaviour.IsTopPlayer() ? next >= place.z : next <= place.z;
    };
    const RemoteAdjustmentParams& told = _character.Object().Get<CharacterAutoAdjustment>()->RemoteAdjustmentParamsData;
    if (_prepared) {
        if (!isThere(_prepared->StartPos())) {
            return;
        }
        if (IsOnWay(_prepared->StartPos())) {
            Strike();
        } else {
            _prepared = nullptr; // nobody has hit this ball there, whatever his device says
            Grid::BM()->SetReceivedStatusForPVPBall(true);
        }
    } else if (told.IsReachable && isThere(told.BallReturnPos) && !ball.IsBallFlyingOutOrHittingNet()) {
        IAdjustmentExchange::Current().PauseUntilAdjustment("Game paused awaiting shot params");
    }
}

bool ReturnShot::IsOnWay(Vector3 place) const
{
    constexpr float tolerance = 1.0f;
    const GeometricInfo& ball = Grid::BM()->CurrentBall()->GeometricInfo();
    float since = ball.velocity.z != 0.0f ? (ball.position.z - place.z) / ball.velocity.z : 0.0f;
    return std::fabs(ball.position.x - ball.velocity.x * since - place.x) <= tolerance;
}

bool ReturnShot::IsTimeToPrepare() const
{
    const Ball& ball = *Grid::BM()->CurrentBall();
    const auto& plan = ball.AdjustmentParameters();
    return _behaviour.IsExecuteShots && !ball.IsScored() && plan && plan->AdjustmentPoint &&
           plan->AdjustmentPoint->IsReachableForHit() && !plan->AdjustmentPoint->IsSendedToStrike &&
           ball.TimeToReturnHit() <= TimeToPrepare && !ball.IsBallFlyingOutOrHittingNet() &&
           ball.BallCourtSide() == _behaviour.CharacterCourtSide() &&
           ball.HitInfo()->ShotFromCourtSide == Invert(_behaviour.CharacterCourtSide());
}

void ReturnShot::Prepare()
{
    Ball& ball = *Grid::BM()->CurrentBall();
    ball.AdjustmentParameters()->AdjustmentPoint->IsSendedToStrike = true;
    CharacterCommander* commander = _character.Commander();
    if (!_behaviour.NextShotPoint() && commander) {
        commander->ProvideShotPoint(Time::FixedNow() - _behaviour._lastHitTime);
    }
    if (_behaviour.NextShotPoint()) {
        _prepared = ReturnHit(ball.AdjustmentParameters()->AdjustmentPoint->BallReturnPos);
        CharacterGameBehaviour::StrikePrepared_E.Invoke(*_prepared);
    } else {
        _behaviour.IsMissingShotPointAtBallReturn = true;
        CharacterGameBehaviour::BallMissed.Invoke(ball);
    }
}

std::shared_ptr<StrikeHitParameters> ReturnShot::ReturnHit(Vector3 start)
{
    const Ball& ball = *Grid::BM()->CurrentBall();
    const HitInfo& incoming = *ball.HitInfo();
    AnimatedMovementSystem& movement = _character.AnimatedMovementSystem();
    RandomGenerator& random = Grid::GameplayRandomGenerator();
    ShotPoint& point = *_behaviour.NextShotPoint();
    int drawsBefore = random.Iteration();

    if (ball.AfterBounceCustomHitHeight()) {
        start.y = *ball.AfterBounceCustomHitHeight();
    }
    if (ShotAnimation::Of(movement.CurrentMovementState()).Is(Shot::Overhead)) {
        point.ShotType = ShotTypes::Smash;
    }
    const auto* adjustment = _character.Object().Get<CharacterAutoAdjustment>();
    if (adjustment && adjustment->CustomAdjustmentShotType == AdjustmentShotTypes::Lob) {
        point.ShotType = ShotTypes::Lob;
    }
    bool isPowerShot = false;
    float power = _behaviour.CustomPowerModifier.value_or(CalcPower(ball, isPowerShot));
    point.ShotType = _behaviour.CustomShotType.value_or(point.ShotType);

    bool isVolley = point.ShotType == ShotTypes::Volley || point.ShotType == ShotTypes::QuickVolley;
    bool isVolleyBoost = isVolley && _character.VolleyBoostIsActive();
    bool wasMissForced = _behaviour.ForceShotCircleMissOnNextOpportunity;
    Target target = CalcActualTarget(start, false, isVolleyBoost);

    const V2_PhysicsBallMotionModel& model = Grid::BM()->Model();
    ShotCircle& circle = _behaviour.ShotCircle();
    auto hit = std::make_shared<HitInfo>();
    hit->StartPos = start;
    hit->ShotType = point.ShotType;
    hit->HandType = movement.GetShotHandType(ball.Position());
    hit->Power = power;
    hit->IsPowerShot = isPowerShot;
    hit->ShotFromCourtSide = _behaviour.CharacterCourtSide();
    hit->Character = _character;
    hit->LastGeometricBallInfo = ball.GeometricInfo();
    hit->IncomingShotType = incoming.ShotType;
    hit->IncomingShotTiming = incoming.ShotTiming;
    hit->ShotCircleRadius = circle.ShotCircleRadius();
    hit->ShotCirclePosition = point.PlannedPosition;
    hit->RandomGeneratorIteration = drawsBefore;
    hit->ShotTiming = point.ShotPointTiming;
    hit->InputType = point.InputType;
    hit->MissProbability = circle.CalcMissProbability(
        point.PlannedPosition, Grid::JDG()->GetTargetShotArea(_behaviour.CharacterCourtSide(), false));
    hit->RacketPosition = _character.RacketCenter();
    hit->IsNeverMiss = bool(_behaviour.IsNeverMiss);
    hit->SyntheticBallSpeedModifier = model.Parameters().SyntheticBallSpeedModifier;
    if (point.ShotType != ShotTypes::Serve && _behaviour.IsShotForDrpoShotBoost(target.position)) {
        hit->IsWeakBounce = true;
        _character.BoostWorked_E.Invoke(false);
    }
    auto aim = [&] {
        hit->NetHitCoeff = target.netCorrection;
        hit->IsShotCircleOutOfTargetArea = target.isCircleOutOfArea;
        hit->ShotDirectionChangeAmount = CalcDirectionChangeAmount(incoming, start, target.position);
        hit->NormalRandomValue = random.GetRandomValue();
        hit->AimAt(target.position);
    };
    aim();

    float missingSpeed = 0.0f;
    bool isTooFar = model.IsShotNeedSpeedModification(*hit, _character.Skills(), target.position, missingSpeed);
    bool isReaimed =
        isTooFar && _behaviour.IsUseShotCircle && wasMissForced == _behaviour.ForceShotCircleMissOnNextOpportunity;
    if (isReaimed) {
        target = CalcActualTarget(start, true, isVolleyBoost);
        aim();
    }
    if (isTooFar && ball.BallBounceCount() == 0) {
        // A volley too weak for its way flies slower instead of farther than the player can hit.
        float slowest = model.Parameters().MinVolleySyntheticBallSpeedModifier;
        hit->SyntheticBallSpeedModifier =
            isReaimed ? slowest
                      : std::max(hit->SyntheticBallSpeedModifier * hit->DesiredSpeed / hit->ClampedSpeed, slowest);
    }
    return std::make_shared<StrikeHitParameters>(std::move(hit),
                                                 _behaviour.IsUseShotCircle && circle.IsModifiedWithStamina());
}

float ReturnShot::CalcPower(const Ball& ball, bool& isPowerShot)
{
    const AdjustmentParametrs& plan = *ball.AdjustmentParameters();
    const ShotPoint& point = *_behaviour.NextShotPoint();
    PowerShotController& powerShot = _behaviour.PowerShotController();
    bool isEasy = plan.BallShotDifficulty == BallShotDifficultType::None;

    float modifier = plan.AdvancedShotPowerModifier;
    if (powerShot.IsAllwaysActive || (isEasy && powerShot.State() == PowerShotStates::Activated)) {
        isPowerShot = powerShot.TryUsePowerShot(modifier, Grid::GameplayRandomGenerator().GetRandomValue());
    }
    if (isEasy && point.IsPerfectSwipe()) {
        isPowerShot = true;
        return point.Power;
    }
    switch (plan.BallShotDifficulty) {
    case BallShotDifficultType::IsDiveShot:
    case BallShotDifficultType::isVeryDifficultWithSprintShot:
        return modifier * point.Power * 0.7f;
    case BallShotDifficultType::IsVeryDifficultVolley:
        return modifier * point.Power * 0.4f;
    case BallShotDifficultType::None:
        break;
    }
    return modifier * point.Power;
}

ReturnShot::Target ReturnShot::CalcActualTarget(Vector3 start, bool isOnRing, bool isVolleyBoost)
{
    const ShotPoint& point = *_behaviour.NextShotPoint();
    Vector3 planned = point.PlannedPosition;
    ShotCircle& circle = _behaviour.ShotCircle();
    Target target;
    target.position = planned;
    if (_behaviour.IsUseShotCircle) {
        circle.StopShrinking();
        target.position = isOnRing ? circle.GetrandomPosInShotCircleRing(planned, start, RingWidth)
                                   : circle.GetRandomPosInShotCirle(planned);
    }
    target.position = _behaviour.CorrectShotPointWithNetBuffer(target.position, target.netCorrection);
    if (isVolleyBoost) {
        target.netCorrection = 0.0f;
    }
    if (_behaviour.IsNeverMiss) {
        const Area& half = CourtAreas::Current()->GetAreaByCourtSide(Invert(_behaviour.CharacterCourtSide()));
        if (half.IsContainsInAreaBox(planned, circle.ShotCircleRadius())) {
            target.position = half.ClampPoint(target.position, NeverMissMargin);
        }
    }
    bool isWorn = _behaviour.StaminaController().LongRallyFactor() > 1.0f;
    if (point.IsPerfectSwipe() && !isWorn && !IBallMatch::Current().PerfectSwipeCanMiss()) {
        target.position = MirrorIfOutOfArea(planned, target.position);
    }
    Vector3 outside;
    target.isCircleOutOfArea = circle.IsShotCircleOutOfAreaBox(planned, _behaviour.TargetShotArea(), outside);
    if (_behaviour.ForceShotCircleMissOnNextOpportunity && target.isCircleOutOfArea &&
        _behaviour.IsShotPointCanMissButStillInCourt(planned, point.ShotPointTiming)) {
        target.position = outside;
        _behaviour.ForceShotCircleMissOnNextOpportunity = false;
    }
    target.position = {Clamp(target.position.x, -8.0f, 8.0f), 0.0f, Clamp(target.position.z, -20.0f, 20.0f)};
    return target;
}

/// A perfect swipe doesn't miss: what the circle took out comes back in on the other side of the aim.
Vector3 ReturnShot::MirrorIfOutOfArea(Vector3 planned, Vector3 target) const
{
    const Area& area = Grid::JDG()->GetTargetShotArea(_behaviour.CharacterCourtSide(), false);
    if (!area.ContainsInProjection_X(target)) {
        target.x -= Sign(target.x) * 2.0f * std::fabs(planned.x - target.x);
    }
    if (!area.ContainsInProjection_Z(target)) {
        target.z -= Sign(target.z) * 2.0f * std::fabs(planned.z - target.z);
    }
    return target;
}

void ReturnShot::Strike()
{
    // The hit event clears it.
    std::shared_ptr<StrikeHitParameters> strike = std::exchange(_prepared, nullptr);
    Ball& ball = *Grid::BM()->CurrentBall();
    std::shared_ptr<AdjustmentPoint> meeting =
        ball.AdjustmentParameters() ? ball.AdjustmentParameters()->AdjustmentPoint : nullptr;
    _behaviour.Strike(*strike, false);
    if (meeting) { // the opponent's device may have been faster than this one's plan
        meeting->IsHited = true;
    }
    if (AnimatedMovementSystem& movement = _character.AnimatedMovementSystem(); !movement.IsHitAnimation()) {
        movement.OnShotAnimationEnd(); // no swing will tell it
    }
    ball.ResetAfterBounceCustomHitHeight();
    ReportFarContact(CharacterGameBehaviour::LastBallRacketDiff());
    ReportStandingHit();
    Judge::DebugRecord_E.Invoke(std::exchange(_behaviour.DebugRecordingInfoValue, {}));
}

/// Planned and played shots have come apart.
void ReturnShot::ReportFarContact(Vector3 difference) const
{
    std::string_view where;
    std::string text;
    if (std::fabs(difference.x) > 2.0f) {
        where = "X > 2f";
        text = Format("x: {0}", difference.x);
    } else if (std::fabs(difference.z) > 2.0f) {
        where = "Z > 2f";
        text = Format("Z error: {0}", difference.z);
    } else if (std::fabs(difference.y) > 1.4f) {
        where = "Y > 1.4f";
        text = Format("Y error: {0}", difference.y);
    } else {
        return;
    }
    Grid::BugReporter().SendAutoReport(Format("Ball Is Too Far From Racket {0}: {1}", where,
                                              _character.AnimatedMovementSystem().CurrentMovementState()),
                                       Format("{0}; is bottom player: {1}", text, _behaviour.IsBottomPlayer()), 1.0f);
}

/// The ball was sent back, but nobody swung at it.
void ReturnShot::ReportStandingHit() const
{
    constexpr float longAgo = 1.0f;
    const auto* adjustment = _character.Object().Get<CharacterAutoAdjustment>();
    bool isSentToBall = adjustment && adjustment->IsActiveAndEnabled();
    if (isSentToBall && Time::FixedNow() - _lastSwingTime > longAgo) {
        MovementState state = _character.AnimatedMovementSystem().CurrentMovementState();
        bool hasStopped = _behaviour.DebugRecordingInfoValue.IsStopFromSprint;
        Grid::BugReporter().SendAutoReport(
            state != MovementState::Ready ? "Not hit animation while return hit"
            : hasStopped                  ? "IsStopFromSprint. CurrentMovementState is ready"
                                          : "ReturnHit. CurrentMovementState is ready",
            Format("IsTopPlayer == {0}. state == {1}. LastBallRacketDiff == {2}, Score == {3}",
                   _behaviour.IsTopPlayer(), state, CharacterGameBehaviour::LastBallRacketDiff(), Grid::JDG()->Score()),
            1.0f);
    }
}

Vector3 ReturnShot::FromRacket(Vector3 position) const
{
    Vector3 racket = _character.RacketCenter();
    return {position.x - racket.x, 0.0f, position.z - racket.z};
}

void ReturnShot::TryLateStrike()
{
    const Ball& ball = *Grid::BM()->CurrentBall();
    GameStates state = _behaviour.GameState();
    bool isReturning = state == GameStates::PrepareReturnServe || state == GameStates::PrepareReturnShot;
    if (!isReturning || !_behaviour.NextShotPoint() || !ball.AdjustmentParameters() || ball.TimeToReturnHit() > 0.0f ||
        !_character.AnimatedMovementSystem().IsAfterShotImpactPhase()) {
        return;
    }
    _isTryingLate = true;
    Vector3 distance = FromRacket(ball.Position());
    bool isPassing = distance.Length() > std::exchange(_missDistance, distance.Length());
    if (IsWithin(distance, 0.3f, 0.3f) || (isPassing && IsWithin(distance, 0.5f, 0.7f))) {
        Grid::BugReporter().SendAutoReport("Missed last autoadjustment strike. Success",
                                           Format("Ball pos: {0}, calculated pos: {1}", ball.Position(),
                                                  ball.AdjustmentParameters()->AdjustmentPoint->BallReturnPos));
        _hasMissed = _isTryingLate = false;
        _prepared = ReturnHit(ball.Position());
        Strike();
    }
}

} // namespace Orvanne::Kestrune
