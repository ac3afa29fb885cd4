/*
 * Checks flights and bounces against exact numbers and against cases that can be worked out by
 * hand. The first test runs the whole chain of fit, ground search and bounce and compares bits;
 * the second takes the air away and compares with a parabola. The last two try TennisBall alone,
 * mostly at its thresholds: the least spin that lifts and the edges of the net.
 */
#include "game/match/ball/Trajectory.h"

#include "game/match/ball/PhysicConsts.h"

#include <bit>
#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

std::vector<uint32_t> BitsOf(std::initializer_list<Vector3> vectors)
{
    std::vector<uint32_t> bits;
    for (Vector3 v : vectors) {
        for (float value : {v.x, v.y, v.z}) {
            // As bits, 0 and −0 differ, which a comparison of floats would not show.
            bits.push_back(std::bit_cast<uint32_t>(value));
        }
    }
    return bits;
}

TEST(Trajectory, ComesOutTheSameToTheLastBitInEveryBuild)
{
    // Worked out by a second program that rounds every single step to 32 bits.
    struct Case
    {
        GeometricInfo launch;
        // Twelve numbers: position and velocity at the ground, then velocity and spin after the
        // bounce.
        std::vector<uint32_t> landingAndBounce;
    };
    const Case cases[] = {
        {{{1.5f, 0.9f, -11.2f}, {-3.1f, 5.4f, 21.7f}, {250.0f, 0.0f, 35.7f}},
         {0xbf4cc41a, 0xb8af3500, 0x409cc565, 0xbfeccd50, 0xc0bf660b, 0x414f337e, 0xbfc9532a, 0x40991e6f, 0x41302e40,
          0x43b268f0, 0x00000000, 0x424be21d}},
        {{{0.9f, 2.7f, -11.9f}, {-4.2f, -3.3f, 51.0f}, {}},
         {0xbf688a27, 0xb7d30400, 0x4120f02a, 0xc0274020, 0xc0cb9806, 0x41fddcc6, 0xc0062a2c, 0x40a2e004, 0x41cba497,
          0x43acee9b, 0x00000000, 0x41e3dd06}},
        {{{-2.0f, 1.1f, -9.0f}, {1.0f, 6.0f, 18.0f}, {-400.0f, 0.0f, 22.0f}},
         {0xbf66b98e, 0xb79dc000, 0x412c6597, 0x3f094f10, 0xc0c17a9b, 0x411a810e, 0x3e533940, 0x409ac87b, 0x406b82dc,
          0xc28d6a9c, 0x00000000, 0x40740c38}},
    };
    TennisBall ball;
    for (const Case& test : cases) {
        Trajectory flight;
        // Duration 0 makes the fit start from the fall time without air.
        flight.findBounceTime(ball, test.launch, 0.0f);
        GeometricInfo bounced = ball.bounce(flight.end, BounceSurface(SurfaceType::Clay));
        EXPECT_EQ(BitsOf({flight.end.position, flight.end.velocity, bounced.velocity, bounced.omega}),
                  test.landingAndBounce);
    }
}

TEST(Trajectory, IsAParabolaWithoutAir)
{
    TennisBall ball;
    // Takes away the drag, and with it the lift, which is a multiple of the drag; gravity alone
    // remains.
    ball.Cdf1 = 0.0f;
    Trajectory flight;
    flight.integrate5(ball, {{0.0f, 1.0f, 0.0f}, {0.0f, 0.0f, 10.0f}, {}}, 0.0f);
    EXPECT_NEAR(flight.bTime, 0.4515f, 0.0001f);
    // Started too early, the search must still come to the same time.
    flight.refine(0.3f);
    EXPECT_NEAR(flight.bTime, 0.4515f, 0.0001f);
    EXPECT_LT(Distance(flight.evaluatePos(0.2f), {0.0f, 1.0f - 0.5f * 9.81f * 0.04f, 2.0f}), 1e-5f);
    // At 10 m/s the plane is reached after 0.3 s, when the ball has fallen about 0.44 m.
    EXPECT_NEAR(flight.netHeight(3.0f).height, 1.0f - 0.5f * 9.81f * 0.09f, 1e-4f);
    EXPECT_LT(flight.netHeight(-3.0f).time, 0.0f);
}

TEST(TennisBall, LiftsOnlyABallThatSpins)
{
    TennisBall ball;
    EXPECT_EQ(ball.acceleration({}, {}), PhysicConsts::gravity);
    Vector3 velocity{0.0f, 0.0f, 20.0f};
    // Lift needs a spin above 0.1, so at 0.1 there is none. The velocity is level, so drag leaves
    // y alone.
    EXPECT_EQ(ball.acceleration(velocity, {0.1f, 0.0f, 0.0f}).y, -9.81f);
    EXPECT_LT(ball.acceleration(velocity, {0.1001f, 0.0f, 0.0f}).y, -9.81f) << "topspin pulls down";
    EXPECT_GT(ball.acceleration(velocity, {-200.0f, 0.0f, 0.0f}).y, -8.0f) << "underspin carries";
}

TEST(TennisBall, BouncesOffGroundAndNet)
{
    TennisBall ball;
    for (auto [surface, share] :
         {std::pair{SurfaceType::Clay, 0.80f}, {SurfaceType::Acrilic, 0.77f}, {SurfaceType::Grass, 0.73f}}) {
        // Straight down and without spin nothing slides, so friction is 0 and just the surface's
        // share of the speed comes back.
        EXPECT_EQ(ball.bounce({{}, {0.0f, -5.0f, 0.0f}, {}}, BounceSurface(surface)).velocity,
                  Vector3(0, 5 * share, 0));
    }
    struct Case
    {
        float height;
        float depth;
        bool isNet;
    };
    // The bounds are exclusive: heights of 0.1 and of the net's top, and a depth of 0.05, no
    // longer count as net. Within them the velocity shrinks to a twentieth and z turns round.
    for (Case test : {Case{0.05f, 0.0f, false},
                      {0.1f, 0.0f, false},
                      {0.5f, 0.0f, true},
                      {0.5f, 0.05f, false},
                      {PhysicConsts::netHeight, 0.0f, false}}) {
        GeometricInfo out = ball.bounce({{0.0f, test.height, test.depth}, {2.0f, -1.0f, 20.0f}, {100.0f, 0.0f, 0.0f}},
                                        BounceSurface(SurfaceType::Acrilic));
        EXPECT_EQ(out.velocity == Vector3(0.1f, -0.05f, -1.0f), test.isNet) << test.height << " " << test.depth;
    }
    EXPECT_THROW(BounceSurface(static_cast<SurfaceType>(3)), std::invalid_argument);
}

} // namespace
} // namespace Orvanne::Kestrune
