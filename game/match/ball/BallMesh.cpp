/*
 * Builds one ball mesh and one material on first use and lends the same pair to each renderer
 * passed to ShowOn. MakeMesh colours and shapes the felt first, then lays the seam over it as a
 * thin tube.
 */
#include "game/match/ball/BallMesh.h"

#include "engine/graphics/MeshBuilder.h"

namespace Orvanne::Kestrune {

namespace {

struct Shared
{
    std::shared_ptr<const Mesh> mesh;
    std::shared_ptr<Material> material;
};

std::shared_ptr<const Mesh> MakeMesh()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    builder.SetColor({0.84f, 0.95f, 0.22f});
    builder.Ball({}, Vector3::One() * BallMesh::Radius, 10);

    // The seam winds around the ball and meets itself.
    constexpr int pieces = 40;
    std::array<Vector3, pieces + 1> seam;
    for (int i = 0; i <= pieces; ++i) {
        float angle = 2.0f * Pi * static_cast<float>(i) / pieces;
        // Each point lies on the ball's surface. At 45 degrees the factors are 0.354, 0.354 and
        // 0.866, whose squares add up to 1.
        seam[static_cast<size_t>(i)] =
            Vector3{0.75f * std::cos(angle) + 0.25f * std::cos(3.0f * angle),
                    0.75f * std::sin(angle) - 0.25f * std::sin(3.0f * angle), 0.866f * std::sin(2.0f * angle)} *
            BallMesh::Radius;
    }
    builder.SetColor({0.97f, 0.98f, 0.92f});
    builder.Tube(seam, 0.004f, 4);
    mesh->Apply();
    return mesh;
}

} // namespace

void BallMesh::ShowOn(MeshRenderer& renderer)
{
    static ProcessState<Shared> shared;
    // Only the mesh is tested, so mesh and material must be made together.
    if (!shared->mesh) {
        shared->mesh = MakeMesh();
        shared->material = std::make_shared<Material>("lit");
    }
    renderer.SetMesh(shared->mesh);
    renderer.SetMaterial(shared->material);
}

} // namespace Orvanne::Kestrune
