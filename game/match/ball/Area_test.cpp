/*
 * Checks Area and Line against points worked out by hand. Most Area tests use one constant
 * rectangle, so expected values can be read off its edges, while a notched polygon, a narrow strip
 * and freshly reshaped areas cover what it can't show. The queries look at x and z. Several write
 * a result through a reference as well as returning a bool, and then both are checked.
 */
#include "game/match/ball/Area.h"

#include "engine/testing/TestWorld.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/Line.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

// Spans x from -4 to 4 and z from 0 to 12. The literals in the tests below follow from these
// edges, so a change here changes them too.
const Area Half = Area::Box(-4.0f, 0.0f, 4.0f, 12.0f);

TEST(Area, KnowsWhatLiesInIt)
{
    TestWorld world;
    float line = BallMotion::BallFootprintRadius();
    struct Case
    {
        Vector3 point;
        bool inPolygon;
        bool inBox;
        bool ballIsIn;
        Vector3 outOfBox;
    };
    // Points on the upper x or z edge are outside the polygon but inside the box, while the corner
    // at the lower edges is in both. The overshoot is measured from the edge and not from the
    // ball's margin, so it is reported even where the ball still counts as in. In the last case -5
    // is 1 short of -4, and 13.5 is 1.5 past 12.
    const Case cases[] = {
        {{0.0f, 3.0f, 6.0f}, true, true, true, {}},
        {{-4.0f, 0.0f, 0.0f}, true, true, true, {}},
        {{4.0f, 0.0f, 6.0f}, false, true, true, {}},
        {{0.0f, 0.0f, 12.0f}, false, true, true, {}},
        {{4.0f + line * 0.9f, 0.0f, 6.0f}, false, false, true, {line * 0.9f, 0.0f, 0.0f}},
        {{4.0f + line * 1.1f, 0.0f, 6.0f}, false, false, false, {line * 1.1f, 0.0f, 0.0f}},
        {{-5.0f, 0.0f, 13.5f}, false, false, false, {-1.0f, 0.0f, 1.5f}},
    };
    for (const Case& test : cases) {
        Vector3 outOfBox;
        EXPECT_EQ(Half.Contains(test.point), test.inPolygon) << test.point.x << " " << test.point.z;
        EXPECT_EQ(Half.IsContainsInAreaBox(test.point, 0.0f), test.inBox) << test.point.x << " " << test.point.z;
        EXPECT_EQ(Half.ContainsInAreaBoxWithBallMargin(test.point, outOfBox), test.ballIsIn) << test.point.x;
        EXPECT_LT(Distance(outOfBox, test.outOfBox), 1e-5f) << test.point.x << " " << test.point.z;
    }
    // A corner bitten off: the box still has it.
    Area bitten({{0.0f, 0.0f}, {4.0f, 0.0f}, {4.0f, 4.0f}, {2.0f, 2.0f}, {0.0f, 4.0f}});
    // At x = 2 the notch reaches down to z = 2, so z = 3 lies outside the polygon.
    EXPECT_FALSE(bitten.Contains({2.0f, 0.0f, 3.0f}));
    EXPECT_TRUE(bitten.IsContainsInAreaBox({2.0f, 0.0f, 3.0f}, 0.0f));
}

TEST(Area, ClampsToItsBox)
{
    // The margin widens the box here, 4 + 0.5 = 4.5, but narrows it in ClampPoint, 4 - 0.5 = 3.5.
    EXPECT_EQ(Half.ClampPositionToAreaBox({9.0f, 1.0f, -3.0f}, 0.5f), Vector3(4.5f, 1.0f, -0.5f));
    EXPECT_EQ(Half.ClampPoint({9.0f, 1.0f, -3.0f}, 0.5f), Vector3(3.5f, 1.0f, 0.5f));
    // A NaN has to come out as the upper bound, 4 - 1 = 3.
    EXPECT_EQ(Half.ClampPoint({std::nanf(""), 0.0f, 5.0f}, 1.0f), Vector3(3.0f, 0.0f, 5.0f));
    // Only the chosen corner is round.
    using enum Area::AreaBoxPointType;
    Vector3 corner{4.0f, 0.0f, 12.0f};
    Vector3 rounded = Half.ClampPointWithCornerRadius(corner, 0.0f, 1.0f, TopRight);
    // The arc's centre lies one radius in from both edges, at (3, 11).
    EXPECT_NEAR(Distance(rounded, {3.0f, 0.0f, 11.0f}), 1.0f, 1e-5f);
    EXPECT_EQ(Half.ClampPointWithCornerRadius(corner, 0.0f, 1.0f, BottomLeft), corner);
}

