#include "game/match/ball/BallMotion.h"

#include "engine/testing/TestWorld.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/ball/testing/BallTestMatch.h"
#include "game/match/ball/testing/SampleHits.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct BallMotionTest : testing::Test
{
    std::shared_ptr<HitInfo> Hit(Vector3 start, Vector3 target, PlayerCourtSides side = PlayerCourtSides::BottomPlayer)
    {
        auto hit = std::make_shared<HitInfo>();
        hit->ShotType = ShotTypes::TopSpin;
        hit->HandType = ShotHandTypes::Forehand;
        hit->Power = 1.0f;
        hit->ShotFromCourtSide = side;
        hit->StartPos = start;
        hit->ShotCirclePosition = target;
        hit->AimAt(target);
        return hit;
    }

    TestWorld world;
    BallTestMatch& match = BallTestMatch::Start();
    BallMotion& service = SceneObject::Create("Balls").Add<BallMotion>();
};

TEST_F(BallMotionTest, TellsEachBounceAndTakesTheBallAwayAfterTheFifth)
{
    std::vector<Vector3> bounces;
    auto subscription = BallMotion::BallOnGround_E.Add([&](const BallOnGroundEventArgs& args) {
        EXPECT_EQ(args.HitFromSide, PlayerCourtSides::BottomPlayer);
        EXPECT_EQ(service.CurrentBall()->BallBounceCount(), static_cast<int>(bounces.size()) + 1);
        bounces.push_back(args.Position);
    });
    service.Strike(Hit({0.0f, 1.0f, -10.0f}, {1.0f, 0.0f, 5.0f}), true, true);
    Vector3 first = service.CurrentBall()->FistBouncePosition();
    Vector3 second = service.CurrentBall()->SecondBouncePosition();
    for (int i = 0; i < 1000 && service.CurrentBall(); ++i) {
        world.Step();
    }
    EXPECT_FALSE(service.CurrentBall());
    ASSERT_EQ(bounces.size(), 4u);
    EXPECT_LT(Distance(bounces[0], {1.0f, 0.0f, 5.0f}), 0.05f);
    EXPECT_LT(Distance(bounces[0], first), 0.05f);
    EXPECT_LT(Distance(bounces[1], second), 0.05f);
}

} // namespace
} // namespace Orvanne::Kestrune
