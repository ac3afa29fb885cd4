#include "game/match/characters/ShotCircle.h"

#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/CharacterTuning.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/characters/StaminaController.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

/// As near to the net no ball is aimed.
constexpr float NetBufferDistance = 1.5f;
/// The out guard's share of the radius.
constexpr float OutGuardFactor = 0.666f;

const ShotCircleParametrs& Tuning()
{
    return CharacterTuning::Instance().ShotCircle;
}

float ShotTypeFactor(ShotTypes shotType)
{
    switch (shotType) {
    case ShotTypes::Slice:
        return Tuning().SliceShotCircleIncreaseCoeff;
    case ShotTypes::Volley:
        return Tuning().VolleyShotCircleIncreaseCoeff;
    case ShotTypes::Difficult:
        return Tuning().DifficultShotCircleIncreaseCoeff;
    case ShotTypes::QuickVolley:
        return Tuning().QuickVolleyShotCircleIncreaseCoeff;
    case ShotTypes::DifficultStretchVolley:
        return Tuning().DifficultStretchVolleyShotCircleIncreaseCoeff;
    default:
        return 1.0f;
    }
}

float TimingFactor(TimingState timing)
{
    switch (timing) {
    case TimingState::Early:
        return Tuning().EarlyTimingShotCircleCoeff;
    case TimingState::Good:
    case TimingState::LateGood:
        return Tuning().GoodTimingShotCircleCoeff;
    case TimingState::Perfect:
    case TimingState::PerfectServe:
        return Tuning().PerfectTimingShotCircleCoeff;
    case TimingState::Late:
        return Tuning().LateTimingShotCircleCoeff;
    default:
        return 1.0f;
    }
}

float LobTimingFactor(TimingState timing)
{
    switch (timing) {
    case TimingState::Early:
        return Tuning().EarlyLobTimingShotCircleCoeff;
    case TimingState::Good:
    case TimingState::LateGood:
        return Tuning().GoodLobTimingShotCircleCoeff;
    case TimingState::Perfect:
        return Tuning().PerfectLobTimingShotCircleCoeff;
    case TimingState::Late:
        return Tuning().LateLobTimingShotCircleCoeff;
    default:
        return 1.0f;
    }
}

float StaminaFactor(float stamina)
{
    return (Tuning().StaminaToRadiusCoeff - 1.0f) * Clamp01(Tuning().StaminaToRadiusCurve.Evaluate(stamina)) + 1.0f;
}

} // namespace

// For a planned shot.

void ShotCircle::Activate(const ShotPoint& point)
{
    _stamina =
        point.ShotType == ShotTypes::Serve ? 1.0f : _character.GameBehaviour().StaminaController().StaminaPercents();
    _radius = _startRadius = CalcShotCircleRadius(point);
    _position = point.PlannedPosition;
    _point = point;
    _isActive = true;
    _isMoved = false;
}

void ShotCircle::UpdateShotCirclePosition(Vector3 position)
{
    _position = position;
    _isMoved = true;
}

void ShotCircle::Hide(float delay)
{
    _isActive = false;
    _hideTime = Time::Now() + delay;
}

bool ShotCircle::IsVisible() const
{
    return (_isActive || Time::Now() < _hideTime) && _isDisplayed && _point.IsDisplayShotCircle;
}

void ShotCircle::StartShotCircleShrinkingCoroutine(ShotTypes shotType, TimingState timing)
{
    if (timing == TimingState::None) {
        _shrinking.Start(Shrink(shotType));
    }
}

Routine ShotCircle::Shrink(ShotTypes shotType)
{
    float difference = SkillDifference(false);
    float minimum =
        shotType == ShotTypes::Lob
            ? Tuning().LobShotCircleEndRadius.GetValueFromNormalazedValue(
                  _character.Skills().GetNormalValueFromDefault(SkillPointType::LobShotSkill) * _stamina, true)
            : CalcRange(Tuning().ShotCircleMinRadius, 2.0f, true, difference, shotType, TimingState::None, _stamina);
    minimum *= _character.GameBehaviour().StaminaController().LongRallyFactor();
    const AnimatedMovementSystem& movement = _character.AnimatedMovementSystem();
    while (_radius > minimum) {
        const Range& speeds =
            movement.IsIdleAnimation() || movement.IsHitAnimation()    ? Tuning().PlayerReadyShotCircleShrinkSpeed
            : movement.CurrentMovementState() == MovementState::Sprint ? Tuning().PlayerSprintingShotCircleShrinkSpeed
                                                                       : Tuning().PlayerMovingShotCircleShrinkSpeed;
        if (!std::exchange(_isMoved, false)) {
            _radius -= CalcRange(speeds, 0.5f, false, difference, ShotTypes::None, TimingState::None, 1.0f) *
                       Time::FixedDeltaTime();
        }
        co_await NextFixedStep();
    }
}

