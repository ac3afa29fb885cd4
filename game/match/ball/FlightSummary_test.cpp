/*
 * Checks the moments found in a flight against the flight itself, on its first arc and after a
 * bounce. The balls start at z = -10 without spin and fly towards positive z, so a greater z is
 * further on.
 */
#include "game/match/ball/FlightSummary.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct FlightSummaryTest : testing::Test
{
    Trajectory Flight(Vector3 start, Vector3 velocity) const
    {
        Trajectory flight;
        flight.findBounceTime(ball, {start, velocity, {}}, 0.0f);
        return flight;
    }

    TennisBall ball;
    BounceSurface surface{SurfaceType::Acrilic};
};

TEST_F(FlightSummaryTest, TellsHeightsAsTheBallPassesThem)
{
    struct Case
    {
        float startHeight;
        float upwards;
        float height;
        bool isRising;
        bool isFalling;
    };
    for (Case test : {Case{1.0f, 6.0f, 2.0f, true, true},   // below, over and below
                      Case{1.0f, 6.0f, 5.0f, false, false}, // never that high
                      Case{2.0f, 3.0f, 1.0f, false, true},  // starts above
                      Case{2.0f, -1.0f, 1.0f, false, true}}) {
        Trajectory flight = Flight({0.0f, test.startHeight, -10.0f}, {1.0f, test.upwards, 18.0f});
        FlightSummary summary = FlightSummary::create(flight, ball, surface, test.height, 0);
        EXPECT_EQ(summary.rising.HasValue, test.isRising) << test.height;
        EXPECT_EQ(summary.falling.HasValue, test.isFalling) << test.height;
        for (const PositionInTime& crossing : {summary.rising, summary.falling}) {
            if (crossing.HasValue) {
                // A little more than the 0.01 m at which the search for a crossing stops.
                EXPECT_NEAR(crossing.position.y, test.height, 0.011f);
                EXPECT_LT(Distance(flight.evaluatePos(crossing.time), crossing.position), 1e-4f);
            }
        }
        EXPECT_TRUE(summary.top.valid);
        // A ball that starts downwards is highest at its start, so its top has time 0 and its
        // vertical velocity there needn't vanish.
        EXPECT_EQ(summary.top.time > 0.0f, test.upwards > 0.0f);
        EXPECT_NEAR(summary.top.time > 0.0f ? flight.evaluate(summary.top.time).velocity.y : 0.0f, 0.0f, 0.011f);
    }
}

TEST_F(FlightSummaryTest, GoesOnAfterABounce)
{
    Trajectory flight = Flight({0.0f, 1.0f, -10.0f}, {0.0f, 5.0f, 18.0f});
    FlightSummary second = FlightSummary::create(flight, ball, surface, 0.3f, 1);
    // Times count from the start of the first flight, so everything after the bounce comes later
    // than `bTime`.
    EXPECT_GT(second.rising.time, flight.bTime);
    EXPECT_GT(second.top.time, second.rising.time);
    EXPECT_GT(second.falling.time, second.top.time);
    EXPECT_GT(second.rising.position.z, flight.end.position.z);
}

TEST_F(FlightSummaryTest, FindsTheWayPastAPoint)
{
    Trajectory flight = Flight({0.0f, 1.0f, -10.0f}, {0.0f, 5.0f, 18.0f});
    // Two metres aside: the way to it is (2, 11), whose cosine with the flight is about 0.98, so
    // the ball is looked for at z ≈ 0.8 instead of 1.
    PositionInTime before = FlightSummary::closestTo(flight, ball, surface, {2.0f, 0.0f, 1.0f});
    EXPECT_TRUE(before.valid);
    EXPECT_LT(before.time, flight.bTime);
    // Straight ahead the cosine is 1, and the ball is looked for at the point's own z.
    PositionInTime behind = FlightSummary::closestTo(flight, ball, surface, {0.0f, 0.0f, flight.end.position.z + 2.0f});
    EXPECT_TRUE(behind.valid);
    EXPECT_NEAR(behind.position.z, flight.end.position.z + 2.0f, 0.02f);
    EXPECT_GT(behind.time, flight.bTime);
    EXPECT_FALSE(FlightSummary::closestTo(flight, ball, surface, {0.0f, 0.0f, -15.0f}).valid) << "behind the hitter";
}

} // namespace
} // namespace Orvanne::Kestrune
