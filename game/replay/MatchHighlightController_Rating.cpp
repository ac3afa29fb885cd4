// How much a point is worth seeing again.

#include "game/replay/MatchHighlightController.h"

#include "game/match/adjustment/AutoAdjustmentUtils.h"
#include "game/match/animation/AnimationUtils.h"
#include "game/match/rules/ServeStatisticsData.h"

namespace Orvanne::Kestrune {

namespace {

/// So near to the net a stroke is one at the net.
constexpr float NearNet = 6.5f;

bool IsError(GoalReasonTypes reason)
{
    switch (reason) {
        using enum GoalReasonTypes;
    case Common:
    case SecondBounceOnCourt:
    case SecondBounceOutOfCourt:
        return false;
    // A reason that isn't listed counts as an error, so a new one that ends a point fairly has to
    // be added above, or its points may lose 1000.
    default:
        return true;
    }
}

// Strokes that are not everybody's. The numbers tell them apart: all later ones were made for special moments.

bool IsSpecial(MovementState shot)
{
    // Rests on the order of the enum: an ordinary stroke numbered after this one would be rated as
    // special.
    return shot >= MovementState::TwoHandedBackhand;
}

bool IsJump(MovementState shot)
{
    switch (shot) {
        using enum MovementState;
    case ForehandJump:
    case RunForehand:
    case JumpingForehandWithMoreStyle:
    case BackhandWithFastSteps:
    case JumpingBackhand:
    case BackhandWithFastSteps_CutVer:
    case FOREHAND_RUN_CutVer:
        return true;
    default:
        return false;
    }
}

bool IsVeryDifficult(MovementState shot)
{
    switch (shot) {
        using enum MovementState;
    case VeryDifficultBackhandWithSprint:
    case VeryDifficultForehandWithSprint:
    case VeryDifficultBackhandWithSprint_CutVer:
    case VeryDifficultForehandWithSprint_CutVer:
    case VeryDifficultBackhandWithSprint_ForSprint:
    case VeryDifficultBackhandWithSprint_CutVer_low:
    case VeryDifficultForehandWithSprint_CutVer_low:
    case Forehead_Tavrin:
    case Shot_BetweenTheLegs:
    case DifficultStretchBackhandVolley_Tavrin:
    case DifficultStretchForehandVolley_Tavrin:
    case LowVolleyWithSomeRecovery:
    case DifficultTwoHandedBackhandWithRunAndRecovery:
        return true;
    default:
        return false;
    }
}

// Adds to the other ratings and doesn't replace them: several of these strokes are also in
// `IsVeryDifficult` and can earn both bonuses.
bool IsExtraPerfect(MovementState shot)
{
    switch (shot) {
        using enum MovementState;
    case Forehead_Tavrin:
    case DifficultStretchBackhandVolley_Tavrin:
    case DifficultStretchForehandVolley_Tavrin:
    case DifficultStretchBackhandVolley_Tavrin_boost:
    case DifficultStretchForehandVolley_Tavrin_boost:
    case LowVolleyWithSomeRecovery:
    case PowerfulForehandWithSprintAndRecovery:
    case SmallJumpForehandWithSmallStepsAndSomeRecovery:
    case DifficultTwoHandedBackhandWithRunAndRecovery:
        return true;
    default:
        return false;
    }
}

bool IsStretchVolley(MovementState shot)
{
    switch (shot) {
        using enum MovementState;
    case DifficultStretchVolleyForehand:
    case DifficultStretchVolleyBackhand:
    case DifficultStretchVolleyForehandBoost:
    case DifficultStretchVolleyBackhandBoost:
        return true;
    default:
        return false;
    }
}

/// `weight`: the last strokes of a point count for more.
int32_t RateHit(const BallHitStatisticsData& hit, int32_t weight)
{
    constexpr float behindHisBack = 3.0f;
    // The fraction is dropped: the fourth hit starts with 8, the third with 6 out of 6.5.
    auto score = static_cast<int32_t>(2.0f + 1.5f * static_cast<float>(hit.HitNumber)); // rallies grow on people
    // The second number comes on top only for the hit that wins the match: a plain smash is worth
    // 30, or 70 as the last one.
    auto add = [&](int32_t forShot, int32_t forWinner) { score += forShot + (hit.IsMatchWinnerHit ? forWinner : 0); };

    // A lob earns something only if it comes down more than 3 farther from the net than the
    // receiver stood, that is, behind him.
    if (hit.ShotType == ShotTypes::Lob &&
        AutoAdjustmentUtils::CalcDistanceToNet(hit.BallTargetPos) >
            AutoAdjustmentUtils::CalcDistanceToNet(hit.ReceivingCharacterPos_RecoveryEnd) + behindHisBack) {
        add(20, 30);
    } else if (hit.ShotType == ShotTypes::Smash) {
        hit.ShotAnimation == MovementState::Smash ? add(30, 40) : add(20, 20);
    } else if (hit.ShotType == ShotTypes::Slice && hit.Timing == TimingState::Perfect) {
        add(10, 30);
    }
    if (hit.IsPowerShot) {
        add(5, 10);
    }
    if (AutoAdjustmentUtils::CalcDistanceToNet(hit.HittingCharacterPos) < NearNet &&
        IsStretchVolley(hit.ShotAnimation)) {
        add(20, 20);
    }
    // How the other one stood.
    if (AutoAdjustmentUtils::CalcDistanceToCourtCenterAxis(hit.ReceivingCharacterPos_RecoveryEnd) > 3.0f) {
        score -= 20;
    } else if (AutoAdjustmentUtils::CalcDistanceToNet(hit.ReceivingCharacterPos_RecoveryStart) > 9.0f &&
               AutoAdjustmentUtils::CalcDistanceToNet(hit.ReceivingCharacterPos_RecoveryEnd) < 6.0f) {
        score += 15;
    }

    MovementState shot = hit.ShotAnimation;
    if (IsSpecial(shot)) {
        // Among the last strokes, with weight 5, a very difficult one adds 30; earlier, with
        // weight 1, it adds 10. Other special strokes add 5 at any time.
        score += IsVeryDifficult(shot) ? 5 * weight + 5 : 5;
    }
    score += AnimationUtils::IsDiveMovement(shot) ? 10 * weight : 0;
    score += IsExtraPerfect(shot) ? 40 * weight : 0;
    // Not weighted, so it is worth the same at any place in the rally.
    score += shot == MovementState::Shot_BetweenTheLegs ? 200 : 0;
    return score;
}

// The cases go from rare to common and the first that fits decides, so a dive at the net doesn't
// also get the bonus of a jump.
int32_t RateWinner(int32_t score, const BallHitStatisticsData& last)
{
    constexpr int32_t worthIt = 70;
    MovementState shot = last.ShotAnimation;
    float toNet = AutoAdjustmentUtils::CalcDistanceToNet(last.HittingCharacterPos);
    bool isDive = AnimationUtils::IsDiveMovement(shot);
    if (isDive && toNet < NearNet) {
        return score + 100;
    }
    if (IsJump(shot) && toNet > 12.0f) {
        return score + 70;
    }
    if (AnimationUtils::IsServeMovement(shot)) { // nobody has returned it
        // Replaces the sum instead of adding to it, so that all aces rate alike, just above
        // `worthIt`.
        return 71;
    }
    bool isAtNet = !isDive && toNet < NearNet;
    // Lifts a modest winner to 80 but lowers nothing: 40 becomes 80, while 75 stays 75.
    return score < worthIt && (isAtNet || IsSpecial(shot)) ? 80 : score;
}

} // namespace

int32_t MatchHighlightController::CalculateServeScore(const ServeStatisticsData& serve)
{
    constexpr size_t lastStrokes = 3;
    const auto& hits = serve.BallHitStatistics;
    int32_t score = 0;
    for (size_t i = 0; i < hits.size(); ++i) {
        // Added on the left because the sizes are unsigned: `hits.size() - lastStrokes` would wrap
        // round in a point of two hits. Of five hits, those at 2, 3 and 4 get weight 5; in a point
        // of up to three, all do.
        score += RateHit(hits[i], i + lastStrokes >= hits.size() ? 5 : 1);
    }
    bool isError = IsError(serve.GoalReason);
    // The hits must be tested first, as `back()` needs one. A point without hits keeps the score
    // 0.
    if (!hits.empty() && serve.IsWinner() && !isError) {
        score = RateWinner(score, hits.back());
    }
    // Large enough to sink a good rally that ended in a mistake: 120 becomes -880. While no goal
    // has been scored, nothing is taken off.
    return isError && serve.IsGoalHappend ? score - 1000 : score;
}

} // namespace Orvanne::Kestrune
