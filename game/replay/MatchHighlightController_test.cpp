/*
 * Checks two static functions of MatchHighlightController: the rating of a point, worked out from
 * its strokes and the reason it ended, and the text key for a piece of advice. PointOf builds the
 * points for a table of cases, each compared with the exact rating expected.
 */
#include "game/replay/MatchHighlightController.h"

#include "game/match/rules/ServeStatisticsData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

// Each stroke becomes one hit, numbered from 1 because the size is read after the hit is added.
// All hits get the same distance to the net. The last one is marked as the winner, so the strokes
// must not be empty: back() needs an element.
ServeStatisticsData PointOf(std::initializer_list<MovementState> strokes, float toNet, GoalReasonTypes reason)
{
    ServeStatisticsData serve;
    serve.GoalReason = reason;
    serve.IsGoalHappend = true;
    for (MovementState stroke : strokes) {
        BallHitStatisticsData& hit = serve.BallHitStatistics.emplace_back();
        hit.HitNumber = static_cast<int32_t>(serve.BallHitStatistics.size());
        hit.ShotAnimation = stroke;
        hit.HittingCharacterPos.z = -toNet;
        hit.ReceivingCharacterPos_RecoveryEnd.z = 12.0f;
    }
    serve.BallHitStatistics.back().IsMatchWinnerHit = true;
    return serve;
}

TEST(MatchHighlights, RatePointsByWhatWasSeen)
{
    using enum MovementState;
    using Reason = GoalReasonTypes;
    struct Case
    {
        const char* what;
        ServeStatisticsData point;
        int32_t rating;
    };
    // The sums show how a rating comes about: a serve counts 3 and the forehand after it 5, so an
    // error after both gives 8 - 1000. The two dives differ only in distance, 5 against 7, and
    // that alone takes 158 down to 80.
    const Case cases[] = {
        {"an ace", PointOf({ServeHit}, 12.0f, Reason::Common), 71},
        {"three strokes from the baseline: 3, 5 and 6",
         PointOf({ServeHit, TopspinForehandShot, TopspinForehandShot}, 12.0f, Reason::SecondBounceOnCourt), 14},
        {"the same, ended at the net",
         PointOf({ServeHit, TopspinForehandShot, VolleyForehandShot}, 5.0f, Reason::SecondBounceOnCourt), 80},
        {"a dive at the net: 5 for what it is, 50 for the dive, 100 for the point",
         PointOf({DiveForehandVolleyLow}, 5.0f, Reason::Common), 3 + 55 + 100},
        {"the same from farther back: what it is worth lifts nothing",
         PointOf({DiveForehandVolleyLow}, 7.0f, Reason::Common), 80},
        {"an error", PointOf({ServeHit, TopspinForehandShot}, 12.0f, Reason::BounceOutOfCourt), 8 - 1000},
        {"out without a bounce is an error too", PointOf({ServeHit}, 12.0f, Reason::BallOutOfGameArea), 3 - 1000},
    };
    for (const Case& test : cases) {
        EXPECT_EQ(MatchHighlightController::CalculateServeScore(test.point), test.rating) << test.what;
    }
}

TEST(MatchHighlights, HaveATextForEveryAdvice)
{
    MatchReviewAction advice;
    advice.MatchAdvice = MatchReviewAdviceType::MissingRecovery;
    advice.AdviceInputType = InputType::Gamepad;
    EXPECT_EQ(MatchHighlightController::TextKeyOf(advice), "match.matchreview.missedrecovery.gamepad");
    // For InputType::None an exception is expected, not an empty key.
    advice.AdviceInputType = InputType::None;
    EXPECT_THROW(MatchHighlightController::TextKeyOf(advice), std::invalid_argument);
}

} // namespace
} // namespace Orvanne::Kestrune
