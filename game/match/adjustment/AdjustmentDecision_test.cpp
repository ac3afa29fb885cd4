/*
 * Each test strikes a fixed ball from the near side (negative z) and checks the plan that
 * CharacterAutoAdjustment makes for the far player. Decision does all the work in its constructor:
 * it sets up a match, places the answering player, strikes the ball and asks for the plan, so a
 * test only reads the chosen point and the situation behind it. The tests cover balls that are
 * reached, a lob met after the bounce, and balls that are lost.
 */
#include "game/data/profile/PlayerSkills.h"
#include "game/match/adjustment/CharacterAutoAdjustment.h"
#include "game/match/ball/testing/SampleHits.h"
#include "game/match/testing/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

/// How the far player would answer a ball of the near one.
class Decision
{
public:
    // The steps build on each other: the player must stand in place and the ball must be struck
    // before the plan is asked for, since the plan is made once and stored.
    Decision(ShotTypes ball, Vector3 target, Vector3 standing, ShotTypes wish = ShotTypes::None, bool isInNet = false,
             int skill = 0)
    {
        _match.Opponent().Skills().IncAllWithCap(skill);
        _match.Serve();
        _match.Opponent().AnimatedMovementSystem().StopAndSetPosition(standing, true);
        // The fixed seed gives the same sample hit on every run, so the heights and distances
        // below can be compared with numbers.
        UniformRandom random(3);
        auto hit = std::make_shared<HitInfo>(SampleHit(ball, random, Grid::BM()->Model().Parameters()));
        // A smash is struck from 2.5 m up and 5 m behind the net, any other ball from 1 m up and
        // 12 m behind it.
        hit->StartPos = {1.0f, ball == ShotTypes::Smash ? 2.5f : 1.0f, ball == ShotTypes::Smash ? -5.0f : -12.0f};
        hit->ShotCirclePosition = target;
        hit->AimAt(target);
        hit->Character = _match.Player();
        Grid::BM()->Strike(hit, true, true);
        // The net hit is forced on the ball after the strike and before the plan is made, so the
        // plan already sees it.
        if (isInNet) {
            _match.TheBall()->Parametrs()->ForceNetHit(true);
        }
        // The shot the player wishes for reaches the plan through his next hit point; None leaves
        // the choice open.
        _match.Opponent().GameBehaviour().SetNextHitPoint(
            std::make_shared<ShotPoint>(Vector3{0.0f, 0.0f, -9.0f}, wish));
        HitBallEventArgs args;
        args.StartPos = hit->StartPos;
        args.TargetPos = hit->TargetPos;
        args.ShotFromSide = PlayerCourtSides::BottomPlayer;
        args.ShotType = hit->ShotType;
        args.HitInfo = hit;
        _plan = _match.Opponent().Object().Get<CharacterAutoAdjustment>()->AutoAdjustment(args);
    }

    // Dereferences without a check, so it holds only for a plan that has a point.
    const AdjustmentPoint& Point() const { return *_plan->AdjustmentParametrs->AdjustmentPoint; }
    const AdjustmentSituation& Situation() const { return _plan->AdjustmentSituation; }

private:
    TestMatch _match{1, MatchTypes::Friendly, true};
    CharacterAutoAdjustment::Plan _plan;
};

