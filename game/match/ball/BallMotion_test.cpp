/*
 * Plays whole flights in a TestWorld and checks what BallMotion tells its listeners and what state
 * it leaves behind. The tests strike through the service or create balls directly, advance the
 * world by steps, frames or seconds, and compare recorded events and positions with expected ones.
 * Hit and Plan build the two inputs: a shot, and the receiver's answer to it. The later tests
 * cover replay positions, the wait for another device, and the tossed ball with its serve.
 */
#include "game/match/ball/BallMotion.h"

#include "engine/animation/Animator.h"
#include "engine/testing/TestWorld.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/ball/BallGlow.h"
#include "game/match/ball/BallView.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/characters/CharacterBody.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/rules/Judge.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct BallMotionTest : testing::Test
{
    static std::shared_ptr<HitInfo> Hit(Vector3 start, Vector3 target, ShotTypes type = ShotTypes::TopSpin)
    {
        auto hit = std::make_shared<HitInfo>();
        hit->ShotType = type;
        hit->HandType = ShotHandTypes::Forehand;
        hit->Power = 1.0f;
        // The side follows from where the shot starts: z = -11 is the bottom player, z = 11 the
        // top one.
        hit->ShotFromCourtSide = start.z < 0.0f ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
        hit->StartPos = start;
        hit->ShotCirclePosition = target;
        hit->AimAt(target);
        return hit;
    }
    /// The far player hits to the near one.
    Ball& StrikeToLocalPlayer(Vector3 target = {1.0f, 0.0f, -8.0f})
    {
        service.Strike(Hit({0.0f, 1.0f, 11.0f}, target), true, true);
        return *service.CurrentBall();
    }
    // Times count from the strike, in seconds: swing is when the receiver starts to move, hit when
    // the ball gets to the return point. The fixed height of 0.8 there is what the custom hit
    // height is measured against in DrawsTheBallElsewhereThanItIs.
    static std::shared_ptr<AdjustmentParametrs> Plan(float swing, float hit, bool isReachable = true)
    {
        auto plan = std::make_shared<AdjustmentParametrs>();
        plan->AdjustmentPoint = std::make_shared<AdjustmentPoint>();
        AdjustmentPoint& point = *plan->AdjustmentPoint;
        point.MoveTime = swing;
        point.BallTimeToReachReturnPoint = point.BallTimeToReachReturnPoint_Pure = hit;
        point.AdjustmentShotType = AdjustmentShotTypes::Topspin;
        point.HandType = ShotHandTypes::Forehand;
        point.IsReachableByBounce = point.IsReachableByHeight = isReachable;
        plan->BallPosAtReturnPoint = {0.0f, 0.8f, -12.0f};
        return plan;
    }

    // Members are built from top to bottom, so the world must stay first: the match and the
    // service's object are created while it exists.
    TestWorld world;
    BallTestMatch& match = BallTestMatch::Start();
    BallMotion& service = SceneObject::Create("Balls").Add<BallMotion>();
};

TEST_F(BallMotionTest, TellsEachBounceAndTakesTheBallAwayAtTheFifth)
{
    std::vector<Vector3> bounces;
    auto subscription = BallMotion::BallOnGround_E.Add([&](const BallOnGroundEventArgs& args) {
        EXPECT_EQ(args.HitFromSide, PlayerCourtSides::BottomPlayer);
        // The ball has already counted this bounce when the event comes, while the list hasn't: at
        // the first one the count is 1 and the size still 0.
        EXPECT_EQ(service.CurrentBall()->BallBounceCount(), static_cast<int>(bounces.size()) + 1);
        bounces.push_back(args.Position);
    });
    service.Strike(Hit({0.0f, 1.0f, -10.0f}, {1.0f, 0.0f, 5.0f}), true, true);
    // Both forecasts are read before the first step, because the ball is gone by the time they are
    // compared.
    Vector3 first = service.CurrentBall()->FistBouncePosition();
    Vector3 second = service.CurrentBall()->SecondBouncePosition();
    for (int i = 0; i < 1000 && service.CurrentBall(); ++i) {
        world.Step();
    }
    EXPECT_FALSE(service.CurrentBall());
    // The fifth contact takes the ball away without an event, which is why four are heard.
    ASSERT_EQ(bounces.size(), 4u);
    EXPECT_LT(Distance(bounces[0], {1.0f, 0.0f, 5.0f}), 0.05f);
    EXPECT_LT(Distance(bounces[0], first), 0.05f);
    EXPECT_LT(Distance(bounces[1], second), 0.05f);
}

