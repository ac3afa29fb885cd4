/*
 * Pins down the edge cases of the plane and space helpers: degenerate lines, feet beyond a
 * segment, oversized rectangles, points on a polygon's edge, the sign of angles and rounding at
 * the half.
 */
#include "game/core/Geometry.h"

#include "game/core/Utils.h"
#include "game/core/Vector3Utils.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Geometry, ProjectsOnLinesAndSegments)
{
    // The line doesn't stop at B: the foot lies at z = 25 although B is at 10.
    EXPECT_EQ(Geometry::getPerpendicular({0, 0, 0}, {0, 0, 10}, {3, 4, 25}), (Vector3{0, 0, 25}));
    EXPECT_EQ(Geometry::getPerpendicular({1, 2, 3}, {1, 2, 3}, {9, 9, 9}), (Vector3{1, 2, 3}));

    Vector2 from{-5.487f, -11.885f};
    Vector2 to{5.487f, 11.885f};
    // This point is the segment's direction turned by a right angle, so its foot is the midpoint,
    // here the origin.
    EXPECT_EQ(Geometry::project2segment({11.885f, -5.487f}, from, to), Vector2::Zero());
    EXPECT_EQ(Geometry::project2segment({7.0f, 20.0f}, from, to), to);
    EXPECT_EQ(Geometry::project2segment({-7.0f, -20.0f}, from, to), from);
}

TEST(Geometry, MovesARectangleIntoItsBorders)
{
    Rect borders{0, 0, 6, 6};
    // x rises from -3 to 0 and y falls from 5 to 6 - 2 = 4, which puts the centre at (1, 5).
    EXPECT_EQ(Geometry::KeepRectInBorders({-3, 5, 2, 2}, borders).Center(), (Vector2{1, 5}));
    // A width of 10 can't fit into 6, so x becomes 6 - 10 = -4 and the left side sticks out.
    EXPECT_EQ(Geometry::KeepRectInBorders({2, 2, 10, 2}, borders).XMax(), 6.0f);
    EXPECT_EQ(Geometry::CreateRect({10, 10}, {4, 2}, {0.5f, 1.0f}).Center(), (Vector2{10, 9}));
}

TEST(Vector3Utils, TellsInsideFromOutsideAndLeftFromRight)
{
    const Vector2 square[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    // Edges aren't treated alike: a point on the left edge at x = 0 counts as inside, one on the
    // right edge at x = 1 as outside.
    const std::pair<Vector2, bool> cases[] = {{{0.5f, 0.5f}, true},
                                              {{1.5f, 0.5f}, false},
                                              {{0.0f, 0.5f}, true},
                                              {{1.0f, 0.5f}, false},
                                              {{0.5f, -0.1f}, false}};
    for (auto [point, isInside] : cases) {
        EXPECT_EQ(Vector3Utils::IsInsidePolygon(square, point), isInside) << point.x << " " << point.y;
    }
    EXPECT_FALSE(Vector3Utils::IsInsidePolygon({}, {0, 0}));

    // Turning from x towards z is negative, and the reverse is positive.
    EXPECT_FLOAT_EQ(Vector3Utils::AngleY({1, 0, 0}, {0, 0, 1}), -90.0f);
    EXPECT_FLOAT_EQ(Vector3Utils::AngleY({0, 0, 1}, {1, 0, 0}), 90.0f);
}

TEST(Utils, RoundsToMultiples)
{
    EXPECT_EQ(Utils::RoundTo(7.2f, 5), 5);
    // 7.5 is halfway between 5 and 10 and goes up. A step of zero, below, gives 0.
    EXPECT_EQ(Utils::RoundTo(7.5f, 5), 10);
    EXPECT_EQ(Utils::RoundTo(-8.0f, 5), -5);
    EXPECT_EQ(Utils::RoundTo(8.0f, 0), 0);
}

} // namespace
} // namespace Orvanne::Kestrune
