#include "game/match/characters/figure/FaceShape.h"

#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/GameData.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(FaceShape, MovesBothSidesAlikeAndTurnsTheSurfaceWithThem)
{
    const Vector3 joint{0.0f, 1.6f, 0.0f};
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {{0.05f, 1.6f, 0.0f}, {-0.05f, 1.6f, 0.0f}, {0.07f, 1.6f, 0.0f}, {0.0f, 1.0f, 0.0f}};
    mesh->normals.assign(4, Vector3::Forward());
    mesh->AddTriangle(0, 1, 2);
    FigurePlan::Move cheek{.at = {0.05f, 0.0f, 0.0f}, .radii = Vector3::One() * 0.04f, .by = {0.01f, 0.0f, 0.02f}};
    std::shared_ptr<const Mesh> fitted = FaceShape({cheek}, joint).Fit(mesh);
    EXPECT_EQ(fitted->vertices[0], Vector3(0.06f, 1.6f, 0.02f));
    EXPECT_EQ(fitted->vertices[1], Vector3(-0.06f, 1.6f, 0.02f));
    EXPECT_EQ(fitted->vertices[3], mesh->vertices[3]);
    EXPECT_GT(fitted->normals[2].x, 0.3f) << "it slopes down from the cheek";
    EXPECT_NEAR(fitted->normals[2].Length(), 1.0f, 1e-3f);

    cheek.at.y = 0.5f;
    EXPECT_EQ(FaceShape({cheek}, joint).Fit(mesh), mesh) << "out of reach";
}

TEST(FaceShape, EverybodyHasHisOwnFace)
{
    std::set<std::pair<std::string, std::string>> faces;
    for (const auto& character : GameData::Instance().Characters) {
        EXPECT_TRUE(faces.emplace(character->ModelName, character->Face).second) << character->Id;
        bool isKnown =
            character->Face.empty() || FigurePlan::Load(character->ModelName).faces.contains(character->Face);
        EXPECT_TRUE(isKnown) << character->Face;
    }
}

} // namespace
} // namespace Orvanne::Kestrune
