#include "game/match/animation/AfterpointPlanner.h"

#include "game/match/animation/AnimationUtils.h"
#include "game/match/animation/MotionCycleController.h"
#include "game/match/animation/testing/PartsOf.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne::Kestrune {
namespace {

using enum PlayerCourtSides;

struct AfterpointPlannerTest : testing::Test
{
    /// What the local player shows after that point.
    MovementState EmotionAfter(PlayerCourtSides winner, GoalReasonTypes reason, int hits, float distanceToNet = 5.0f,
                               MovementState before = MovementState::Ready)
    {
        MatchStatisticsData& statistics = *match.Judge().MatchStatistics();
        statistics.LastGoalSide = winner;
        statistics.LastGoalReason = reason;
        statistics.CurrentServeStatistics = std::make_shared<ServeStatisticsData>();
        statistics.CurrentServeStatistics->ServeBallHitCount = hits;
        MotionSituation now = match.Player().AnimatedMovementSystem().MotionCycleController().Situation();
        now.Position = {0.0f, 0.0f, -distanceToNet};
        AnimatedMotion motion;
        motion.MotionParametrs.MotionCategories.PreviousMovementState = before;
        return AfterpointPlanner(match.Player(), now).AddAfterpointEmotionAnimation(motion);
    }

    TestMatch match;
};

} // namespace

TEST_F(AfterpointPlannerTest, ShowsWhatThePointMeansToThePlayer)
{
    using enum MovementState;
    EXPECT_EQ(EmotionAfter(BottomPlayer, GoalReasonTypes::Common, 3), WinShotBackhand);
    EXPECT_EQ(EmotionAfter(BottomPlayer, GoalReasonTypes::NetShot, 3), None); // a gift
    EXPECT_EQ(EmotionAfter(BottomPlayer, GoalReasonTypes::Common, 2), None);  // hardly a rally
    EXPECT_EQ(EmotionAfter(TopPlayer, GoalReasonTypes::NetShot, 3), Relaxed_1);
    EXPECT_EQ(EmotionAfter(TopPlayer, GoalReasonTypes::NetShot, 3, 1.8f), None); // too near to the net
    EXPECT_EQ(EmotionAfter(TopPlayer, GoalReasonTypes::NetShot, 3, 5.0f, LoseShotForehand), None);

    std::set<MovementState> shown;
    for (int i = 0; i < 60; ++i) {
        shown.insert(EmotionAfter(TopPlayer, GoalReasonTypes::Common, 3));
    }
    EXPECT_EQ(shown, (std::set{Relaxed_2, Relaxed_4, None}));
}

TEST_F(AfterpointPlannerTest, WalksBackTheWayThatIsNatural)
{
    struct Case
    {
        Vector3 way;
        const char* parts;
    };
    const Case cases[] = {{{0.0f, 0.0f, -1.2f}, "WalkBackwards"},
                          {{0.0f, 0.0f, 1.2f}, "FreeRelaxedTurn"},
                          {{3.0f, 0.0f, 0.0f}, "FreeTurnInMotion Walk FreeRelaxedTurn"}};
    for (const Case& test : cases) {
        MotionSituation now = match.Player().AnimatedMovementSystem().MotionCycleController().Situation();
        now.Position = {0.0f, 0.0f, -9.0f};
        AnimatedMotion motion;
        motion.MotionParametrs.TotalDistance = test.way.Length();
        motion.MotionParametrs.MotionCategories.TargetDirection =
            AnimationUtils::CalculateAngleToTargetPos({}, test.way, BottomPlayer);
        AfterpointPlanner(match.Player(), now).AddAfterpointMoveAnimation(motion);
        EXPECT_EQ(PartsOf(motion), test.parts);
    }
}

} // namespace Orvanne::Kestrune
