#include "engine/sculpt/Reduce.h"
#include "engine/sculpt/Seam.h"

#include <gtest/gtest.h>

#include <set>

namespace Orvanne {
namespace {

float Ball(Vector3 point)
{
    return point.Length() - 0.1f;
}

/// How many edges have a triangle on one side only.
size_t CountOpenEdges(const Mesh& mesh)
{
    std::multiset<std::pair<uint32_t, uint32_t>> edges;
    const auto& corners = mesh.submeshes[0];
    for (size_t i = 0; i < corners.size(); ++i) {
        uint32_t next = corners[i % 3 == 2 ? i - 2 : i + 1];
        edges.insert(std::minmax(corners[i], next));
    }
    return static_cast<size_t>(std::ranges::count_if(edges, [&](const auto& edge) { return edges.count(edge) == 1; }));
}

Mesh HalfBall()
{
    Mesh ball = Skin(Ball, {{}, Vector3::One() * 0.12f}, 0.01f);
    return CutOff(ball, [](Vector3 point) { return point.y; });
}

TEST(Seam, ACutLeavesACleanBorder)
{
    Mesh half = Reduce(HalfBall(), 300, [](Vector3) { return 1.0f; });
    EXPECT_LE(half.submeshes[0].size() / 3, 300u);
    EXPECT_GT(CountOpenEdges(half), 8u);
    float highest = -1.0f;
    for (Vector3 vertex : half.vertices) {
        highest = std::max(highest, vertex.y);
    }
    EXPECT_NEAR(highest, 0.0f, 1e-4f) << "reducing keeps the border where it was";
}

TEST(Seam, ALooseHemClosesTheCloth)
{
    Mesh half = Reduce(HalfBall(), 300, [](Vector3) { return 1.0f; });
    Polish(half, Ball, 0.01f);
    half.colors.assign(half.vertices.size(), Color::White());
    size_t before = half.submeshes[0].size();
    size_t border = CountOpenEdges(half);
    Hem(half, 0.005f, true);
    EXPECT_EQ(half.submeshes[0].size(), before + border * 3 * 3);
    EXPECT_EQ(half.normals.size(), half.vertices.size());
    EXPECT_EQ(half.colors.size(), half.vertices.size());
}

TEST(Seam, TwoColoursMeetAlongALine)
{
    auto upper = [](Vector3 point) { return -point.y - 0.013f; };
    Mesh ball =
        SplitAlong(Reduce(Skin(Ball, {{}, Vector3::One() * 0.12f}, 0.01f), 300, [](Vector3) { return 1.0f; }), upper);
    ball.uv.resize(ball.vertices.size());
    Mark(ball, upper, 1.0f);
    const auto& corners = ball.submeshes[0];
    for (size_t i = 0; i < corners.size(); ++i) {
        bool isMarked = ball.uv[corners[i]].x == 1.0f;
        EXPECT_EQ(isMarked, ball.uv[corners[i / 3 * 3]].x == 1.0f) << "a triangle has one colour";
        EXPECT_TRUE(isMarked ? upper(ball.vertices[corners[i]]) < 0.001f : upper(ball.vertices[corners[i]]) > -0.001f);
    }
}

} // namespace
} // namespace Orvanne
