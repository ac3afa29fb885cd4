#include "engine/sculpt/Reduce.h"
#include "engine/sculpt/Sculpture.h"
#include "engine/sculpt/Skin.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

/// Wrong as soon as the surface has a hole or a triangle looks inwards.
float Volume(const Mesh& mesh)
{
    float volume = 0.0f;
    const auto& corners = mesh.submeshes[0];
    for (size_t i = 0; i < corners.size(); i += 3) {
        volume +=
            Dot(mesh.vertices[corners[i]], Cross(mesh.vertices[corners[i + 1]], mesh.vertices[corners[i + 2]])) / 6.0f;
    }
    return volume;
}

TEST(Sculpture, GetsAClosedSkin)
{
    Sculpture sculpture;
    sculpture.Add(Sculpture::Ball{{0.0f, 1.0f, 0.0f}, {0.2f, 0.3f, 0.1f}, {}}, 0.0f);
    Sculpture::Bar bar{
        {1.0f, 0.0f, 0.0f}, {1.0f, 1.0f, 0.0f}, Vector3::Forward(), {{0.0f, 0.1f, 0.2f}, {1.0f, 0.1f, 0.2f}}, true};
    sculpture.Add(bar, 0.0f);
    sculpture.Cut(Sculpture::Ball{{0.0f, 1.0f, 0.0f}, {0.05f, 0.05f, 0.05f}, {}}, 0.0f);
    float wanted = 4.0f / 3.0f * Pi * (0.2f * 0.3f * 0.1f - 0.05f * 0.05f * 0.05f) + Pi * 0.1f * 0.2f;

    Bounds reach = sculpture.Reach();
    reach.extents += Vector3::One() * 0.05f;
    Solid solid = [&](Vector3 point) { return sculpture.Distance(point); };
    Mesh skin = Skin(solid, reach, 0.02f);
    Polish(skin, solid, 0.02f);
    EXPECT_NEAR(Volume(skin), wanted, wanted * 0.02f);

    Mesh reduced = Reduce(skin, 1500, [](Vector3) { return 1.0f; });
    EXPECT_LE(reduced.submeshes[0].size() / 3, 1500u);
    EXPECT_NEAR(Volume(reduced), wanted, wanted * 0.04f);
}

} // namespace
} // namespace Orvanne