TEST_F(BallMotionTest, DropsABallThatHitsTheNet)
{
    // A late answer to a perfect slice.
    auto hit = Hit({0.0f, 0.6f, -11.0f}, {0.0f, 0.0f, 8.0f});
    hit->IncomingShotType = ShotTypes::Slice;
    hit->IncomingShotTiming = TimingState::Perfect;
    hit->ShotTiming = TimingState::Late;
    hit->Power = 1.2f;
    match.SetSkills(100);
    service.Strike(hit, true, true);
    ASSERT_TRUE(service.CurrentBall()->IsNetShot());
    EXPECT_TRUE(service.CurrentBall()->IsBallFlyingOutOrHittingNet());

    std::optional<Vector3> net;
    std::optional<Vector3> ground;
    auto onNet = BallMotion::BallOnNetCollision_E.Add([&](const BallOnNetCollisionEventArgs& args) {
        net = args.Position;
        EXPECT_TRUE(service.CurrentBall()->IsBallFlyingOutOrHittingNet()) << "they still see the flight that ends here";
    });
    // Later bounces must not replace the first, so a ground position that is already set is kept.
    auto onGround = BallMotion::BallOnGround_E.Add(
        [&](const BallOnGroundEventArgs& args) { ground = ground ? ground : args.Position; });
    for (int i = 0; i < 200 && !ground; ++i) {
        world.Step();
    }
    ASSERT_TRUE(net && ground);
    EXPECT_NEAR(net->z, 0.0f, 0.05f);
    // The shot started at z = -11 and the net stands at z = 0, so landing between -2 and 0 means
    // that it dropped just in front of the net.
    EXPECT_LT(ground->z, 0.0f) << "it falls back to the hitter's side";
    EXPECT_GT(ground->z, -2.0f);
}

TEST_F(BallMotionTest, TellsInEveryStepThatTheBallHasLeft)
{
    int steps = 0;
    auto subscription = BallMotion::BallOutOfGame_E.Add([&](const BallOutOfGameEventArgs&) { ++steps; });
    service.CreateBall({0.0f, 1.0f, 50.0f});
    // The ball already exists, so this isn't a new one. The strike is needed because FixedStep
    // skips a ball without a HitInfo; as the ball doesn't fly, it stays at z = 50 and is outside
    // in each step.
    service.StrikeWithParams(Hit({0.0f, 1.0f, 50.0f}, {0.0f, 0.0f, 60.0f}), {}, false, false);
    world.Steps(3);
    EXPECT_EQ(steps, 3);
    // The service answers a new serve by dropping the ball at once, so the count has to stop at 3.
    Judge::NewServeStarted.Invoke({});
    world.Steps(3);
    EXPECT_EQ(steps, 3);
    EXPECT_FALSE(service.CurrentBall());
}

TEST_F(BallMotionTest, TellsWhenTheReceiverSwingsAndHits)
{
    // A time of -1 means that the event must not come at all.
    struct Case
    {
        const char* what;
        Vector3 target;
        bool hasPlan;
        bool isReachable;
        float outAt;
        float swingAt;
        float hitAt;
    };
    for (Case test : {Case{"good ball", {1.0f, 0.0f, -8.0f}, true, true, -1.0f, 1.0f, 1.12f},
                      Case{"long ball", {1.0f, 0.0f, -14.0f}, true, true, 0.8f, 1.0f, 1.12f},
                      Case{"out of reach", {1.0f, 0.0f, -8.0f}, true, false, -1.0f, 1.0f, -1.0f},
                      Case{"no plan", {1.0f, 0.0f, -14.0f}, false, false, -1.0f, -1.0f, -1.0f}}) {
        // Starts anew in each round, so an event that never comes leaves the -1 that the table
        // expects.
        float outAt = -1.0f;
        float swingAt = -1.0f;
        float hitAt = -1.0f;
        auto out = Ball::BallGoingToOut_E.Add([&](const BallGoingToOutEventArgs& args) {
            outAt = args.Ball.InFlightTime();
            EXPECT_EQ(args.TimeBeforeBounce, 0.2f);
        });
        auto swing =
            Ball::BallReturnShotTime_E.Add([&](const BallEventArgs& args) { swingAt = args.Ball.InFlightTime(); });
        auto hit = Ball::BeforeHitBall_E.Add([&](const BallEventArgs& args) { hitAt = args.Ball.InFlightTime(); });
        Ball& ball = StrikeToLocalPlayer(test.target);
        if (test.hasPlan) {
            ball.InitWithAutoadjustment(Plan(1.0f, 1.51f, test.isReachable));
            EXPECT_EQ(ball.TimeToReturnHit(), test.isReachable ? 1.51f : -1.0f);
        }
        world.Steps(80);
        EXPECT_NEAR(outAt, test.outAt, 0.021f) << test.what;
        EXPECT_NEAR(swingAt, test.swingAt, 0.021f) << test.what;
        EXPECT_NEAR(hitAt, test.hitAt, 0.021f) << test.what;
    }
}