// Its size.

/// How much more exact than hard the player hits.
float ShotCircle::SkillDifference(bool isServe) const
{
    const PlayerSkills& skills = _character.Skills();
    return isServe ? skills.GetServePrecisionServePowerNormalDiff(1.0f, &Tuning().ServePowerPrecisionCurve)
                   : skills.GetPrecisionPowerNormaDiff(1.0f, &Tuning().PowerPrecisionCurve);
}

float ShotCircle::CalcRange(const Range& range, float negativeCoeff, bool invert, float difference, ShotTypes shotType,
                            TimingState timing, float stamina) const
{
    float value;
    if (difference >= 0.0f) {
        value = range.GetValueFromNormalazedValue(difference, invert);
    } else {
        float edge = invert ? range.Max : range.Min;
        value = edge + std::min(-difference, 1.0f) * (edge * negativeCoeff - edge);
    }
    return value * ShotTypeFactor(shotType) * TimingFactor(timing) * StaminaFactor(stamina);
}

/// 1 unless a precision boost sharpens that skill.
float ShotCircle::BoostFactor(SkillPointType skill) const
{
    float boost = _character.HasBoost(BoostType::Precision) ? _character.Skills().GetBoostValue(skill) : 0.0f;
    if (boost == 0.0f) {
        return 1.0f;
    }
    _character.BoostWorked_E.Invoke(true);
    return boost;
}

/// The player's way to the incoming ball is known, and with it how difficult his shot is.
bool ShotCircle::IsIncomingBallAnalysed() const
{
    Ball* ball = Grid::BM()->CurrentBall();
    return ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide) && ball->AdjustmentParameters();
}

bool ShotCircle::IsNextAdjustmentVolley() const
{
    const AnimatedMovementSystem& movement = _character.AnimatedMovementSystem();
    Vector3 position = movement.ExecutedMovePoint() ? movement.ExecutedMovePoint()->Position
                       : movement.NextMovePoint()   ? movement.NextMovePoint()->Position
                                                    : _character.RootTransform().Position();
    return AutoAdjustmentUtils::CalcDistanceToBaseLine(position) > 3.0f;
}

float ShotCircle::CalcShotCircleRadius(const ShotPoint& point)
{
    const PlayerSkills& skills = _character.Skills();
    float stamina =
        point.ShotType == ShotTypes::Serve ? 1.0f : _character.GameBehaviour().StaminaController().StaminaPercents();
    float radius;
    if (point.ShotType == ShotTypes::Lob) {
        radius = Tuning().LobShotCircleStartRadius.GetValueFromNormalazedValue(
                     skills.GetNormalValueFromDefault(SkillPointType::LobShotSkill) / StaminaFactor(stamina), true) *
                 LobTimingFactor(point.ShotPointTiming) * BoostFactor(SkillPointType::Precision);
    } else if (point.ShotType == ShotTypes::Serve) {
        radius = GetServeShotCircleRadiusForPrecision(point.Precision, point.ShotPointTiming) *
                 BoostFactor(SkillPointType::ServePrecision);
    } else {
        float difference = SkillDifference(false);
        auto sizeFor = [&](ShotTypes shotType, float share) {
            return CalcRange(Tuning().ShotCircleStartRadius, 2.0f, true, difference, shotType, point.ShotPointTiming,
                             share);
        };
        if (_character.GameBehaviour().IsBottomPlayer() && !IsFreePractice(Grid::JDG()->CurrentAndLastMatchType()) &&
            !IsIncomingBallAnalysed()) {
            // Not smaller than it may turn out to be.
            ShotTypes worst = IsNextAdjustmentVolley() ? ShotTypes::DifficultStretchVolley : ShotTypes::Difficult;
            radius = std::max(sizeFor(worst, 1.0f), sizeFor(ShotTypes::None, stamina));
        } else {
            radius = sizeFor(point.ShotType, stamina);
        }
        radius *= BoostFactor(SkillPointType::Precision);
        if (Grid::BM()->IsNextBallBeforeBounce()) {
            radius *= BoostFactor(SkillPointType::VolleySkill);
        }
    }
    if (point.ShotCircleModifier == ShotCircleModifierType::UsePreviousShotCircle && _isActive) {
        radius -= _startRadius - _radius;
    }
    if (_character.HasOutGuard()) {
        radius *= OutGuardFactor;
    }
    radius *= _character.GameBehaviour().StaminaController().LongRallyFactor();
    return Clamp(radius, 0.0f, Tuning().MaxShotCircleRadius);
}

