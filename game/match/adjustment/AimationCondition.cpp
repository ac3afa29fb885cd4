/*
 * Decides which shot animations suit a meeting point. Small predicates check the hand, the height
 * of the ball, the distance to the net, stamina, unlocked skills and the room the animation needs.
 * The tables at the end pair each animation with one predicate and group them by situation, and
 * the static functions hand them out as spans. A predicate only reads the parameters it is given,
 * so the caller must have filled in the fields for the animation under test, above all the
 * distance it covers, before asking.
 */
#include "game/match/adjustment/AimationCondition.h"

#include "game/match/adjustment/AimationSelectorParams.h"

namespace Orvanne::Kestrune {

namespace {

using Place = AimationSelectorParams;

// Metres from the net.
constexpr float ServiceLine = 6.4f;
// Also the least distance from the net for the high jumps after the bounce.
constexpr float VolleyStretch = 7.0f;
// An upper limit for dives but a lower one for the jumps from behind, so at exactly 9 m both are
// allowed.
constexpr float VolleyDive = 9.0f;

bool IsForehand(const Place& p)
{
    return p.hand_type == ShotHandTypes::Forehand;
}
bool IsBackhand(const Place& p)
{
    return p.hand_type == ShotHandTypes::Backhand;
}
float Height(const Place& p)
{
    return p.ball_return_position.y;
}
// Both ends are excluded: with 0.4 and 1.6, a ball at exactly 0.4 m does not pass.
bool IsWithin(float value, float above, float below)
{
    return value > above && value < below;
}
float CharacterToNet(const Place& p)
{
    return AutoAdjustmentUtils::CalcDistanceToNet(p.args.CurrentCharacterPos_XZPlane);
}
bool IsFresh(const Place& p)
{
    return p.args.StaminaPercents > 0.5f;
}

// Room for what the animation covers.

float Sideways(const Place& p)
{
    // Ten centimetres of slack: an animation that moves 1.6 m sideways needs only 1.5 m of room.
    // The sign is dropped, so left and right count alike.
    return std::fabs(p.vectorDistCoveredByAnimation.x) - 0.1f;
}
bool HasRoomAside(const Place& p)
{
    return p.distance_to_return_point_x() >= Sideways(p);
}
/// A character that the ball comes to steps out of its way first.
bool IsAllowByDistCovered(const Place& p)
{
    // Example: the animation covers 1.8 m and the point is 0.5 m away. The 1.7 m of room is
    // missing, but a character in the ball's path that is not sprinting may still play it.
    bool canStepAside =
        p.is_character_in_trajectory_corridore && p.vectorDistCoveredByAnimation.x <= 2.0f && !p.isSprintNow();
    return canStepAside || HasRoomAside(p);
}
bool HasRoomForSprint(const Place& p)
{
    // The run before the animation starts. One that covers 2 m sideways thus needs 1.5 + 1.9 = 3.4
    // m.
    constexpr float shortestSprint = 1.5f;
    return p.distance_to_return_point_x() >= shortestSprint + Sideways(p);
}
bool HasRoomAhead(const Place& p)
{
    // No slack here, unlike sideways: the whole forward movement must fit in.
    return p.distanceZ_to_hit_point() >= std::fabs(p.vectorDistCoveredByAnimation.z);
}

// Strokes.

bool Always(const Place&)
{
    // Closes a table with an entry that fits any place, so that a search through it cannot come
    // back empty.
    return true;
}
bool CanBeAppliedBackpedaling(const Place& p)
{
    return p.is_backpedaling;
}
bool CanBeAppliedFlat(const Place& p)
{
    return p.spin_type == SpinType::Flat;
}
bool CanBeAppliedTopspin(const Place& p)
{
    return p.spin_type == SpinType::Topspin && IsWithin(Height(p), 0.4f, 1.6f);
}
bool CanBeAppliedLowTopspin(const Place& p)
{
    // Overlaps with the plain topspin: at 0.6 m both can fit, at 0.3 m only this one does.
    return Height(p) <= 0.7f;
}
bool CanBeAppliedAdjustmentTopspin(const Place& p)
{
    // Only for balls met after the bounce, whichever hand plays them; both the forehand and the
    // backhand table use it.
    return p.is_situation_for_shot_with_adjustment() && !p.is_before_bounce_adjustment_point &&
           IsWithin(Height(p), 0.4f, 1.5f);
}
bool CanBeAppliedTopspinForehandWide(const Place& p)
{
    return IsAllowByDistCovered(p) && IsWithin(p.adjustment_direction, 0.2f, 0.375f);
}
bool CanBeAppliedReverseForehand(const Place& p)
{
    return p.args.IsReverseForehandUnlocked && IsFresh(p);
}
bool CanBeAppliedPowerfulForehandFromIdle(const Place& p)
{
    // The opposite of the sprint shots: the point must be at most a metre away sideways, as the
    // stroke starts from a stand.
    return p.distance_to_return_point_x() <= 1.0f && p.canUseLongShots() && IsWithin(Height(p), 0.5f, 1.3f);
}
bool CanBeAppliedPowerfulForehandWithSprintAndRecovery(const Place& p)
{
    return Height(p) >= 0.55f && Height(p) <= 1.8f && IsAllowByDistCovered(p);
}
bool CanBeAppliedBasicForehandClosedStance(const Place& p)
{
    // Needs room both sideways and ahead, while the other ground strokes here look at the sideways
    // room at most.
    return IsWithin(Height(p), 0.7f, 1.7f) && IsAllowByDistCovered(p) && HasRoomAhead(p);
}
bool CanBeAppliedForehandWithSprint(const Place& p)
{
    return p.args.IsJumpingForehandUnlocked && IsAllowByDistCovered(p) && p.canUseLongShots() &&
           CharacterToNet(p) >= VolleyDive;
}
bool CanBeAppliedTwoHandedBackhand(const Place& p)
{
    // The speed limit keeps this for a character on the run; BackHandIdle needs the same unlocked
    // skill but no speed.
    return p.args.IsTwoHandedBackhandUnlocked && Height(p) <= 1.4f && IsAllowByDistCovered(p) &&
           p.modified_speed >= 5.0f;
}
bool CanBeAppliedBackHandIdle(const Place& p)
{
    return p.args.IsTwoHandedBackhandUnlocked;
}

// Jumps, from behind in the court only.

bool IsAcceptableForJumpingShot(const Place& p)
{
    ShotTypes incoming = p.args.IncomingShotType;
    // Slices and these volleys rule a jump out, even when the ball is met high enough.
    bool isFlat = incoming == ShotTypes::Slice || incoming == ShotTypes::Volley || incoming == ShotTypes::QuickVolley ||
                  incoming == ShotTypes::DifficultStretchVolley;
    // Both the character and the ball must be 9 m or more from the net, so neither a run from the
    // net nor a short ball leads to a jump.
    return Height(p) >= 0.5f && CharacterToNet(p) >= VolleyDive &&
           p.distance_from_net_to_ball_return_position() >= VolleyDive && !isFlat && !p.args.IsDropShotBoost;
}
bool CanBeAppliedForehandJump(const Place& p)
{
    return p.args.IsJumpingForehandUnlocked && IsAcceptableForJumpingShot(p);
}
bool CanBeAppliedRunForehand(const Place& p)
{
    // The same as the plain jump, plus room for the steps that come before it.
    return CanBeAppliedForehandJump(p) && IsAllowByDistCovered(p);
}
bool CanBeAppliedJumpingBackhand(const Place& p)
{
    return p.args.IsJumpingBackhandUnlocked && IsAcceptableForJumpingShot(p) && IsAllowByDistCovered(p);
}
bool CanBeAppliedRunAroundForehandJump(const Place& p)
{
    // Adds the conditions of a jump to those of running around the ball, so it needs both forehand
    // skills unlocked.
    return AimationCondition::CanBeAppliedRunAroundTopspin(p) && CanBeAppliedForehandJump(p);
}

// High balls after the bounce.

bool CanBeAppliedJumpAfterBounce(const Place& p)
{
    // Looser than the jumps above, with 7 m instead of 9 and no look at the incoming shot, but the
    // ball must have bounced. The forehand skill is asked for with either hand.
    return p.args.IsJumpingForehandUnlocked && Height(p) >= 0.5f && CharacterToNet(p) >= VolleyStretch &&
           p.distance_from_net_to_ball_return_position() >= VolleyStretch && !p.is_before_bounce_adjustment_point;
}
bool CanBeAppliedJumpAfterBounceForehand(const Place& p)
{
    return IsForehand(p) && IsAllowByDistCovered(p) && CanBeAppliedJumpAfterBounce(p);
}
bool CanBeAppliedJumpAfterBounceBackhand(const Place& p)
{
    return IsBackhand(p) && IsAllowByDistCovered(p) && CanBeAppliedJumpAfterBounce(p);
}
bool CanBeAppliedLobHigh(const Place& p)
{
    // The forehand reaches 10 cm higher than the backhand. Without a hand neither branch holds and
    // the shot is refused.
    return Height(p) > 0.9f && ((IsBackhand(p) && Height(p) < 1.9f) || (IsForehand(p) && Height(p) < 2.0f));
}
bool CanBeAppliedFlatHigh(const Place& p)
{
    // Has no lower limit. A forehand at 1.95 m is too high for this one but still fits the high
    // lob.
    return (IsBackhand(p) && Height(p) < 1.8f) || (IsForehand(p) && Height(p) < 1.85f);
}

// Volleys.

bool CanBeAppliedVolley(const Place& p)
{
    return p.is_volley && Height(p) <= 1.7f;
}
bool CanBeAppliedQuickVolley(const Place& p)
{
    return p.is_volley && Height(p) <= 1.8f;
}
bool CanBeAppliedQuickVolleyBoost(const Place& p)
{
    // The boost lifts the height limit that the plain quick volley has at 1.8 m.
    return p.is_volley;
}
bool CanBeAppliedLowVolley(const Place& p)
{
    return p.is_volley && Height(p) <= 0.7f;
}
bool CanBeAppliedForwardVolley(const Place& p)
{
    // The direction counts as ahead near either end of its scale. The two half volleys split this:
    // up to 0.15 plays the forward one, from 0.85 the other.
    bool isAhead = p.adjustment_direction < 0.15f || p.adjustment_direction > 0.85f;
    return p.is_volley && Height(p) <= 0.6f && p.height_type == AdjustmentHeightTypes::Low && isAhead;
}
bool CanBeAppliedHalfVolleyForwards(const Place& p)
{
    return p.is_volley && Height(p) <= 0.8f && p.adjustment_direction <= 0.15f;
}
bool CanBeAppliedHalfVolley(const Place& p)
{
    return p.is_volley && Height(p) <= 0.8f && p.adjustment_direction >= 0.85f;
}
bool CanBeAppliedLowVolleyWithSomeRecovery(const Place& p)
{
    return p.is_volley && IsBackhand(p) && Height(p) <= 0.6f;
}
bool IsLowVolleyWithSprint(const Place& p)
{
    // Does not ask whether the point is a volley; it excludes serves and needs room sideways and
    // ahead.
    return Height(p) <= 0.7f && !p.args.IsServeShot && IsAllowByDistCovered(p) && HasRoomAhead(p);
}
bool CanBeAppliedLowVolleyForehandWithSprint(const Place& p)
{
    return IsForehand(p) && IsLowVolleyWithSprint(p);
}
bool CanBeAppliedLowVolleyBackhandWithSprint(const Place& p)
{
    return IsBackhand(p) && IsLowVolleyWithSprint(p);
}

// Difficult shots: after one of these the character needs some seconds before the next.

bool CanBeAppliedShotWithSprint(const Place& p)
{
    // The only one of the difficult shots here that asks for a volley point itself, and only
    // within 7 m of the net.
    return p.is_volley && CharacterToNet(p) <= VolleyStretch && Height(p) >= 0.4f && Height(p) <= 1.6f &&
           IsAllowByDistCovered(p) && p.args.CanDoDifficultShot;
}
bool IsDifficultGroundStroke(const Place& p)
{
    // Balls between 0.6 and 1.4 m, both ends included. The distance to the net plays no part.
    return Height(p) >= 0.6f && Height(p) <= 1.4f && IsAllowByDistCovered(p) && p.args.CanDoDifficultShot;
}
bool CanBeAppliedForehead_Tavrin(const Place& p)
{
    return IsForehand(p) && IsDifficultGroundStroke(p);
}
bool CanBeAppliedDifficultTwoHandedBackhandWithRunAndRecovery(const Place& p)
{
    return IsBackhand(p) && IsDifficultGroundStroke(p);
}
bool IsDifficultStretchVolley(const Place& p)
{
    // A volley expert may do it at any speed, others need 5 or more. Real room aside is required:
    // standing in the ball's path does not replace it.
    return (p.modified_speed >= 5.0f || p.args.IsVolleyExpert) && Height(p) <= 1.5f &&
           CharacterToNet(p) <= VolleyStretch && HasRoomAside(p) && p.args.CanDoDifficultShot;
}
bool CanBeAppliedDifficultStretchBackhandVolley_Tavrin(const Place& p)
{
    return IsBackhand(p) && IsDifficultStretchVolley(p);
}
bool CanBeAppliedDifficultStretchForehandVolley_Tavrin(const Place& p)
{
    return IsForehand(p) && IsDifficultStretchVolley(p);
}
bool CanBeAppliedDifficultStretchBackhandVolley_Tavrin_boost(const Place& p)
{
    // Narrows the plain rule instead of replacing it, so with the boost active both versions fit
    // the same place.
    return p.args.IsVolleyBoostActive && CanBeAppliedDifficultStretchBackhandVolley_Tavrin(p);
}
bool CanBeAppliedDifficultStretchForehandVolley_Tavrin_boost(const Place& p)
{
    return p.args.IsVolleyBoostActive && CanBeAppliedDifficultStretchForehandVolley_Tavrin(p);
}

// The speed limit of 5 applies to backhands only; a forehand passes at any speed. Callers check
// the hand themselves and add the room they need.
bool IsVeryDifficult(const Place& p, float maxHeight)
{
    return IsFresh(p) && Height(p) <= maxHeight && p.args.CanDoDifficultShot &&
           (IsForehand(p) || p.modified_speed >= 5.0f);
}
bool CanBeAppliedVeryDifficultForehandWithSprint(const Place& p)
{
    return IsForehand(p) && IsVeryDifficult(p, 1.0f) && IsAllowByDistCovered(p);
}
bool CanBeAppliedVeryDifficultBackhandWithSprint(const Place& p)
{
    return IsBackhand(p) && IsVeryDifficult(p, 1.0f) && IsAllowByDistCovered(p);
}
bool CanBeAppliedVeryDifficultForehandWithSprint_CutVer_low(const Place& p)
{
    // Only the height differs from the normal version: a ball at 0.4 m fits both, one at 0.8 m
    // only the normal one.
    return IsForehand(p) && IsVeryDifficult(p, 0.5f) && IsAllowByDistCovered(p);
}
bool CanBeAppliedVeryDifficultBackhandWithSprint_CutVer_low(const Place& p)
{
    return IsBackhand(p) && IsVeryDifficult(p, 0.5f) && IsAllowByDistCovered(p);
}
bool CanBeAppliedVeryDifficultBackhandWithSprint_ForSprint(const Place& p)
{
    // Asks for the longer sprint distance, with no exception for a character in the ball's path.
    return IsBackhand(p) && IsVeryDifficult(p, 1.0f) && HasRoomForSprint(p);
}
bool CanBeAppliedVeryDifficultBackhandWithTurnAndRecovery(const Place& p)
{
    // Mirrored for the top player, so that one comparison serves both sides. If the animation
    // covers 2 m, x must be below 0.5: a ball at 1.0 passes for the top player (-1.0) but not for
    // the bottom one.
    float x = IsTop(p.args.CourtSide()) ? -p.ball_return_position.x : p.ball_return_position.x;
    return IsBackhand(p) && p.args.CanDoDifficultShot && x < p.vectorDistCoveredByAnimation.x - 1.5f &&
           Height(p) > 0.6f && Height(p) <= 1.2f && IsAllowByDistCovered(p);
}

// Dives.

bool IsDive(const Place& p, float maxHeight)
{
    // The ball may be met at most 2 m farther from the net than the character is: from 4 m, up to
    // 6 m. It keeps dives from going backwards.
    bool isBallBeside = AutoAdjustmentUtils::CalcDistanceToNet(p.ball_return_position) <= CharacterToNet(p) + 2.0f;
    return CharacterToNet(p) <= VolleyDive && Height(p) <= maxHeight && p.args.CanDoDifficultShot &&
           p.args.IncomingShotType != ShotTypes::Lob && isBallBeside;
}
bool IsPlainDive(const Place& p, float maxHeight)
{
    // The boost switches the plain dives off, so the two kinds never fit together. Only the plain
    // ones cost a look at stamina.
    return IsFresh(p) && !p.args.IsVolleyBoostActive && IsDive(p, maxHeight);
}
bool IsBoostedDive(const Place& p, float maxHeight)
{
    return p.args.IsVolleyBoostActive && IsDive(p, maxHeight);
}

bool CanBeAppliedDiveForehandVolleyLow(const Place& p)
{
    return IsForehand(p) && IsPlainDive(p, 0.4f) && IsAllowByDistCovered(p);
}
bool CanBeAppliedDiveForehandVolleyLow_ForSprint(const Place& p)
{
    return IsForehand(p) && IsPlainDive(p, 0.4f) && HasRoomForSprint(p);
}
bool CanBeAppliedDiveForehandVolleyMiddle(const Place& p)
{
    // Takes the low balls too: at 0.3 m both the low and the middle dive fit, at 1.0 m only the
    // middle one.
    return IsForehand(p) && IsPlainDive(p, 1.2f) && IsAllowByDistCovered(p);
}
bool CanBeAppliedDiveForehandVolleyMiddle_ForSprint(const Place& p)
{
    return IsForehand(p) && IsPlainDive(p, 1.2f) && HasRoomForSprint(p);
}
bool CanBeAppliedBackhandVolleyDive(const Place& p)
{
    return IsBackhand(p) && IsPlainDive(p, 1.2f) && IsAllowByDistCovered(p);
}
bool CanBeAppliedDiveForehandVolleyMiddleBoost(const Place& p)
{
    // With steps allowed the limit is 1.4 m; the sprint version below stops at 1.3 m.
    return IsForehand(p) && IsBoostedDive(p, 1.4f) && IsAllowByDistCovered(p);
}
bool CanBeAppliedDiveForehandVolleyMiddleBoost_ForSprint(const Place& p)
{
    return IsForehand(p) && IsBoostedDive(p, 1.3f) && HasRoomForSprint(p);
}
bool CanBeAppliedBackhandVolleyDiveBoost(const Place& p)
{
    return IsBackhand(p) && IsBoostedDive(p, 1.3f) && IsAllowByDistCovered(p);
}

// What is left when the character comes late.

bool CanBeAppliedDifficultStretchVolley(const Place& p)
{
    // Height and distance to the net are not checked here; the flag in the parameters has to cover
    // them.
    return p.can_use_difficult_stretch_volley && p.modified_speed >= 5.0f;
}
bool IsDeepReturn(const Place& p)
{
    // The ball must be met behind the service line and behind its bounce. With a bounce at 5 m, a
    // return at 8 m counts as deep and one at 6 m does not.
    float toNet = p.distance_from_net_to_ball_return_position();
    return toNet > ServiceLine && toNet > p.distance_from_net_to_bounce_position() &&
           p.point_type != AdjustmentSubType::MinimumMoveDistanceFailsave;
}
bool CanBeAppliedDifficultServe(const Place& p)
{
    // This rule and the next two divide the deep returns among them: a serve, a stretch, or else a
    // swing, so exactly one fits each deep return.
    return IsDeepReturn(p) && p.args.IsServeShot;
}
bool CanBeAppliedDifficultStretch(const Place& p)
{
    return IsDeepReturn(p) && !p.args.IsServeShot && p.can_use_stretch_volley;
}
bool CanBeAppliedDifficult_Swing(const Place& p)
{
    return IsDeepReturn(p) && !p.args.IsServeShot && !p.can_use_stretch_volley;
}

} // namespace

bool AimationCondition::CanBeAppliedRunAroundTopspin(const AimationSelectorParams& p)
{
    // The ball must be aimed less than 4 m from the middle and met less than 3 m away, or there is
    // no time to get around it. Stamina of exactly one half is enough here, though not for
    // IsFresh.
    return p.args.IsReverseForehandUnlocked && p.args.StaminaPercents >= 0.5f &&
           std::fabs(p.args.BallTargetPos.x) < 4.0f && p.distance_to_hit_point() < 3.0f;
}

using enum AdjustmentShotTypes;

std::span<const AimationCondition> AimationCondition::Jumping()
{
    // Static, so that the returned span stays valid after the function ends; the same holds for
    // all the tables below.
    static constexpr AimationCondition shots[] = {
        {SmallJumpForehandWithSmallStepsAndSomeRecovery, CanBeAppliedJumpAfterBounceForehand},
        {JumpingBackhand, CanBeAppliedJumpAfterBounceBackhand},
        {Lob, CanBeAppliedLobHigh},
        {JumpingForehandWithMoreStyle, CanBeAppliedJumpAfterBounce},
        {Flat, CanBeAppliedFlatHigh},
        {ForehandJump, CanBeAppliedJumpAfterBounce},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::ExtraPerfectSlice()
{
    // A backhand can play either, a forehand only the plain slice, which always fits.
    static constexpr AimationCondition shots[] = {
        {BackhandSliceWithSteps, IsBackhand, true},
        {Slice, Always, true},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::ExtraPerfectForehand()
{
    // The hand is not checked by most entries, so the table must be used for forehands only. No
    // entry fits everywhere: a very high ball with no room aside may match nothing.
    static constexpr AimationCondition shots[] = {
        {SmallJumpForehandWithSmallStepsAndSomeRecovery, CanBeAppliedRunForehand},
        {JumpingForehandWithMoreStyle, CanBeAppliedForehandJump, true},
        {PowerfulForehandFromIdle, CanBeAppliedPowerfulForehandFromIdle, true},
        {ForehandJump, CanBeAppliedForehandJump},
        {RunForehand, CanBeAppliedRunForehand},
        {ForehandWith3Steps, IsAllowByDistCovered},
        {ForehandWithSprint, CanBeAppliedForehandWithSprint},
        {TopspinForehandWide, CanBeAppliedTopspinForehandWide, true},
        {BackpedalingAdjustmentForehand, CanBeAppliedBackpedaling, true},
        {AdjustmentTopspin, CanBeAppliedAdjustmentTopspin, true},
        {PowerfulForehandFromIdle, CanBeAppliedPowerfulForehandFromIdle, true}, // twice as likely
        {ReverseForehand, CanBeAppliedReverseForehand, true},
        {Topspin, CanBeAppliedTopspin, true},
        {Flat, CanBeAppliedFlat, true},
        {LowTopspin, CanBeAppliedLowTopspin, true},
        {PowerfulForehandWithSprintAndRecovery, CanBeAppliedPowerfulForehandWithSprintAndRecovery},
        {BasicForehandClosedStance, CanBeAppliedBasicForehandClosedStance},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::ExtraPerfectRunAround()
{
    // All entries share the run-around rule and the jumps add to it, so if that rule fails none of
    // them fits.
    static constexpr AimationCondition shots[] = {
        {Topspin_runAround, CanBeAppliedRunAroundTopspin},
        {ReverseForehand, CanBeAppliedRunAroundTopspin},
        {PowerfulForehandFromIdle, CanBeAppliedRunAroundTopspin},
        {BackpedalingAdjustmentForehand, CanBeAppliedRunAroundTopspin},
        {ForehandJump, CanBeAppliedRunAroundForehandJump},
        {JumpingForehandWithMoreStyle, CanBeAppliedRunAroundForehandJump},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::ExtraPerfectBackhand()
{
    // Entries that share a predicate are available together; the two-handed pair thus offers two
    // animations for the same place.
    static constexpr AimationCondition shots[] = {
        {TwoHandedBackhand, CanBeAppliedTwoHandedBackhand},
        {TwoHandedBackhand_Backhand_CutVer, CanBeAppliedTwoHandedBackhand},
        {BackhandWithFastSteps, CanBeAppliedJumpingBackhand},
        {JumpingBackhand, CanBeAppliedJumpingBackhand},
        {BackHandIdle, CanBeAppliedBackHandIdle, true},
        {AdjustmentTopspin, CanBeAppliedAdjustmentTopspin, true},
        {Topspin, CanBeAppliedTopspin, true},
        {Flat, CanBeAppliedFlat, true},
        {LowTopspin, CanBeAppliedLowTopspin, true},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::PerfectVolleyBoost()
{
    // The low, forward and normal volleys keep their plain height limits here. Only the two
    // stretch volleys check the boost themselves, so the caller must choose this table when it is
    // active.
    static constexpr AimationCondition shots[] = {
        {LowVolleyBoost, CanBeAppliedLowVolley},
        {ForwardVolleyBoost, CanBeAppliedForwardVolley},
        {QuickVolleyBoost, CanBeAppliedQuickVolleyBoost},
        {VolleyBoost, CanBeAppliedVolley},
        {DifficultStretchBackhandVolley_Tavrin_boost, CanBeAppliedDifficultStretchBackhandVolley_Tavrin_boost},
        {DifficultStretchForehandVolley_Tavrin_boost, CanBeAppliedDifficultStretchForehandVolley_Tavrin_boost},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::PerfectVolley()
{
    // All entries but the two stretch volleys need a volley point, so for a ball after the bounce
    // only those two can remain.
    static constexpr AimationCondition shots[] = {
        {DifficultStretchBackhandVolley_Tavrin, CanBeAppliedDifficultStretchBackhandVolley_Tavrin},
        {DifficultStretchForehandVolley_Tavrin, CanBeAppliedDifficultStretchForehandVolley_Tavrin},
        {LowVolley, CanBeAppliedLowVolley},
        {ForwardVolley, CanBeAppliedForwardVolley},
        {Volley, CanBeAppliedVolley},
        {QuickVolley, CanBeAppliedQuickVolley},
        {HalfVolleyForwards, CanBeAppliedHalfVolleyForwards},
        {HalfVolley, CanBeAppliedHalfVolley},
        {LowVolleyWithSomeRecovery, CanBeAppliedLowVolleyWithSomeRecovery},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::DifficultVolley()
{
    // While the character recovers from a difficult shot, only the two low volleys with sprint can
    // still fit; the others ask for CanDoDifficultShot.
    static constexpr AimationCondition shots[] = {
        {DifficultTwoHandedBackhandWithRunAndRecovery, CanBeAppliedDifficultTwoHandedBackhandWithRunAndRecovery},
        {Forehead_Tavrin, CanBeAppliedForehead_Tavrin},
        {DifficultStretchBackhandVolley_Tavrin, CanBeAppliedDifficultStretchBackhandVolley_Tavrin},
        {DifficultStretchForehandVolley_Tavrin, CanBeAppliedDifficultStretchForehandVolley_Tavrin},
        {DifficultStretchBackhandVolley_Tavrin_boost, CanBeAppliedDifficultStretchBackhandVolley_Tavrin_boost},
        {DifficultStretchForehandVolley_Tavrin_boost, CanBeAppliedDifficultStretchForehandVolley_Tavrin_boost},
        {VeryDifficultBackhandWithSprint, CanBeAppliedVeryDifficultBackhandWithSprint},
        {VeryDifficultBackhandWithSprint_CutVer, CanBeAppliedVeryDifficultBackhandWithSprint},
        {VeryDifficultBackhandWithSprint_ForSprint, CanBeAppliedVeryDifficultBackhandWithSprint_ForSprint},
        {VeryDifficultForehandWithSprint, CanBeAppliedVeryDifficultForehandWithSprint},
        {VeryDifficultForehandWithSprint_CutVer, CanBeAppliedVeryDifficultForehandWithSprint},
        {VeryDifficultBackhandWithSprint_CutVer_low, CanBeAppliedVeryDifficultBackhandWithSprint_CutVer_low},
        {VeryDifficultForehandWithSprint_CutVer_low, CanBeAppliedVeryDifficultForehandWithSprint_CutVer_low},
        {LowVolleyForehandWithSprint, CanBeAppliedLowVolleyForehandWithSprint},
        {LowVolleyBackhandWithSprint, CanBeAppliedLowVolleyBackhandWithSprint},
        {ShotWithSprint, CanBeAppliedShotWithSprint},
        {VeryDifficultBackhandWithTurnAndRecovery, CanBeAppliedVeryDifficultBackhandWithTurnAndRecovery},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::Failsafe()
{
    // The last entry fits any place, so there is always something to play; it should stay the
    // fallback behind the more specific ones.
    static constexpr AimationCondition shots[] = {
        {DifficultStretchVolley, CanBeAppliedDifficultStretchVolley},
        {DifficultServe, CanBeAppliedDifficultServe},
        {DifficultStretch, CanBeAppliedDifficultStretch},
        {Difficult_Swing, CanBeAppliedDifficult_Swing},
        {Difficult_No_Swing, Always},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::FailsafeVolleyBoost()
{
    // The dives check the boost, the stretch volley does not. There is no fallback entry, so the
    // result can be empty.
    static constexpr AimationCondition shots[] = {
        {BackhandVolleyDiveBoost, CanBeAppliedBackhandVolleyDiveBoost},
        {DiveForehandVolleyMiddleBoost_ForSprint, CanBeAppliedDiveForehandVolleyMiddleBoost_ForSprint},
        {DiveForehandVolleyMiddleBoost, CanBeAppliedDiveForehandVolleyMiddleBoost},
        {DifficultStretchVolleyBoost, CanBeAppliedDifficultStretchVolley},
    };
    return shots;
}

std::span<const AimationCondition> AimationCondition::Dive()
{
    // Every entry rests on IsPlainDive: with the boost active, with half the stamina or less, or
    // more than 9 m from the net, none of them fits.
    static constexpr AimationCondition shots[] = {
        {DiveForehandVolleyLow_ForSprint, CanBeAppliedDiveForehandVolleyLow_ForSprint},
        {DiveForehandVolleyLow, CanBeAppliedDiveForehandVolleyLow},
        {DiveForehandVolleyMiddle, CanBeAppliedDiveForehandVolleyMiddle},
        {DiveForehandVolleyMiddle_ForSprint, CanBeAppliedDiveForehandVolleyMiddle_ForSprint},
        {BackhandVolleyDive, CanBeAppliedBackhandVolleyDive},
    };
    return shots;
}

} // namespace Orvanne::Kestrune
