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

TEST(Figures, LipsPartFromCornerToCorner)
{
    FigurePlan plan = FigurePlan::Load("woman");
    const FigurePlan::Piece& head = plan.pieces.at("head");
    auto mesh = FigureModeller(plan).Model(head);
    const Mesh::BlendShape& open = mesh->blendShapes.at(static_cast<size_t>(mesh->FindBlendShape("open")));
    Vector3 joint = FigureModeller(plan).Bones().BindPose()[static_cast<size_t>(HumanBone::Head)].position;
    auto isAtMouth = [&](uint32_t vertex) {
        Vector3 place = mesh->vertices[vertex] - joint;
        return std::fabs(place.x) < head.mouth[2].x && std::fabs(place.y - head.mouth[1].y) < 0.006f && place.z > 0.0f;
    };
    const auto& corners = mesh->submeshes.at(0);
    for (size_t i = 0; i < corners.size(); ++i) {
        uint32_t from = corners[i];
        uint32_t to = corners[i % 3 == 2 ? i - 2 : i + 1];
        if (isAtMouth(from) && isAtMouth(to)) {
            ASSERT_LT(Distance(open.vertices[from], open.vertices[to]), 0.008f)
                << "skin is left between them, " << mesh->vertices[from].x * 1000.0f << " mm beside the middle";
        }
    }

    float lowest = 0.0f;
    float highest = 0.0f;
    for (size_t i = 0; i < mesh->vertices.size(); ++i) {
        if (Distance(mesh->vertices[i] - joint, head.mouth.front()) < 0.012f) {
            lowest = std::min(lowest, open.vertices[i].y);
            highest = std::max(highest, open.vertices[i].y);
        }
    }
    EXPECT_LT(lowest, -0.01f);
    EXPECT_GT(highest, 0.0f);
}

} // namespace
} // namespace Orvanne::Kestrune
