/*
 * Settles what a character does once no meeting point works out. A lob is looked at first, because
 * a late smash or overhead that the situation already holds can take the place of the point passed
 * in. Otherwise a spot on the ball's way is picked, the run is cut short of it, and the result is
 * written into the passed point together with the kind of disappointment. Points are shared and
 * changed in place, although the methods are const, so whoever else holds them sees the change.
 */
#include "game/match/adjustment/LostBallReaction.h"

#include "game/core/Geometry.h"
#include "game/match/animation/AnimationCustomTables.h"
#include "game/match/ball/Area.h"
#include "game/match/ball/Ball.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float RunDistanceToNet = 0.5f;

/// Where the ball passes the depth of the character.
Vector3 CrossingAbreast(const AdjustmentCalculationArgs& args)
{
    // A line across the court at the character's own depth is cut with the ball's line as seen
    // from above. Height plays no part, so the result lies on the ground.
    float z = args.CurrentCharacterPos_XZPlane.z;
    Vector2 crossing;
    Area::LineIntersectionPoint({-100.0f, z}, {100.0f, z}, Geometry::toVector2(args.BallStartPos),
                                Geometry::toVector2(args.BallTargetPos), crossing);
    return Geometry::toVector3(crossing, 0.0f);
}

} // namespace

bool LostBallReaction::IsDeepLobAdjustment(const AdjustmentCalculationArgs& args,
                                           const V2_PhysicsBallMotionModelStrikeParams& flight)
{
    constexpr float depth = 4.0f;
    constexpr float height = 3.5f;
    return args.IncomingShotType == ShotTypes::Lob &&
           AutoAdjustmentUtils::CalcRelativeDepth(args.BallTargetPos, args.CurrentCharacterPos_XZPlane,
                                                  args.CourtSide()) >= depth &&
           flight.summary(1.0f, 0).top.position.y >= height;
}

// Goes from the best swing down to plain running, and the first that fits wins. For anything but a
// lob in a smash situation the reply is empty: type None and no point.
LostBallReaction::LobReply LostBallReaction::CalcFailSmashAdjustmentType(Vector3 foot) const
{
    using enum LobResponceDisapointmentTypes;
    const AdjustmentCalculationArgs& args = _points.Args();
    if (args.IncomingShotType != ShotTypes::Lob || !_situation.IsSmashAdjustmetnSituation()) {
        return {};
    }
    auto smash = _situation.GetAdjustmentPointOfType(AdjustmentSubType::ProjectionSmash);
    bool isSmash = smash && (smash->AdjustmentShotType == AdjustmentShotTypes::Smash ||
                             smash->AdjustmentShotType == AdjustmentShotTypes::AdjustmentSmash);
    // An ExtraTime of -0.2 still gets the smash. At -0.4 it is too late for that, but an overhead
    // with the same lateness passes below, where the limit is -0.45.
    if (isSmash && smash->ExtraTime > -0.3f && args.IsSmashUnlocked) {
        smash->SetFailsaveShotState(foot, FailsaveSmash);
        return {FailsaveSmash, smash};
    }
    auto overhead = _situation.GetAdjustmentPointOfType(AdjustmentSubType::FallingOverheadOptimal);
    if (overhead && overhead->ExtraTime > -0.45f) {
        overhead->SetFailsaveShotState(overhead->CharacterPos, FailvaseOverhead);
        return {FailvaseOverhead, overhead};
    }
    if (IsDeepLobAdjustment(args, _points.Flight())) {
        return {RunToAfterbounce, nullptr};
    }
    return {args.CharacterDistanceToTrajectory > 3.0f ? RunToTrajectory : None, nullptr};
}

// Compares depths, measured from the net. With the foot at 6, the character at 8 and the lowest
// point at 10 he goes to the foot. With the foot at 9 and the lowest point at 7 he comes forward
// to the lowest point. With the foot at 9 and the lowest point at 10 he moves sideways to the
// crossing at his own depth.
Vector3 LostBallReaction::CalcRunTarget(Vector3 foot, Vector3 lowest) const
{
    const AdjustmentCalculationArgs& args = _points.Args();
    Vector3 character = args.CurrentCharacterPos_XZPlane;
    auto isDeeper = [side = args.CourtSide()](Vector3 a, Vector3 b) {
        return AutoAdjustmentUtils::IsPosition1FartherFromNetThenPosition2(a, b, side);
    };
    if (isDeeper(character, foot) && isDeeper(lowest, foot)) {
        return foot;
    }
    if (isDeeper(character, lowest)) {
        return lowest;
    }
    Vector3 abreast = CrossingAbreast(args);
    return isDeeper(lowest, abreast) ? abreast : args.BallTargetPos_XZPlane;
}

