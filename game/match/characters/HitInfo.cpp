/*
 * Keeps the target of a hit and the verdict on whether it lands in the right area, and derives
 * speeds, directions and log texts from the stored fields. AimAt sets the first target;
 * CorrectTargetPosition may then move it any number of times without losing the original.
 */
#include "game/match/characters/HitInfo.h"

#include "engine/data/Format.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/IBallMatch.h"

namespace Orvanne::Kestrune {

void HitInfo::AimAt(Vector3 target)
{
    OriginalTargetPosition = target;
    CorrectTargetPosition(target);
    TypeActiveBoostTrail = IsWeakBounce ? 1 : 0;
}

// ShotType and ShotFromCourtSide must be set before this, as they choose the area to test against.
// The verdict is renewed with each correction. Where the match names no area, every target counts
// as inside.
void HitInfo::CorrectTargetPosition(Vector3 target)
{
    TargetPos = target;
    const Area* area = IBallMatch::Current().GetTargetShotArea(ShotFromCourtSide, ShotType == ShotTypes::Serve);
    Vector3 outOfBox;
    IsBallFlyingToTargetArea = !area || area->ContainsInAreaBoxWithBallMargin(target, outOfBox);
}

// Without a previous hit both fields keep what they had. One bounce or more makes this an
// after-bounce hit.
void HitInfo::UpdateHitInfoWithPreviousParametrs(const HitInfo* previous, int previousBounceCount)
{
    if (previous) {
        IsAfterbounceHit = previousBounceCount > 0;
        IncomingTargetPos = previous->TargetPos;
    }
}

float HitInfo::IncomingBallSpeed() const
{
    // Rounded to thousandths: 23.45678 becomes 23.457.
    return Round(LastGeometricBallInfo.velocity.Length() * 1000.0f) / 1000.0f;
}

Vector3 HitInfo::OnGroundShotDirection() const
{
    // Height is dropped after normalising, so the result is shorter than 1 for a sloping shot.
    Vector3 direction = ShotDirection();
    return {direction.x, 0.0f, direction.z};
}

std::string HitInfo::GetLog() const
{
    // Arguments are matched by position, so a new entry needs its number and its place in the list
    // together.
    return Format(
        "Ball Start Pos: {0}\nBall Target Pos: {1}\nShot Type: {2}\nHand Type: {3}\nShot Power: {4}"
        "\nIs Power Shot: {5}\nShot From Side: {6}\nNet Hit Coeff: {7}\nNormal Random Value: {8}"
        "\nIncoming Ball Speed: {9}\nIs Ball Flying to Target Area: {10}\nDesired Ball Speed: {11}"
        "\nClamped Speed: {12}\nSkill Based Speed: {13}\nVirtual Net Pos: {14}\nIncoming Shot Type: {15}"
        "\nShot Circle Radius: {16}\nIs Shot Circle Out OF Target Area: {17}\nRandom Generator Iteration: {18}"
        "\nShot Direction Change Amount: {19}\nMiss Probability: {20}",
        StartPos, TargetPos, ShotType, HandType, Power, IsPowerShot, ShotFromCourtSide, NetHitCoeff, NormalRandomValue,
        IncomingBallSpeed(), IsBallFlyingToTargetArea, DesiredSpeed, ClampedSpeed, SkillBasedSpeed, VirtualNetPos,
        IncomingShotType, ShotCircleRadius, IsShotCircleOutOfTargetArea, RandomGeneratorIteration,
        ShotDirectionChangeAmount, MissProbability);
}

std::string HitInfo::GetPhysicsLog() const
{
    // Speeds come in pairs, modified first: 30 with a modifier of 0.8 reads 24 : 30.
    return Format("Desired Ball Speed: {0} : {1}\nClamped Speed: {2} : {3}\nSkill Speed: {4} : {5}\n"
                  "Is Speed Clamped: {6}\nSynthetic Speed Modifier: {7}\nVirtual Net Pos: {8}:{9}:{10}\n"
                  "Direction Change Amount: {11}\n",
                  DesiredSpeedSyntheticModified(), DesiredSpeed, ClampedSpeedSyntheticModified(), ClampedSpeed,
                  SkillBasedSpeedSyntheticModified(), SkillBasedSpeed, IsBallSpeedClamped(), SyntheticBallSpeedModifier,
                  VirtualNetPos.x, VirtualNetPos.y, VirtualNetPos.z, ShotDirectionChangeAmount);
}

} // namespace Orvanne::Kestrune
