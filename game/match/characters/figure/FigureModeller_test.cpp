#include "engine/storage/Folders.h"
#include "game/match/characters/figure/FigureModeller.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(Figures, AllPiecesCanBeModelled)
{
    for (const auto& file : std::filesystem::directory_iterator(Folders::Content() / "figures")) {
        FigurePlan plan = FigurePlan::Load(file.path().stem());
        for (auto& [name, piece] : plan.pieces) {
            piece.detail *= 3.0f; // only to see that it is there: a third of the detail takes a tenth of the time
            auto mesh = FigureModeller(plan).Model(piece);
            ASSERT_FALSE(mesh->vertices.empty()) << file.path() << " " << name;
            EXPECT_LT(mesh->Bounds().Max().y, FigureModeller(plan).Bones().Height() + 0.05f) << name;
            EXPECT_GT(mesh->Bounds().Min().y, -0.02f) << name;
            for (const Mesh::BoneWeight& weight : mesh->boneWeights) {
                ASSERT_NEAR(weight.weights[0] + weight.weights[1] + weight.weights[2] + weight.weights[3], 1.0f, 1e-4f);
            }
        }
    }
}

} // namespace
} // namespace Orvanne::Kestrune
