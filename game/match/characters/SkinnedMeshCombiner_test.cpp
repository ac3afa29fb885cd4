/*
 * Builds three small pieces under one body, combines all but the head and checks that geometry,
 * bones, shape and colours arrive in the right places. The pieces differ on purpose in bone,
 * colour and uv, so that a mix-up shows.
 */
#include "engine/testing/TestWorld.h"
#include "game/match/characters/SkinnedMeshCombiner.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

SkinnedMeshRenderer& AddPiece(SceneObject& body, const char* name, uint8_t bone, Color color)
{
    auto mesh = std::make_shared<Mesh>();
    // The bone's number is also the first x, so a vertex tells which piece it comes from.
    mesh->vertices = {{bone * 1.0f, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    mesh->boneWeights.assign(3, {{bone}, {1.0f}});
    mesh->bindPoses.resize(HumanBoneCount);
    mesh->AddTriangle(0, 1, 2);
    mesh->blendShapes = {{"slim", {{0, 0, -1}, {}, {}}, {}}};
    if (bone > 1) {
        mesh->uv.assign(3, {0.5f, 0.0f}); // the first piece has none
    }
    auto& renderer = SceneObject::Create(name, &body).Add<SkinnedMeshRenderer>();
    renderer.SetMesh(std::move(mesh));
    renderer.SetMaterial(std::make_shared<Material>("figure"));
    renderer.Overrides().SetColor("_Color1", color);
    return renderer;
}

TEST(SkinnedMeshCombiner, KeepsPiecesShapesAndColours)
{
    TestWorld world;
    SceneObject& body = SceneObject::Create("Body");
    SkinnedMeshRenderer& head = AddPiece(body, "head", 9, Color::White());
    AddPiece(body, "shirt", 1, {1.0f, 0.0f, 0.0f});
    AddPiece(body, "shoes", 2, {0.0f, 1.0f, 0.0f}).SetBlendShapeWeight(0, 100.0f);

    SkinnedMeshRenderer& whole = SkinnedMeshCombiner::Combine(body, &head);
    const Mesh& mesh = *whole.Mesh();
    ASSERT_EQ(mesh.submeshes.size(), 2u);
    EXPECT_EQ(mesh.submeshes[1], (std::vector<uint32_t>{3, 4, 5}));
    // The shoes follow the shirt's 3 vertices. Their first one was (2, 0, 0), and `slim` at full
    // weight moves it by -1 in z.
    EXPECT_EQ(mesh.vertices[3], Vector3(2, 0, -1)) << "in the shape that it had";
    EXPECT_EQ(mesh.boneWeights[3].bones[0], 2);
    // Only the shoes brought uv; the shirt's 3 vertices had to be filled up.
    ASSERT_EQ(mesh.uv.size(), 6u);
    EXPECT_EQ(mesh.uv[3].x, 0.5f);
    EXPECT_EQ(whole.Materials()[0]->GetColor("_Color1"), (Color{1.0f, 0.0f, 0.0f}));
    EXPECT_EQ(whole.Materials()[1]->GetColor("_Color1"), (Color{0.0f, 1.0f, 0.0f}));
    ASSERT_EQ(body.Children().size(), 1u);
    EXPECT_EQ(body.Children()[0]->Name(), "head");
}

} // namespace
} // namespace Orvanne::Kestrune
