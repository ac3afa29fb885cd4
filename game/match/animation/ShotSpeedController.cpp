#include "game/match/animation/ShotSpeedController.h"

#include "engine/animation/Animator.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/animation/CharacterAnimatorParameters.h"
#include "game/match/animation/ShotAnimationTuning.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float MIN_SWING_SPEED = 0.7f;
constexpr float MAX_HIT_SPEED = 2.0f;

/// None for a shot that is always played as it is.
const ShotAnimationTuning::Phases* PhasesOf(MovementState shot)
{
    const auto& phases = ShotAnimationTuning::Instance().ShotPhases;
    auto found = phases.find(shot);
    return found == phases.end() ? nullptr : &found->second;
}

/// The clip writes its own speed.
bool HasOwnSpeedCurve(MovementState state)
{
    using enum MovementState;
    return state == VolleyForehand_Updated || state == VolleyBackhand_Updated || state == MissServeForehand ||
           state == MissServeBackhand;
}

} // namespace

void ShotSpeedController::ResetShotSpeedCurveForShotMovement(MovementState shot)
{
    _swing = _hit = 1.0f;
    _afterHit = ShotAnimation::Of(shot).Style.AfterHitSpeed;
}

float ShotSpeedController::SlowdownShotAnimation(MovementState shot, float impact, float extraTime)
{
    ResetShotSpeedCurveForShotMovement(shot);
    const ShotAnimationTuning::Phases* phases = PhasesOf(shot);
    if (!phases || extraTime < 0.1f) {
        return extraTime;
    }
    float speed = AnimationCustomTables::ShotMovementStateSpeed(shot);
    float length = AnimationCustomTables::GetFullShotAnimationDuration(shot);
    float swing = (phases->SwingEnd - phases->SwingStart) * length;
    _swing = std::max(swing / (swing + extraTime), MIN_SWING_SPEED / speed);
    _hit = MAX_HIT_SPEED / speed;
    return extraTime - impact * (SlownessBetween(shot, 0.0f, impact * speed / length) - 1.0f);
}

float ShotSpeedController::SlownessBetween(MovementState shot, float from, float to) const
{
    constexpr int steps = 32;
    float sum = 0.0f;
    for (int i = 0; i < steps; ++i) {
        sum += 1.0f / SpeedAt(shot, Lerp(from, to, (static_cast<float>(i) + 0.5f) / steps));
    }
    return sum / steps;
}

float ShotSpeedController::SecondsUntil(const Animator& animator, MovementState shot, float normalizedTime) const
{
    AnimatorStateInfo now = animator.NextState();
    float seconds = (normalizedTime - now.normalizedTime) * now.length / now.speed;
    return PhasesOf(shot) ? seconds * SlownessBetween(shot, now.normalizedTime, normalizedTime) : seconds;
}

void ShotSpeedController::UpdateShotAnimationSpeed(Animator& animator, MovementState current) const
{
    float speed = 1.0f;
    if (HasOwnSpeedCurve(current)) {
        speed = animator.Float(CharacterAnimatorParameters::SpeedCurve);
    } else if (PhasesOf(current)) {
        speed = SpeedAt(current, animator.NextStateTime());
    }
    animator.SetFloat(CharacterAnimatorParameters::ShotSpeed, speed);
}

float ShotSpeedController::SpeedAt(MovementState shot, float normalizedTime) const
{
    const ShotAnimationTuning::Phases& phases = *PhasesOf(shot);
    float time = normalizedTime - std::floor(normalizedTime);
    return time < phases.HitStart ? Lerp(_swing, _hit, InverseLerp(phases.SwingEnd, phases.HitStart, time))
                                  : Lerp(_hit, _afterHit, InverseLerp(phases.HitEnd, phases.AfterHitStart, time));
}

} // namespace Orvanne::Kestrune