bool ShotCircle::IsModifiedWithStamina() const
{
    return StaminaFactor(_stamina) > 1.1f;
}

float ShotCircle::GetServeShotCircleRadiusForPrecision(float precision, TimingState timing) const
{
    float difference = SkillDifference(true);
    auto sizeFor = [&](const Range& range, float negativeCoeff) {
        return CalcRange(range, negativeCoeff, true, difference, ShotTypes::None, TimingState::None, 1.0f);
    };
    float worst = sizeFor(Tuning().ServeShotCircleStartRadius, 2.0f);
    float best = sizeFor(Tuning().ServeShotCircleMinRadius, 3.0f);
    float radius = TimingFactor(timing) * (best + Clamp01(1.0f - precision) * (worst - best));
    return Clamp(radius, 0.0f, Tuning().MaxShotCircleRadius);
}

// Where the ball goes.

Vector3 ShotCircle::GetRandomPosInShotCirle(Vector3 centre) const
{
    Vector2 offset = Grid::GameplayRandomGenerator().GetRandomValueInsideUnitCircle();
    float z = centre.z + offset.y * _radius;
    if (std::fabs(z) < NetBufferDistance) {
        // Counts as aimed short of the net: the correction that follows is large then, and the ball passes the net
        // lower.
        z = z == 0.0f ? 0.0f : -std::min(_radius, NetBufferDistance) * Sign(z);
    }
    return {centre.x + offset.x * _radius, centre.y, z};
}

Vector3 ShotCircle::GetrandomPosInShotCircleRing(Vector3 centre, Vector3 ballStart, float ringWidth) const
{
    if (ringWidth > _radius) {
        return GetRandomPosInShotCirle(centre);
    }
    RandomGenerator& random = Grid::GameplayRandomGenerator();
    Vector3 toHitter = Vector3{ballStart.x - centre.x, 0.0f, ballStart.z - centre.z}.Normalized();
    // An eighth of a turn to either side.
    Vector3 from = Quaternion::AngleAxis(-45.0f, Vector3::Up()) * toHitter;
    Vector3 to = Quaternion::AngleAxis(45.0f, Vector3::Up()) * toHitter;
    Vector3 outer = Slerp(from * _radius, to * _radius, random.GetRandomValue());
    Vector3 inner = outer.Normalized() * (_radius - ringWidth);
    return centre + Lerp(inner, outer, random.GetRandomValue());
}

float ShotCircle::CalcMissProbability(Vector3 centre, const Area& area) const
{
    return area.CalcIntersectionArea(centre, _radius) / (Pi * _radius * _radius);
}

bool ShotCircle::IsShotCircleOutOfAreaBox(Vector3 centre, const Area& area, Vector3& outside) const
{
    float forward = _character.GameBehaviour().IsBottomPlayer() ? _radius : -_radius;
    for (Vector3 edge : {Vector3{-_radius, 0.0f, 0.0f}, Vector3{_radius, 0.0f, 0.0f}, Vector3{0.0f, 0.0f, forward}}) {
        Vector3 distance;
        outside = centre + edge;
        if (!area.ContainsInAreaBoxWithBallMargin(outside, distance)) {
            return true;
        }
    }
    outside = centre;
    return false;
}

} // namespace Orvanne::Kestrune
