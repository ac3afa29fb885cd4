/*
 * Sorts a recorded hit by its geometry and writes its data out as text. The net lies at z = 0, and
 * the sign of x tells the halves of the court apart; both baseline tests share the same limits for
 * player and target, and differ in the side aimed at and in how wide the ball must start.
 */
#include "game/match/rules/BallHitStatisticsData.h"

#include "engine/data/Format.h"

#include <cmath>

namespace Orvanne::Kestrune {

namespace {

constexpr float BaseLine = 11.89f;

/// From near one baseline to near the other.
bool IsBaselineShot(const BallHitStatisticsData& hit, float minStartDistanceToAxis)
{
    // Without an absolute value around the difference, a player far behind the baseline passes
    // too: at z = -13 it is -1.11. In front of the line he may stand up to 2 inside.
    return std::fabs(hit.BallStartPos.x) > minStartDistanceToAxis &&
           BaseLine - std::fabs(hit.HittingCharacterPos.z) < 2.0f && std::fabs(hit.BallTargetPos.x) > 2.0f &&
           std::fabs(hit.BallTargetPos.z) > 4.0f;
}

bool IsDownTheLine(const BallHitStatisticsData& hit)
{
    // Compares halves in court coordinates, so it holds for both players alike. An x of exactly 0
    // counts with the negative half.
    return (hit.HittingCharacterPos.x > 0.0f) == (hit.BallTargetPos.x > 0.0f);
}

} // namespace

bool BallHitStatisticsData::IsDiagonalBaselineShot() const
{
    // A player at x = 3.5 near his baseline who meets the ball at x = 3.4 and aims at (-3, 9)
    // plays a diagonal; aimed at (3, 9), it is a side shot.
    return !IsDownTheLine(*this) && IsBaselineShot(*this, 3.0f);
}

bool BallHitStatisticsData::IsSideBaselineShot() const
{
    return IsDownTheLine(*this) && IsBaselineShot(*this, 2.0f);
}

bool BallHitStatisticsData::IsShotFromRight() const
{
    // The players face each other, so right is towards smaller x for the top one. A ball at 2.6 is
    // to the right of a bottom player at 2, but to the left of a top player there.
    return IsTop(ShotFromCourtSide) ? BallStartPos.x < HittingCharacterPos.x : BallStartPos.x > HittingCharacterPos.x;
}

std::string BallHitStatisticsData::GetLog() const
{
    std::string log;
    auto line = [&log](std::string_view pattern, const auto&... values) { log += Format(pattern, values...) + "\n"; };
    line("Frame number: {0}", FrameNumber);
    line("Shot from side: {0}", ShotFromCourtSide);
    line("ShotType: {0}", ShotType);
    line("Timing: {0}", Timing);
    line("Is power shot: {0}", IsPowerShot);
    line("Power shot state: {0}", PowerShotState);
    line("Ball start pos: {0}", BallStartPos);
    line("Ball target pos: {0}", BallTargetPos);
    line("Ball planned pos: {0}", BallPlannedPos);
    line("Character pos: {0}", HittingCharacterPos);
    line("Shot start frame: {0}", ShotStartFrameNumber);
    line("Shot end frame: {0}", ShotEndFrameNumber);
    line("Ball to racket vector: {0:0.00} {1:0.00} {2:0.00}", BallToRacketVector.x, BallToRacketVector.y,
         BallToRacketVector.z);
    line("Shot animation: {0}", ShotAnimation);
    line("Hit number: {0}", HitNumber);
    line("Is match winner hit: {0}", IsMatchWinnerHit);
    line("Miss probability: {0}", MissProbability);
    line("Receiving character pos: {0}", ReceivingCharacterPos_RecoveryEnd);
    line("Receiving character recovery start pos: {0}", ReceivingCharacterPos_RecoveryStart);
    line("Receiving character recovery delay: {0}", ReceivingCharacterRecoveryDelay);
    line("Is receiving character missing recovery: {0}", IsReceivingCharacterMissingRecovery);
    line("Is receiving character set recovery: {0}", IsReceivingCharacterSetRecovery);
    line("Is receiving character set fast recovery: {0}", IsReceivingCharacterSetFastRecovery);
    // Optional, so the line is left out when no target was set.
    if (ReceivingCharacterTargetRecoveryPos) {
        line("Receiving character target recovery pos: {0}", *ReceivingCharacterTargetRecoveryPos);
    }
    return log;
}

} // namespace Orvanne::Kestrune
