#include "game/scene/stadium/Trees.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/TreeMesh.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Trees> treesType;

/// Of the trees in the belt; broad ones are the most frequent.
const std::vector<TreeKind> Kinds{TreeKind::Broad, TreeKind::Broad, TreeKind::Pine, TreeKind::Cypress};

} // namespace

void Trees::Describe(Fields& fields)
{
    fields("count", &Trees::Count).Within(0, 2000);
    fields("nearestX", &Trees::NearestX);
    fields("nearestZ", &Trees::NearestZ);
    fields("depth", &Trees::Depth);
    fields("height", &Trees::Height);
    fields("seed", &Trees::Seed);
}

void Trees::Build()
{
    UniformRandom random(Seed);
    TreeMesh trees(Kinds, 192, Seed);
    struct Tree
    {
        size_t kind;
        Vector3 root;
        float height;
        float light;
    };
    std::vector<Tree> all;
    for (int i = 0; i < Count; ++i) {
        // Evenly all around, each a little off its place.
        float angle = 2.0f * Pi * (static_cast<float>(i) + random.Range(-0.4f, 0.4f)) / static_cast<float>(Count);
        float out = random.Value() * Depth;
        Vector3 root{std::sin(angle) * (NearestX + out) * 1.2f, 0.0f, std::cos(angle) * (NearestZ + out) * 1.1f};
        auto kind = static_cast<size_t>(random.Range(0, static_cast<int>(Kinds.size())));
        float height = Height * random.Range(0.75f, 1.25f);
        all.push_back({kind, root, height, random.Range(0.85f, 1.1f)});
    }
    // The nearest first: what they hide isn't painted.
    std::sort(all.begin(), all.end(),
              [](const Tree& a, const Tree& b) { return a.root.SquaredLength() < b.root.SquaredLength(); });
    for (const Tree& tree : all) {
        trees.Add(tree.kind, tree.root, tree.height, tree.light);
    }
    trees.Material()->SetQueue(2); // stands hide most of them
    MeshRenderer& renderer = Show(trees.Mesh(), {trees.Material()});
    renderer.SetCastsShadows(false);
    renderer.SetReceivesShadows(false);
}

} // namespace Orvanne::Kestrune
