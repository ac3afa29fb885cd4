#include "game/match/adjustment/AdjustmentDecision.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Pooled.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/RandomGenerator.h"
#include "game/core/Vector3Utils.h"
#include "game/match/adjustment/LostBallReaction.h"
#include "game/match/ball/Ball.h"

namespace Orvanne::Kestrune {

AdjustmentDecision::AdjustmentDecision(const AdjustmentCalculationArgs& args, const Ball& ball,
                                       const ShotTypeSelector& selector, AdjustmentSituation& situation)
    : _args(args), _ball(ball), _points(args, *ball.Parametrs(), selector), _rules(_points, ball, situation),
      _situation(situation), _result(MakePooled<AdjustmentParametrs>())
{
    _result->AdvancedShotPowerModifier = 1.0f;
}

std::shared_ptr<AdjustmentParametrs> AdjustmentDecision::CalcAdjustmentParametrs(Vector3 forcedPosition)
{
    if (_ball.Parametrs()->IsInCurrentBounceNetHit()) {
        _situation.Add(_rules.GetNetHitAdjustmentPoint());
        Adopt(_situation.AdjustmentPoints.front());
        return _result;
    }

    Point volley = _rules.CalcDefaultVolleyAdjustmentPoint();
    if (volley) {
        _situation.Add(volley);
    }
    Point afterBounce = _rules.CalcDefaultAfterBounceAdjustmentPoint();
    _situation.Add(afterBounce);
    bool isVolleyPreferred = IsPreferred(volley, *afterBounce);
    Adopt(isVolleyPreferred ? volley : afterBounce);

    constexpr float generalShot = 1.7f;
    bool isSmashApplied = _ball.Parametrs()->summary(1.0f, 0).top.position.y > generalShot && AnswerHighBall();
    if (!isSmashApplied && !_result->AdjustmentPoint->IsComfortablyReachable()) {
        Adopt(_rules.CalcFailsaveAdjustmentPoint());
    }
    TryBarelyReachablePoint();
    TryPointOnTrajectory();

    if (_args.CustomAdjustmentShotType == AdjustmentShotTypes::Shot_BetweenTheLegs) {
        if (Point legs = _rules.CalcBetweenLegsAdjustmentPoint(); legs && legs->IsReachable()) {
            Adopt(legs);
        }
    }
    if (_args.IsReachableRemotely) {
        FollowRemotePlayer(forcedPosition);
    }
    if (_args.BallReturnPositionValue && (!_result->AdjustmentPoint->IsReachableForHit() ||
                                          *_args.BallReturnPositionValue != BallReturnPosition::Auto)) {
        TestShot();
    }
    Describe();
    CheckPosition();
    return _result;
}

bool AdjustmentDecision::IsPreferred(const Point& volley, const AdjustmentPoint& afterBounce) const
{
    if (!volley || !volley->IsComfortablyReachable()) {
        return false;
    }
    constexpr float farthestFromNet = 9.0f;
    constexpr float farthestWithBoost = 8.0f;
    Vector3 reference =
        _args.ExecutedMovePoint.value_or(_args.NextMovePoint.value_or(_args.CurrentCharacterPos_XZPlane));
    bool isAtNet = AutoAdjustmentUtils::CalcDistanceToNet(reference) <= farthestFromNet &&
                   volley->AdjustmentShotType != AdjustmentShotTypes::Shot_BetweenTheLegs;
    bool isBoosted =
        _args.IsVolleyBoostActive && AutoAdjustmentUtils::CalcDistanceToNet(volley->CharacterPos) <= farthestWithBoost;
    bool isWayShorter = volley->PointType == AdjustmentSubType::OffsetVolley ||
                        AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(
                            afterBounce.CharacterPos, volley->CharacterPos, _args.CourtSide());
    return ((isAtNet || isBoosted) && !_args.IsServeShot && isWayShorter) || !afterBounce.IsComfortablyReachable();
}

bool AdjustmentDecision::AnswerHighBall()
{
    const AdjustmentPoint& preferred = *_result->AdjustmentPoint;
    bool isComfortable = preferred.IsComfortablyReachable();
    Point smash = isComfortable && preferred.IsSmashPoint ? nullptr : _rules.CalcSmashAdjustmentPoint();
    if (smash) {
        Adopt(smash);
    } else if (!isComfortable && _args.IncomingShotType == ShotTypes::Lob) {
        // It comes down behind him: he lets it bounce.
        if (Point reply = _rules.CalcLobAdjustmentPoint(); reply->IsComfortablyReachable()) {
            Adopt(reply);
        }
    }
    if (IsShownOff()) {
        constexpr float run = 3.0f;
        Point legs = _rules.CalcBetweenLegsAdjustmentPoint();
        if (legs && legs->IsReachable() &&
            std::fabs(legs->CharacterPos.z) - std::fabs(legs->CharacterStartPos.z) >= run) {
            Adopt(legs);
        }
    }
    return smash != nullptr;
}

/// Now and then a fresh player lets a smash come down behind him.
bool AdjustmentDecision::IsShownOff() const
{
    return _result->IsSmash && _result->AdjustmentPoint->IsReachable() && !_args.IsVolleyBoostActive &&
           _args.StaminaPercents > 0.5f && Grid::GameplayRandomGenerator().Branch(1).Range(0, 3) == 1;
}

void AdjustmentDecision::TryBarelyReachablePoint()
{
    const AdjustmentPoint& point = *_result->AdjustmentPoint;
    if (point.IsComfortablyReachable() || point.PointType == AdjustmentSubType::NaNPoint) {
        return;
    }
    auto adoptFirst = [this](auto isGood) {
        const auto& points = _situation.AdjustmentPoints;
        auto found = std::find_if(points.begin(), points.end(), isGood);
        found != points.end() ? Adopt(*found) : void();
        return found != points.end();
    };
    bool isChosen = point.IsSmashPoint || _args.CharacterShotType == ShotTypes::Lob;
    bool isAdopted = !isChosen && adoptFirst([](const Point& other) {
        return other->IsReachableInTimeSpan(AdjustmentTimeSpanTypes::Barely);
    });
    if (!isAdopted && !(isChosen && point.IsReachable())) {
        // A high ball may have a place that he reaches in good time, but can't smash from.
        adoptFirst([](const Point& other) { return other->IsReachable(); });
    }
}

/// The ball flies at a character that can't get out of its way any more.
void AdjustmentDecision::TryPointOnTrajectory()
{
    Vector3 character = _args.CurrentCharacterPos_XZPlane;
    auto isBehind = [&](Vector3 position) {
        return AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(position, character, _args.CourtSide());
    };
    if (_result->AdjustmentPoint->IsReachable() ||
        !AutoAdjustmentUtils::IsPositionInTrajectoryCorridor(character, _args) ||
        !(isBehind(_args.BallTargetPos) ||
          (_args.IsServeShot && isBehind(_ball.Parametrs()->summary(0.0f, 2).top.position))) ||
        LostBallReaction::IsDeepLobAdjustment(_args, *_ball.Parametrs())) {
        return;
    }
    MeetingPointRules::OnTrajectory meeting = _rules.PreCalcOnTrajectoryAdjustmentPoint();
    if (meeting.position.position.y > _args.MaxSmashHeight) {
        return; // over his head: he runs after it
    }
    if (_args.RemainAnimationTime > 0.0f) {
        float time = meeting.position.time - _args.RemainAnimationTime - _args.Adjustment_pure_time_correction;
        if (time < 0.0f || (IsTop(_args.CourtSide()) && time - meeting.timeForShot < -0.2f)) {
            return;
        }
    }
    Adopt(_rules.CalcOnTrajectoryAdjustmentPoint(meeting));
    _result->IsFromTrajectoryAdjustment = true;
}

void AdjustmentDecision::FollowRemotePlayer(Vector3 forcedPosition)
{
    bool isTold = forcedPosition != Vector3::Zero();
    if (isTold) {
        _situation.Add(_rules.CalcForcedAdjustmentPoint(forcedPosition));
        Adopt(_situation.AdjustmentPoints.back());
    }
    if (!*_args.IsReachableRemotely) {
        _result->AdjustmentPoint->IsReachableByBounce = false;
        if (!isTold) {
            Adopt(_rules.CalcFailsaveAdjustmentPoint());
        }
    }
}

void AdjustmentDecision::TestShot()
{
    const AdjustmentPoint* easiest = nullptr;
    for (const Point& point : _situation.AdjustmentPoints) {
        if (point->IsReachable() && point->AdjustmentShotType != AdjustmentShotTypes::Shot_BetweenTheLegs &&
            (!easiest || point->ExtraTime > easiest->ExtraTime)) {
            easiest = point.get();
        }
    }
    Vector3 target = easiest ? easiest->BallReturnPos : _result->BallPosAtReturnPoint;
    if (*_args.BallReturnPositionValue != BallReturnPosition::Auto) {
        bool isAfterBounce = *_args.BallReturnPositionValue == BallReturnPosition::AfterBounce;
        float height = _args.CustomAdjustmentShotHeight != 0.0f ? _args.CustomAdjustmentShotHeight
                       : isAfterBounce                          ? 1.0f
                                                                : 2.0f;
        PositionInTime crossing = _ball.Parametrs()->summary(height, isAfterBounce ? 1 : 0).falling;
        if (crossing.HasValue) {
            target = crossing.position;
        } else {
            EngineLog::Warning(isAfterBounce ? "AfterBounce adj point Has no Value"
                                             : "BeforeBounce adj point  Has no Value");
        }
    }
    _situation.Add(_rules.CalcForcedAdjustmentPoint(target));
    Adopt(_situation.AdjustmentPoints.back());
}

void AdjustmentDecision::Describe()
{
    AdjustmentPoint& point = *_result->AdjustmentPoint;
    PlayerCourtSides side = _args.CourtSide();
    using enum LobResponceDisapointmentTypes;

    _result->IsVolleyAdjustment = !_result->IsSmash && AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(
                                                           _args.BallTargetPos, point.BallReturnPos, side);
    _result->IsBallReturnPositionAfterbounce =
        AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(point.BallReturnPos, _args.BallTargetPos, side);
    _result->CharacterShotType = _args.CharacterShotType;
    _result->IsDeepLobDisapointmentAdjustment =
        (!point.IsReachable() || point.PointType == AdjustmentSubType::TrajectoryFailsaveShot) &&
        point.LobDisapointmentType != None && point.LobDisapointmentType != RunToAfterbounce;
    _result->IsMissingBall = _ball.IsBallFlyingOutOrHittingNet();
    _result->DirectionChangeAmount = AutoAdjustmentUtils::CalcShotDirectionChange(point.BallReturnPos, _args);
    _result->AdvancedShotPowerModifier = Shot::Of(point.AdjustmentShotType).Is(Shot::Powerful) ? 1.1f : 1.0f;
    CalcNeededSpeed();
    if (point.BallReturnPos.y > _args.MaxSmashHeight) {
        point.IsReachableByHeight = false;
    }
}

void AdjustmentDecision::CalcNeededSpeed()
{
    _result->IsSpeedModifiedWithStamina = _args.IsSpeedModifiedWithStamina;
    _result->ModifiedCharacterSpeed =
        _args.CharacterSpeedModifier_reducer * _args.CharacterSpeedModifier_stamina * _args.Motion.CharacterSpeed;
    Point slowest;
    for (const Point& point : _situation.AdjustmentPoints) {
        if (point->IsReachableByHeight && point->IsReachableByBounce && point->DesiredSpeed > 0.0f &&
            (!slowest || point->DesiredSpeed < slowest->DesiredSpeed)) {
            slowest = point;
        }
    }
    if (slowest) {
        _result->ClosestPointDesiredSpeed = slowest->DesiredSpeed;
    }
    _situation.SelectedAdjustmentPoint = _result->IsAutoAdjustmentSuccessful() ? _result->AdjustmentPoint : slowest;
}

void AdjustmentDecision::CheckPosition()
{
    IBugReportService& reporter = Grid::BugReporter();
    Vector3 position = _result->CharacterMovePos;
    reporter.AutobugAssertion(AutoAdjustmentUtils::CalcDistanceToNet(position) < 0.1f,
                              "Adjustment position is too close to net");
    if (Vector3Utils::IsNaNOrInfinity(position)) {
        reporter.SendAutoReport("Adjustment position is NaN", _args.GetLog());
        Adopt(_rules.CreateLostPoint(Vector3::Zero(), AdjustmentSubType::NaNPoint));
    } else if (!Approximately(position.y, 0.0f)) {
        reporter.SendAutoReport("Adjustment position height is not null", Format("Height: {0}", position.y));
    }
}

} // namespace Orvanne::Kestrune