TEST(AdjustmentDecision, PlaysWhatTheBallAndThePlayerAskFor)
{
    using enum ShotTypes;
    using Shot = AdjustmentShotTypes;
    struct Case
    {
        const char* name;
        ShotTypes ball;
        Vector3 target;
        Vector3 standing;
        ShotTypes wish;
        Shot played;
        float height;
    };
    // The first three rows differ only in the wish, so they show that it changes the shot but not
    // the height of 0.96 m.
    for (const Case& c : {
             Case{"a rally", TopSpin, {1, 0, 9}, {0, 0, 12}, None, Shot::Topspin, 0.96f},
             {"a slice", TopSpin, {1, 0, 9}, {0, 0, 12}, Slice, Shot::BackhandSliceWithSteps, 0.96f},
             {"a lob", TopSpin, {1, 0, 9}, {0, 0, 12}, Lob, Shot::Lob, 0.96f},
             {"at the net", TopSpin, {1, 0, 9}, {0.5f, 0, 4}, None, Shot::QuickVolley, 1.66f},
             {"too quick for a smash", TopSpin, {1, 0, 10}, {-0.7f, 0, 2.5f}, None, Shot::Volley, 2.18f},
             {"a drop shot", Drop, {1, 0, 3}, {0.5f, 0, 12}, None, Shot::AdjustmentTopspin, 0.56f},
         }) {
        SCOPED_TRACE(c.name);
        Decision answer(c.ball, c.target, c.standing, c.wish);
        EXPECT_EQ(answer.Point().AdjustmentShotType, c.played);
        EXPECT_NEAR(answer.Point().BallReturnPos.y, c.height, 0.05f);
        EXPECT_TRUE(answer.Point().IsReachableForHit());
    }
}

/// Over his head at the net: one who is fast enough runs back and lets it bounce.
TEST(AdjustmentDecision, AnswersALobAfterTheBounce)
{
    constexpr int skill = 100;
    Decision answer(ShotTypes::Lob, {3, 0, 7}, {-0.5f, 0, 4.5f}, ShotTypes::None, false, skill);
    EXPECT_EQ(answer.Point().PointType, AdjustmentSubType::RiseAfterBounceLob);
    EXPECT_TRUE(answer.Point().IsComfortablyReachable());
    // He stood 4.5 m from the net, so a ball met beyond 8 m means that he ran back.
    EXPECT_GT(answer.Point().BallReturnPos.z, 8.0f);
}

/// He runs after it for a while, and shows that he gives up.
TEST(AdjustmentDecision, LosesBallsWithGrace)
{
    using enum ShotTypes;
    struct Case
    {
        const char* name;
        ShotTypes ball;
        Vector3 target;
        Vector3 standing;
        /// He stops so far before where he runs to.
        Vector3 towards;
        // Measured between the planned position and the goal. For the deep lob the goal is about 8
        // m from where he stands, so stopping 5 m short leaves a run of some 3 m.
        float stopsBefore;
    };
    for (const Case& c : {
             Case{"passed at the net", TopSpin, {3.5f, 0, 9}, {-1.5f, 0, 4}, {2.84f, 0, 3.48f}, 3.0f},
             {"a deep lob", Lob, {1, 0, 11}, {0.5f, 0, 3}, {1, 0, 11}, 5.0f},
             {"a high lob", Lob, {3.8f, 0, 11}, {-3.5f, 0, 2}, {2.62f, 0, 1.3f}, 1.0f},
             {"a smash", Smash, {3.8f, 0, 9}, {-3.5f, 0, 12}, {4.1f, 0, 10.48f}, 3.0f},
         }) {
        SCOPED_TRACE(c.name);
        Decision answer(c.ball, c.target, c.standing);
        const AdjustmentPoint& point = answer.Point();
        EXPECT_FALSE(point.IsReachable());
        EXPECT_EQ(point.DisapointmentType, AdjustmentDisapointmentTypes::Common);
        EXPECT_TRUE(point.CanPlayDisapointmentWithMotion);
        EXPECT_NEAR(Distance(point.CharacterPos, c.towards), c.stopsBefore, 0.05f);
    }
    // The same ball and place as the rally above, which he reaches there; only the net hit makes
    // the difference.
    Decision answer(TopSpin, {1, 0, 9}, {0, 0, 12}, None, true);
    EXPECT_EQ(answer.Point().PointType, AdjustmentSubType::NetHitProjection);
    EXPECT_FALSE(answer.Point().IsReachable()) << "though he stands where it would have come to";
    // A ball in the net yields its projection as the single candidate, with no others beside it.
    EXPECT_EQ(answer.Situation().AdjustmentPoints.size(), 1u);
}

} // namespace
} // namespace Orvanne::Kestrune
