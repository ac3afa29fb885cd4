#include "game/scene/stadium/Trees.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/TreePicture.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Trees> sceneType;

constexpr int Columns = 4;
constexpr TreeKind Kinds[Columns] = {TreeKind::Broad, TreeKind::Broad, TreeKind::Pine, TreeKind::Cypress};

std::shared_ptr<Material> PaintTrees(int seed)
{
    constexpr int size = 192;
    Picture picture(size * Columns, size,
                    {0.20f, 0.28f, 0.13f, 0.0f}); // what is clear still gives its colour to the edges
    for (int i = 0; i < Columns; ++i) {
        PaintTree(picture, {static_cast<float>(i * size), 0.0f, size, size}, Kinds[i], seed + i);
    }
    auto material = std::make_shared<Material>("billboard", Material::Blend::Cutout);
    material->SetTexture("_MainTex", std::make_shared<Texture>(std::move(picture)));
    material->SetTwoSided(true);
    return material;
}

} // namespace

void Trees::Describe(Fields& fields)
{
    fields("count", &Trees::Count)("nearestX", &Trees::NearestX)("nearestZ", &Trees::NearestZ)("depth", &Trees::Depth);
    fields("height", &Trees::Height)("seed", &Trees::Seed);
}

void Trees::Build()
{
    UniformRandom random(Seed);
    auto mesh = std::make_shared<Mesh>();
    for (int i = 0; i < Count; ++i) {
        // Evenly all around, each a little off its place.
        float angle = 2.0f * Pi * (static_cast<float>(i) + random.Range(-0.4f, 0.4f)) / static_cast<float>(Count);
        float out = random.Value() * Depth;
        Vector3 root{std::sin(angle) * (NearestX + out) * 1.2f, 0.0f, std::cos(angle) * (NearestZ + out) * 1.1f};
        int kind = random.Range(0, Columns);
        float height = Height * random.Range(0.75f, 1.25f);
        float light = random.Range(0.85f, 1.1f);
        auto first = static_cast<uint32_t>(mesh->vertices.size());
        for (Vector2 corner : {Vector2{-0.5f, 0}, Vector2{-0.5f, 1}, Vector2{0.5f, 1}, Vector2{0.5f, 0}}) {
            mesh->vertices.push_back(root);
            mesh->normals.push_back(Vector3::Up());
            mesh->colors.push_back(Color::White() * light);
            mesh->uv.push_back({(static_cast<float>(kind) + 0.5f + corner.x) / Columns, corner.y});
            mesh->uv2.push_back(corner * height);
        }
        mesh->AddTriangle(first, first + 1, first + 2);
        mesh->AddTriangle(first, first + 2, first + 3);
    }
    MeshRenderer& renderer = Show(std::move(mesh), {PaintTrees(Seed)});
    renderer.SetCastsShadows(false);
    renderer.SetReceivesShadows(false);
}

} // namespace Orvanne::Kestrune