TEST(Area, FindsWhereAWayCrossesItsBorder)
{
    Vector3 point;
    EXPECT_TRUE(Half.GetAreaPointInDirection({0.0f, 0.0f, 6.0f}, {10.0f, 0.0f, 6.0f}, point, 1.0f));
    EXPECT_EQ(point, Vector3(3.0f, 0.0f, 6.0f));
    // This way ends at x = 1, before it reaches the border at 4.
    EXPECT_FALSE(Half.GetAreaPointInDirection({0.0f, 0.0f, 6.0f}, {1.0f, 0.0f, 6.0f}, point, 0.0f));
    for (bool isClosest : {false, true}) {
        EXPECT_TRUE(Half.GetAreaPointInDirectionWithDistancePriority({-9.0f, 0.0f, 6.0f}, {9.0f, 0.0f, 6.0f}, point,
                                                                     0.0f, isClosest));
        EXPECT_EQ(point, Vector3(isClosest ? -4.0f : 4.0f, 0.0f, 6.0f));
    }
    // It crosses x = -4 but ends inside, and that gives no point even when the closest is asked
    // for.
    EXPECT_FALSE(
        Half.GetAreaPointInDirectionWithDistancePriority({-9.0f, 0.0f, 6.0f}, {0.0f, 0.0f, 6.0f}, point, 0.0f, true));
    EXPECT_EQ(Half.ClampLine({0.0f, 0.0f, 6.0f}, {0.0f, 0.0f, 20.0f}), Vector3(0.0f, 0.0f, 12.0f));
    // The z is the last argument, not the 1.5 that the line has at x = 4.
    EXPECT_EQ(Half.GetAreaPointInProjection_X({0.0f, 0.0f, 1.0f}, {8.0f, 0.0f, 2.0f}, 7.0f), Vector3(4.0f, 0.0f, 7.0f));
}

TEST(Area, MeasuresHowMuchOfACircleLiesOutside)
{
    const float disc = Pi * 4.0f;
    struct Case
    {
        Vector3 centre;
        float outside;
        float tolerance;
    };
    // A centre on an edge leaves half the disc outside, and one on a corner leaves three quarters.
    // Wholly inside or outside must be exact.
    for (Case test : {Case{{0.0f, 0.0f, 6.0f}, 0.0f, 0.0f}, Case{{9.0f, 0.0f, 6.0f}, disc, 0.0f},
                      Case{{4.0f, 0.0f, 6.0f}, disc / 2, 1e-3f}, Case{{4.0f, 0.0f, 12.0f}, disc * 3 / 4, 1e-3f}}) {
        EXPECT_NEAR(Half.CalcIntersectionArea(test.centre, 2.0f), test.outside, test.tolerance) << test.centre.x;
    }
    // A narrow strip cuts it on both sides.
    Area strip = Area::Box(-1.0f, 0.0f, 1.0f, 12.0f);
    // A chord 1 from the centre of a circle of radius 2 spans 120 degrees, which cuts off 4π/3 -
    // √3, about 2.46.
    float segment = 4.0f * Pi / 3.0f - std::sqrt(3.0f);
    EXPECT_NEAR(strip.CalcIntersectionArea({0.0f, 0.0f, 6.0f}, 2.0f), 2.0f * segment, 1e-3f);
}

TEST(Area, IsReshapedAroundItsAnchor)
{
    using enum Area::AreaBoxPointType;
    for (auto type : {TopLeft, TopRight, BottomLeft, BottomRight, Center}) {
        Area area;
        area.ModifyArea({2.0f, 0.0f, 7.0f}, type, {3.0f, 0.0f, 5.0f});
        EXPECT_EQ(area.GetAreaBoxPosition(type), Vector3(2.0f, 0.0f, 7.0f));
        EXPECT_EQ(area.Size(), Vector2(3.0f, 5.0f));
    }
    Area band;
    band.ModifyAreaAsTopAreaFullCourtWidthPart(Half, 2.5f);
    // The band starts at z = 12 - 2.5 = 9.5.
    EXPECT_TRUE(band.Contains({3.9f, 0.0f, 9.6f}));
    EXPECT_FALSE(band.Contains({3.9f, 0.0f, 9.4f}));
    try {
        Half.GetAreaBoxPosition(AllCorners);
        FAIL();
    } catch (const std::out_of_range& error) {
        EXPECT_STREQ(error.what(), "Unsupported Box Area Point Type: AllCorners");
    }
}

TEST(Line, HoldsThoseBesideIt)
{
    Line line{{-8.0f, 0.0f, -12.0f}, {8.0f, 0.0f, -12.0f}, 1.0f};
    struct Case
    {
        Vector3 position;
        bool isOnLine;
    };
    // The line itself doesn't count as beside it. The clamped point is written in every case, and
    // x = 9 is kept although the line ends at 8.
    for (Case test : {Case{{3.0f, 0.0f, -11.5f}, true}, Case{{3.0f, 0.0f, -10.5f}, false},
                      Case{{9.0f, 0.0f, -11.5f}, false}, Case{{3.0f, 0.0f, -12.0f}, false}}) {
        Vector3 clamped;
        EXPECT_EQ(line.IsPositionInBuffer(test.position, clamped), test.isOnLine) << test.position.z;
        EXPECT_EQ(clamped, Vector3(test.position.x, 0.0f, -12.0f));
    }
    Vector3 crossing;
    EXPECT_TRUE(line.IsLineIntersected({0.0f, 0.0f, -10.0f}, {2.0f, 0.0f, -14.0f}, crossing, true));
    EXPECT_EQ(crossing, Vector3(1.0f, 0.0f, -12.0f));
    // With the last argument true, only one direction of crossing counts.
    EXPECT_FALSE(line.IsLineIntersected({2.0f, 0.0f, -14.0f}, {0.0f, 0.0f, -10.0f}, crossing, true));
}

} // namespace
} // namespace Orvanne::Kestrune
