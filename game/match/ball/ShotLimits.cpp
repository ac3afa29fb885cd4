/*
 * Works out how fast and with how much spin a shot may go, from the player's skills, his boost and
 * the distance. One path leads from hand factor and boost to power and the speed the player has;
 * another finds the speed the flight needs, and the larger one wins. The hit is input and output
 * at once. The active boost and the bounces come from the match and the ball in play, and a boost
 * that acts is reported to the match, so a repeated call can report it again.
 */
#include "game/match/ball/ShotLimits.h"

#include "engine/math/Vector2.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerSkills.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/IBallMatch.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/HitInfo.h"

namespace Orvanne::Kestrune {

namespace {

struct BoostEffect
{
    float factor = 1.0f;
    /// It shows on the ball.
    bool isApplied = false;
};

BoostEffect EffectOfBoost(const HitInfo& hit, const PlayerSkills& skills, BoostType boost)
{
    // A serve is settled before the ball is looked up, so it needs none in play.
    if (hit.ShotType == ShotTypes::Serve && boost == BoostType::Serve) {
        return {skills.GetBoostValueMultiplyCoeff(SkillPointType::ServePower), true};
    }
    const BallMotion* service = Grid::BM();
    const Ball* ball = service ? service->CurrentBall() : nullptr;
    if (!ball) {
        return {};
    }
    // A hit from another device is computed here at another moment than there.
    bool isTold = IBallMatch::Current().IsPlayedRemotely(hit.ShotFromCourtSide);
    int bounces = isTold ? static_cast<int>(hit.IsAfterbounceHit) : ball->BallBounceCount();
    if (bounces == 1) {
        if (hit.HandType == ShotHandTypes::Forehand && boost == BoostType::Forehand) {
            return {skills.GetBoostValueMultiplyCoeff(SkillPointType::Power), true};
        }
        if (hit.HandType == ShotHandTypes::Backhand && boost == BoostType::Backhand) {
            return {skills.GetBoostValueMultiplyCoeff(SkillPointType::BackhandPower), true};
        }
    } else if (bounces == 0 && boost == BoostType::Volley) {
        // The match is told here and isApplied stays false, so that the caller neither sets a
        // trail nor activates the boost a second time. This happens even when the factor is 1.
        IBallMatch::Current().ActivateBoost(hit.ShotFromCourtSide);
        return {skills.GetBoostValueMultiplyCoeff(SkillPointType::VolleySkill), false};
    }
    return {};
}

/// What the hand makes of the player's power, and the volley.
float HandFactor(const HitInfo& hit, const PlayerSkills& skills)
{
    float factor = hit.HandType == ShotHandTypes::Backhand
                       ? skills.GetPhysicalValue(SkillPointType::BackhandPower) / 100.0f
                       : 1.0f;
    auto volley = [&](float share) {
        // The share scales the base and leaves the skill part whole: a skill value of 0.5 gives
        // 0.4 + 0.2 = 0.6 for a plain volley and 0.32 + 0.2 = 0.52 for a stretched one.
        return PhysicConsts::minVolleyPowerModifier * share +
               skills.GetPhysicalValue(SkillPointType::VolleySkill) *
                   (PhysicConsts::maxVolleyPowerModifier - PhysicConsts::minVolleyPowerModifier);
    };
    switch (hit.ShotType) {
    case ShotTypes::DifficultStretchVolley:
        return factor * volley(0.8f);
    case ShotTypes::QuickVolley:
        return factor * volley(0.9f);
    case ShotTypes::Volley:
        return factor * volley(1.0f);
    default:
        return factor;
    }
}

float SliceSpin(float length)
{
    if (length <= PhysicConsts::SliceEffectiveLength) {
        return PhysicConsts::SliceMaxUnderspin;
    }
    // Linear between the two lengths: 21 m is (21 − 17) / 8 = 0.5 of the way, so the spin is 400 −
    // 300 · 0.5 = 250. Beyond 25 m it stays at 100.
    float beyond = (length - PhysicConsts::SliceEffectiveLength) /
                   (PhysicConsts::ApproximateMaxShotLength - PhysicConsts::SliceEffectiveLength);
    return PhysicConsts::SliceMaxUnderspin -
           (PhysicConsts::SliceMaxUnderspin - PhysicConsts::SliceMinUnderspin) * std::min(beyond, 1.0f);
}

void SetSpinLimits(ShotLimits& limits, const HitInfo& hit, const PlayerSkills& skills, float hand, float length)
{
    // The hand factor counts for spin as well, except for slices, whose spin depends on the length
    // alone, and lobs, which keep both limits at zero.
    float spin = hand * skills.GetPhysicalValue(SkillPointType::Spin);
    switch (hit.ShotType) {
    case ShotTypes::Lob:
        break;
    case ShotTypes::Slice:
        limits.UnderSpin = SliceSpin(length);
        break;
    case ShotTypes::Smash:
        limits.UnderSpin = spin * 400.0f;
        break;
    default:
        limits.TopSpin = spin * 500.0f;
        limits.UnderSpin = spin * 400.0f;
    }
}

// The hand factor counts for neither smash nor serve, and a boost does nothing for a smash.
float PowerOf(const HitInfo& hit, const PlayerSkills& skills, float hand, float boost)
{
    if (hit.ShotType == ShotTypes::Smash) {
        const auto& card = *skills.GetCard(SkillPointType::SmashShotSkill).Card;
        return hit.Power * skills.GetPhysicalValue(SkillPointType::SmashShotSkill) / card.MaxPhysicalValue;
    }
    if (hit.ShotType == ShotTypes::Serve) {
        const auto& card = skills.GetCard(SkillPointType::ServePower);
        return boost * hit.Power *
               (static_cast<float>(card.FinalValue()) / static_cast<float>(card.Card->MaxUpgradeValue));
    }
    return hit.Power * boost * hand * skills.GetPhysicalValue(SkillPointType::Power);
}

/// What the player can do, and what his skill alone gives.
struct PlayerSpeed
{
    float desired;
    float skillBased;
};

PlayerSpeed SpeedOf(const BallPhysicsParameters& b, const HitInfo& hit, const PlayerSkills& skills, float power,
                    float boost)
{
    float skillBased = skills.GetPhysicalValue(SkillPointType::Power) * b.MaxGeneralShotSkillBasedStartSpeed;
    float change = hit.ShotDirectionChangeAmount;
    switch (hit.ShotType) {
    case ShotTypes::Serve: {
        float speed = PhysicConsts::calcServeShotSpeed(power);
        return {speed, speed};
    }
    case ShotTypes::Smash: {
        float range = PhysicConsts::maxSmashShotStartSpeed - PhysicConsts::minSmashShotStartSpeed;
        float speed = Clamp(PhysicConsts::minSmashShotStartSpeed + range * power, PhysicConsts::minSmashShotStartSpeed,
                            PhysicConsts::maxSmashShotStartSpeed);
        return {speed, speed};
    }
    case ShotTypes::Difficult:
    case ShotTypes::DifficultStretchVolley: {
        // The change of direction caps this speed. A change of 0 makes the cap 0, and the shot
        // falls back to the general minimum.
        float speed = std::min(b.MaxGeneralShotSkillBasedStartSpeed * power,
                               b.DifficultShotDirectionChangePowerReduceCurve.Evaluate(change) * change);
        speed = std::min(std::max(speed, 0.0f), b.MaxGeneralShotStartSpeed);
        return {std::max(speed, b.MinGeneralShotStartSpeed), skillBased};
    }
    default: {
        const Curve& curve = hit.IncomingShotType == ShotTypes::Serve ? b.ServeDirectionChangePowerReduceCurve
                                                                      : b.GeneralDirectionChangePowerReduceCurve;
        float speed = b.MaxGeneralShotSkillBasedStartSpeed * power + curve.Evaluate(change) * hit.IncomingBallSpeed();
        // The cap is 1.4 times the speed by skill: 30 m/s allow 42. It grows with the boost too,
        // or it would cut off what the boost added to the power.
        speed = std::min(speed, (skillBased + PhysicConsts::generalShotSpeedCapCoeff * skillBased) * boost);
        speed = std::max(speed, b.MinGeneralShotStartSpeed);
        speed = std::min(speed, b.MaxGeneralShotStartSpeed * boost);
        return {std::max(speed, b.MinGeneralShotStartSpeed), skillBased};
    }
    }
}

/// What it takes to come down at the target and, on the way, over the net.
float SpeedForLength(const HitInfo& hit, Vector3 target, Vector3 start)
{
    Vector3 way = target - start;
    float distance = Vector2{way.x, way.z}.Length();
    float forTarget = ShotLimits::RequiredForLengthAdv(distance, -start.y);
    // Where the shot crosses the net line, measured from the middle of the net: all speeds are tuned with that.
    Vector2 crossing{start.x - start.z * way.x / way.z, start.z - start.z * way.z / way.z};
    float forNet = ShotLimits::RequiredForLengthAdv(crossing.Length(), start.y - PhysicConsts::netHeight);
    // A comparison with something that is not a number is false, so either speed stands in when
    // the other has no answer. The result is not a number only when both are not.
    float required = forNet > forTarget || std::isnan(forTarget) ? forNet : forTarget;

    float comfortable = std::sqrt(distance * 2.5f * PhysicConsts::gravityMagnitude);
    if (std::isnan(required)) {
        return comfortable;
    }
    // The longer the shot, the further it moves from the required speed to the comfortable one: 11
    // m goes half the way, 22 m or more the whole. Difficult shots go half as far.
    float length = way.Length() / 22.0f;
    length = length < 1.0f ? length : 1.0f;
    if (hit.ShotType == ShotTypes::Difficult || hit.ShotType == ShotTypes::DifficultStretchVolley) {
        length /= 2.0f;
    }
    return required + length * (comfortable - required);
}

} // namespace

float ShotLimits::RequiredForLengthAdv(float distance, float height)
{
    // A height within a centimetre of zero keeps this angle, at which the root has no answer;
    // SpeedForLength is prepared for that.
    float angle = Pi;
    if (std::fabs(height) > 0.01f) {
        auto steepness = static_cast<float>(std::atan2(static_cast<double>(distance), static_cast<double>(height)));
        // Without air, this is twice the launch elevation that needs the least speed. For a point
        // 10 m away and 1 m lower the steepness is 95.7°, the angle 84.3° and the result about
        // 11.6 m/s.
        angle = steepness > 0.0f ? Pi - steepness : -steepness;
    }
    auto sine = static_cast<float>(std::sin(static_cast<double>(angle)));
    auto cosine = static_cast<float>(std::cos(static_cast<double>(angle)));
    return 1.2f * std::sqrt(PhysicConsts::gravityMagnitude * distance * distance /
                            (sine * distance - 0.5f * (cosine + 1.0f) * height));
}

ShotLimits ShotLimits::CalcMaximumVelocityAndSpin(const BallPhysicsParameters& parameters, HitInfo& hit,
                                                  const PlayerSkills& skills, Vector3 target, Vector3 start)
{
    ShotLimits limits;
    float hand = HandFactor(hit, skills);
    SetSpinLimits(limits, hit, skills, hand, Distance(start, target));

    BoostType boostType = IBallMatch::Current().GetBoost(hit.ShotFromCourtSide);
    BoostEffect boost = EffectOfBoost(hit, skills, boostType);
    // On a weak bounce a chosen boost gets trail 2 and is not activated here, though its factor
    // still counts in the power below.
    if (boostType != BoostType::None && hit.IsWeakBounce) {
        hit.TypeActiveBoostTrail = 2;
    } else if (boost.isApplied && boost.factor != 1.0f) {
        hit.TypeActiveBoostTrail = 1;
        IBallMatch::Current().ActivateBoost(hit.ShotFromCourtSide);
    }

    float power = PowerOf(hit, skills, hand, boost.factor);
    PlayerSpeed speed = SpeedOf(parameters, hit, skills, power, boost.factor);
    float needed = SpeedForLength(hit, target, start);
    hit.DesiredSpeed = speed.desired;
    hit.ClampedSpeed = needed;
    hit.SkillBasedSpeed = speed.skillBased;
    // Negative when the player has speed to spare.
    limits.MissingSpeed = needed - speed.desired;
    float fastest = std::max(speed.desired, needed);
    // Written so that a value that is not a number ends at 200 as well.
    limits.MaxSpeed = fastest < 200.0f ? std::max(fastest, 0.0f) : 200.0f;
    return limits;
}

} // namespace Orvanne::Kestrune
