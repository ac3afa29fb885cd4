#include "game/match/characters/figure/FigureModel.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/match/characters/figure/FigureMaterial.h"
#include "game/match/characters/figure/FigureMeshes.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FigureModel> figureModelType;

} // namespace

void FigureModel::Describe(Fields& fields)
{
    fields("plan", &FigureModel::Plan)("colors", &FigureModel::Colors)("turns",
                                                                       &FigureModel::Turns)("hips", &FigureModel::Hips);
}

void FigureModel::Created()
{
    if (!Graphics::IsOpen()) {
        return;
    }
    const Skeleton& skeleton = FigureMeshes::Bones(Plan);
    std::array<Quaternion, HumanBoneCount> turns;
    for (auto [bone, angles] : Turns) {
        turns[static_cast<size_t>(bone)] = Quaternion::Euler(angles);
    }
    std::array<BonePlace, HumanBoneCount> pose;
    skeleton.Place(skeleton.Offset(HumanBone::Hips) + Hips, turns, pose);
    for (const auto& [name, colors] : Colors) {
        bool areEyes = name == "eyes";
        auto& renderer = SceneObject::Create(name, &Object()).Add<SkinnedMeshRenderer>();
        renderer.SetMesh(areEyes ? FigureMeshes::Eyes(Plan, colors.at(0)) : FigureMeshes::Get(Plan, name));
        renderer.SetPose(pose);
        renderer.SetFigure(Object().Get<Animator>());
        if (!renderer.Figure()) {
            renderer.SetFixed(true);
            renderer.SetReceivesShadows(false); // those of things that stand still are too coarse for a face
        }
        renderer.SetMaterial(name == "head" ? HeadMaterial() : FigureMaterial());
        renderer.Overrides().SetColor("_Color1", areEyes ? Color::White() : colors.at(0));
        renderer.Overrides().SetColor("_Color2", colors.back());
        if (name == "head") {
            renderer.Overrides().SetTexture("_MainTex", FigureMeshes::Face(Plan));
        }
    }
}

} // namespace Orvanne::Kestrune