bool LostBallReaction::IsDisapointmentWithShot(const AdjustmentPoint& point) const
{
    const AdjustmentCalculationArgs& args = _points.Args();
    Vector3 character = args.CurrentCharacterPos_XZPlane;
    // The second bounce has to lie deeper than the character, or the ball would be dead before it
    // passes him. The speed limit also keeps the division further down away from zero.
    bool canHurry = args.Motion.CharacterSpeed > 5.0f && args.StaminaPercents > 0.5f &&
                    args.IncomingShotType != ShotTypes::Lob && args.IncomingShotType != ShotTypes::Smash &&
                    !point.IsReachable() && std::fabs(_ball.SecondBouncePosition().z) > std::fabs(character.z);
    if (!canHurry) {
        return false;
    }
    AdjustmentShotTypes shot = point.HandType == ShotHandTypes::Forehand
                                   ? AdjustmentShotTypes::VeryDifficultForehandWithSprint_CutVer_low
                                   : AdjustmentShotTypes::VeryDifficultBackhandWithSprint_CutVer_low;
    float reach = AnimationCustomTables::GetShotAnimationShift(shot, point.HandType).Length();
    float missing = std::fabs(character.x - CrossingAbreast(args).x) - reach;
    // He runs for it although the ball will be there first.
    float needed =
        AnimationCustomTables::GetShotAnimationDuration(shot, point.HandType) + missing / args.Motion.CharacterSpeed;
    // With 0.6 m missing at 6 m/s and a swing of 0.8 s he needs 0.9 s, so the ball has to arrive
    // in less than 0.85 s for the swing to count as late.
    return missing > 0.0f && missing < 1.0f && point.BallTimeToReachReturnPoint < needed - 0.05f;
}

std::shared_ptr<AdjustmentPoint>
LostBallReaction::CalcDisapointmentAdjustmentPosition(std::shared_ptr<AdjustmentPoint> point, Vector3 foot,
                                                      Vector3 lowest) const
{
    const AdjustmentCalculationArgs& args = _points.Args();
    Vector3 character = args.CurrentCharacterPos_XZPlane;
    foot.y = 0.0f;
    LobReply lob = CalcFailSmashAdjustmentType(foot);
    // In lessons and training the swing in vain is not handed out, but the type of the reply still
    // goes into the parameters at the end.
    if (lob.point && !IsLesson(args.Motion.MatchType) && args.Motion.MatchType != MatchTypes::Training) {
        return lob.point;
    }

    bool isRunAfterBounce = lob.type == LobResponceDisapointmentTypes::RunToAfterbounce;
    bool isHighLob = lob.type == LobResponceDisapointmentTypes::RunToTrajectory && point->BallReturnPos.y >= 2.0f;
    Vector3 target = isRunAfterBounce ? args.BallTargetPos_XZPlane : CalcRunTarget(foot, lowest);
    // It gives up before it is there.
    float stopsBefore = isRunAfterBounce ? 5.0f : isHighLob ? 1.0f : 3.0f;
    // A run has to be worth it. With the target 4.5 m away and a stop 3 m before it, a standing
    // character runs 1.5 m, as the limit is 4.1 m; one whose motion is still being played stays,
    // as the limit is then 4.6 m.
    bool isWithMotion = Distance(target, character) > stopsBefore + (args.IsMotionInExecution() ? 1.6f : 1.1f);
    // Taken before the target is pulled back, so it measures the full way to the side and not the
    // shortened run.
    float aside = std::fabs(target.x - character.x);
    if (isWithMotion) {
        target -= (target - character).Normalized() * stopsBefore;
    }
    bool isNearNet = AutoAdjustmentUtils::CalcDistanceToNet(target) < RunDistanceToNet;

    auto type = AdjustmentDisapointmentTypes::Common;
    if (Distance(point->BallReturnPos, character) < 3.5f && aside > 2.0f && !_ball.IsBallFlyingOutOrHittingNet() &&
        args.IncomingShotType != ShotTypes::Lob && !isNearNet) {
        type = AdjustmentDisapointmentTypes::StretchShot;
    } else if (IsDisapointmentWithShot(*point)) {
        type = AdjustmentDisapointmentTypes::DisapointmentWithShot;
        // The swing replaces the run.
        isWithMotion = false;
    }
    if (isNearNet) {
        // Keeps the target half a metre from the net on the character's own side; the bottom side
        // has negative z.
        target.z = IsBottom(args.CourtSide()) ? -RunDistanceToNet : RunDistanceToNet;
    }
    point->SetDisapointmentParametrs(target, isWithMotion, type, lob.type);
    return point;
}

} // namespace Orvanne::Kestrune