TEST_F(BallMotionTest, DrawsTheBallElsewhereThanItIs)
{
    Ball& ball = StrikeToLocalPlayer();
    ball.InitWithAutoadjustment(Plan(1.0f, 1.5f));
    // The return point is 0.8 high, so asking for 1.2 stretches heights by 1.2 / 0.8 = 1.5 after
    // the bounce, the factor checked below.
    ball.SetAfterBounceCustomHitHeight(1.2f);
    while (ball.BallBounceCount() == 0) {
        world.Step();
    }
    world.Steps(10);
    Vector3 real = ball.GeometricInfo().position;
    EXPECT_EQ(ball.Position(), real);
    EXPECT_FLOAT_EQ(ball.GetPositionWithOffset().y, real.y * 1.5f);
    // The picture is only asked to be a tenth higher than the real ball here, not the full half.
    EXPECT_GT(ball.View().Transform().Position().y, real.y * 1.1f);

    // Frames between two steps move only the picture, and always forwards.
    float last = ball.View().Transform().Position().z;
    int steps = Time::FixedStepCount();
    world.Frame(0.004);
    world.Frame(0.004);
    // Guards the check itself: had a fixed step slipped into these 8 ms, the real ball would have
    // moved as well.
    ASSERT_EQ(Time::FixedStepCount(), steps);
    // The ball flies from the far player towards negative z, so forwards means a smaller z.
    EXPECT_LT(ball.View().Transform().Position().z, last);
    EXPECT_EQ(ball.Position(), real);

    // 0.5 / 0.8 would be 0.625 and pull the ball down, so no offset is applied.
    ball.SetAfterBounceCustomHitHeight(0.5f);
    EXPECT_EQ(ball.GetPositionWithOffset(), real) << "never lower than it is";
}

TEST_F(BallMotionTest, LooksLikeItsShot)
{
    using enum BallDisplayType;
    struct Case
    {
        ShotTypes type;
        bool isPowerShot;
        bool isWeakBounce;
        BallDisplayType look;
    };
    for (Case test :
         {Case{ShotTypes::TopSpin, false, false, CommonTrail}, Case{ShotTypes::Slice, false, false, SliceTrail},
          Case{ShotTypes::Lob, false, false, LobTrail}, Case{ShotTypes::TopSpin, true, false, PowerTrail | BrightTrail},
          Case{ShotTypes::TopSpin, true, true, BoostDropShotTrail | SliceTrail}}) {
        // The boost belongs to the match and the weak bounce to the hit; the last case needs both,
        // so they are set before the strike.
        match.Boost = test.isWeakBounce ? BoostType::DropShot : BoostType::None;
        auto hit = Hit({0.0f, 1.0f, 11.0f}, {0.0f, 0.0f, -5.0f}, test.type);
        hit->IsPowerShot = test.isPowerShot;
        hit->IsWeakBounce = test.isWeakBounce;
        service.Strike(hit, true, true);
        Ball& ball = *service.CurrentBall();
        // TrailReset comes with the strike, is still there after one step and is gone after the
        // second. A weak bounce also replaces the power look, although that hit is a power shot
        // too.
        EXPECT_EQ(ball.BallTrailAndStateType(), test.look | TrailReset) << EnumName(test.type);
        EXPECT_EQ(ball.View().Boost().Tint.a > 0.0f, test.isWeakBounce);
        world.Step();
        EXPECT_TRUE(Has(ball.BallTrailAndStateType(), TrailReset)) << "a recorded frame has it";
        world.Step();
        EXPECT_EQ(ball.BallTrailAndStateType(), test.look);
    }
}

TEST_F(BallMotionTest, PutsABallWhereARecordingHasIt)
{
    service.SetBallPosition({1.0f, 2.0f, 3.0f});
    ASSERT_TRUE(service.CurrentBall());
    EXPECT_EQ(service.CurrentBall()->Position(), Vector3(1.0f, 2.0f, 3.0f));
    // A zero position stands for a frame without a ball, so the ball must be gone.
    service.SetBallPosition({});
    EXPECT_FALSE(service.CurrentBall());

    // One that vanishes slowly doesn't take the next one with it.
    StrikeToLocalPlayer();
    service.DestroyCurrentBall(false);
    // Struck while the earlier ball's one second delay is still running, and on the same object.
    StrikeToLocalPlayer();
    world.Advance(0.5);
    // Stops the flight so that its own bounces can't end the ball. In all 1.5 s pass, longer than
    // the old delay, so that delay would have shown its effect by now.
    service.StopBallMotionCoroutine();
    world.Advance(1.0);
    ASSERT_TRUE(service.CurrentBall());
    EXPECT_TRUE(service.CurrentBall()->HitInfo());
}

