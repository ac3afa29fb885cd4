#include "game/scene/stadium/TreeRow.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/TreeMesh.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TreeRow> treeRowType;

} // namespace

void TreeRow::Describe(Fields& fields)
{
    fields("kinds", &TreeRow::Kinds);
    fields("from", &TreeRow::From);
    fields("to", &TreeRow::To);
    fields("count", &TreeRow::Count).Within(0, 1000);
    fields("height", &TreeRow::Height);
    fields("seed", &TreeRow::Seed);
    fields("castsShadows", &TreeRow::CastsShadows);
}

void TreeRow::Build()
{
    UniformRandom random(Seed);
    TreeMesh trees(Kinds, 320, Seed);
    for (int i = 0; i < Count; ++i) {
        float way = Count > 1 ? static_cast<float>(i) / static_cast<float>(Count - 1) : 0.0f;
        float step = Count > 1 ? Distance(From, To) / static_cast<float>(Count - 1) : 0.0f;
        Vector3 root = Lerp(From, To, way) +
                       Vector3{random.Range(-0.2f, 0.2f), 0.0f, random.Range(-0.2f, 0.2f)} * std::min(step, 4.0f);
        float height = Height * random.Range(0.86f, 1.12f);
        trees.Add(static_cast<size_t>(i) % Kinds.size(), root, height, random.Range(0.9f, 1.06f));
    }
    MeshRenderer& renderer = Show(trees.Mesh(), {trees.Material()});
    renderer.SetFixed(true);
    renderer.SetCastsShadows(CastsShadows);
    renderer.SetReceivesShadows(false);
}

} // namespace Orvanne::Kestrune