TEST_F(BallMotionTest, WaitsForTheOtherDeviceBeforeAPointIsLost)
{
    service.Strike(Hit({0.0f, 1.0f, -11.0f}, {0.0f, 0.0f, 8.0f}), true, true);
    // Without an adjustment point both PVP methods would do nothing, and each check would read
    // false.
    service.CurrentBall()->InitWithAutoadjustment(Plan(1.0f, 1.5f));
    world.Steps(60);
    ASSERT_TRUE(IsTop(service.CurrentBall()->BallCourtSide()));
    EXPECT_FALSE(service.ForbidJudgeAddScore()) << "an opponent on this device";
    // Has to come before the statuses below, which are ignored in a match that isn't networked.
    match.IsRemote = true;
    EXPECT_TRUE(service.ForbidJudgeAddScore());
    service.SetReceivedStatusForPVPBall(false);
    EXPECT_TRUE(service.ForbidJudgeAddScore()) << "it was hit";
    service.SetReceivedStatusForPVPBall(true);
    EXPECT_FALSE(service.ForbidJudgeAddScore()) << "it was missed";
}

TEST_F(BallMotionTest, TossesTheBallFromTheHand)
{
    SceneObject& server = SceneObject::Create("Server");
    server.Add<Animator>();
    CharacterBody& body = server.Add<CharacterBody>();
    Vector3 hand = body.HandPivotLeft().Transform().Position();

    // The given position is zero, yet the ball must lie in the hand: a toss follows the hand until
    // it is let go.
    FakeBall& ball = service.CreateFakeBall({}, body, FakeBall::FakeBallBehaviourType::Toss);
    world.Steps(14);
    EXPECT_EQ(ball.Transform().Position(), hand);
    for (int i = 15; i <= 100; ++i) {
        world.Step();
        // Good swipes are met between these steps, with the racket an arm's length above where the hand lets go.
        if (i >= 57 && i <= 77) {
            EXPECT_NEAR(ball.Transform().Position().y, hand.y + 1.4f, 0.25f) << i;
        }
    }
    // Step 100 is the end of the toss, where its normalized time reaches 1.
    EXPECT_NEAR(ball.NormalizedTossTime(), 1.0f, 1e-4f);

    // Creating a fake ball destroys the one before, so ball must not be used from here on, nor
    // quick after the next.
    FakeBall& quick = service.CreateFakeBall(hand, body, FakeBall::FakeBallBehaviourType::QuickToss);
    world.Steps(39);
    EXPECT_NEAR(quick.Transform().Position().y, hand.y + 1.1f, 0.1f) << "there the racket is in that moment";

    FakeBall& bounced = service.CreateFakeBall(hand, body, FakeBall::FakeBallBehaviourType::Bounse);
    for (int i = 0; i < 200; ++i) {
        world.Step();
        // Over 200 steps the ball must stay between the ground and a little above the hand,
        // whichever part of its bouncing a step falls on.
        EXPECT_GT(bounced.Transform().Position().y, 0.0f);
        EXPECT_LT(bounced.Transform().Position().y, hand.y + 0.1f);
    }
    service.DestoryCurrentFakeBall();
    EXPECT_FALSE(service.CurrentFakeBall());
}

TEST_F(BallMotionTest, WhoServesInTheClubHitsTheServiceBox)
{
    SceneObject& server = SceneObject::Create("Server");
    server.Transform().SetPosition({-0.5f, 0.0f, -12.1f});
    server.Add<Animator>();
    CharacterBody& body = server.Add<CharacterBody>();
    // Starts at 2.7, the height BallMotion names for serves, slightly in front of the server.
    FakeBall& ball = service.CreateFakeBall({-0.4f, 2.7f, -11.8f}, body, FakeBall::FakeBallBehaviourType::QuickToss);
    ball.Serve();
    Vector3 last = ball.Transform().Position();
    std::optional<Vector3> bounce;
    for (int i = 0; i < 200; ++i) {
        world.Step();
        Vector3 now = ball.Transform().Position();
        ASSERT_GT(now.y, 0.0f);
        // The net's plane lies between the last two positions, so this holds in the step in which
        // the ball crosses it.
        if (last.z < 0.0f && now.z >= 0.0f) {
            EXPECT_GT(now.y, 1.0f) << "over the net";
        }
        // The ball falls from the serve on, so the first rise means that it has bounced. Of the
        // heights 0.30, 0.08 and 0.25 the middle one is kept, the lowest that was seen.
        if (!bounce && now.y > last.y) {
            bounce = last;
        }
        last = now;
    }
    ASSERT_TRUE(bounce);
    // Allows x from 0 to 4 and z from 1.6 to 6.4: the box diagonally across from a server who
    // stands at x = -0.5.
    EXPECT_NEAR(bounce->x, 2.0f, 2.0f);
    EXPECT_NEAR(bounce->z, 4.0f, 2.4f);
}

} // namespace
} // namespace Orvanne::Kestrune
