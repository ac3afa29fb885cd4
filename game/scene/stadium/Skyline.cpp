#include "game/scene/stadium/Skyline.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Skyline> sceneType;

Vector3 On(float angle, float distance, float height = 0.0f)
{
    return {std::sin(angle) * distance, height, std::cos(angle) * distance};
}

void AddHills(MeshBuilder& builder, const Skyline::Layer& layer)
{
    UniformRandom random(layer.Seed);
    std::array<float, 4> phases;
    for (float& phase : phases) {
        phase = random.Range(0.0f, 2.0f * Pi);
    }
    auto height = [&](float angle) {
        float tops = static_cast<float>(layer.Count);
        float wave = 0.5f + 0.30f * std::sin(angle * std::round(tops * 0.5f) + phases[0]) +
                     0.22f * std::sin(angle * tops + phases[1]) +
                     0.10f * std::sin(angle * std::round(tops * 2.3f) + phases[2]) +
                     0.04f * std::sin(angle * tops * 6.0f + phases[3]);
        return layer.Height * std::max(wave, 0.05f);
    };
    constexpr int pieces = 180;
    for (int i = 0; i < pieces; ++i) {
        float left = 2.0f * Pi * static_cast<float>(i) / pieces;
        float right = 2.0f * Pi * static_cast<float>(i + 1) / pieces;
        builder.SetColor(layer.Main * (0.92f + 0.16f * std::sin(left * 7.0f + phases[0])));
        builder.Quad(On(left, layer.Distance), On(left, layer.Distance * 1.25f, height(left)),
                     On(right, layer.Distance * 1.25f, height(right)), On(right, layer.Distance));
    }
}

void AddHouse(MeshBuilder& builder, const Skyline::Layer& layer, UniformRandom& random)
{
    float width = random.Range(7.0f, 14.0f) * 0.5f;
    float depth = random.Range(7.0f, 11.0f) * 0.5f;
    float walls = layer.Height * random.Range(0.45f, 0.8f);
    float ridge = walls + width * 0.55f;
    builder.SetColor(layer.Main * random.Range(0.82f, 1.05f));
    builder.Box({-width, 0.0f, -depth}, {width, walls, depth});
    builder.SetColor(Color{0.22f, 0.22f, 0.24f});
    for (float height = 2.0f; height < walls - 2.0f; height += 3.2f) {
        for (float x = -width + 1.2f; x < width - 1.8f; x += 2.8f) {
            builder.Quad({x, height, -depth - 0.05f}, {x, height + 1.7f, -depth - 0.05f},
                         {x + 1.0f, height + 1.7f, -depth - 0.05f}, {x + 1.0f, height, -depth - 0.05f});
        }
    }
    builder.SetColor(layer.Roofs * random.Range(0.85f, 1.1f));
    constexpr float eaves = 0.6f;
    Vector3 front{-width - eaves, walls, -depth - eaves};
    Vector3 back{-width - eaves, walls, depth + eaves};
    Vector3 top{-width - eaves, ridge, 0.0f};
    Vector3 along{2.0f * (width + eaves), 0.0f, 0.0f};
    builder.Quad(front, top, top + along, front + along);
    builder.Quad(back + along, top + along, top, back);
}

void AddTower(MeshBuilder& builder, const Skyline::Layer& layer, UniformRandom& random)
{
    float width = random.Range(9.0f, 17.0f);
    float height = layer.Height * random.Range(0.35f, 1.0f);
    Color glass = layer.Main * random.Range(0.75f, 1.1f);
    // Bands of windows between the floors, wide enough to be seen from afar.
    for (float floor = 0.0f; floor < height; floor += 9.0f) {
        builder.SetColor(glass * 0.72f);
        builder.Box({-width, floor, -width}, {width, std::min(floor + 6.5f, height), width});
        builder.SetColor(glass);
        builder.Box({-width - 0.3f, std::min(floor + 6.5f, height), -width - 0.3f},
                    {width + 0.3f, std::min(floor + 9.0f, height), width + 0.3f});
    }
    if (random.Value() < 0.4f) {
        builder.Rod({0.0f, height, 0.0f}, {0.0f, height * 1.18f, 0.0f}, 0.8f, 4);
    }
}

} // namespace

void Skyline::Layer::Describe(Fields& fields)
{
    fields("kind", &Layer::Kind)("distance", &Layer::Distance)("height", &Layer::Height)("count", &Layer::Count);
    fields("main", &Layer::Main)("roofs", &Layer::Roofs)("seed", &Layer::Seed);
}

void Skyline::Describe(Fields& fields)
{
    fields("layers", &Skyline::Layers)("land", &Skyline::Land);
}

void Skyline::Build()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    constexpr float edge = 900.0f;
    builder.SetColor(Land);
    builder.Quad({-edge, -0.1f, -edge}, {-edge, -0.1f, edge}, {edge, -0.1f, edge}, {edge, -0.1f, -edge});
    for (const Layer& layer : Layers) {
        builder.SetPlace({});
        if (layer.Kind == Kind::Hills) {
            AddHills(builder, layer);
            continue;
        }
        UniformRandom random(layer.Seed);
        for (int i = 0; i < layer.Count; ++i) {
            float angle =
                2.0f * Pi * (static_cast<float>(i) + random.Range(-0.4f, 0.4f)) / static_cast<float>(layer.Count);
            Vector3 place = On(angle, layer.Distance * random.Range(0.85f, 1.2f));
            // Its front looks towards the court, more or less.
            builder.SetPlace(Matrix4::Place(
                place, Quaternion::Euler(0.0f, angle * RadiansToDegrees + random.Range(-20.0f, 20.0f), 0.0f)));
            (layer.Kind == Kind::Houses ? AddHouse : AddTower)(builder, layer, random);
        }
    }
    MeshRenderer& renderer = Show(std::move(mesh), {SceneryMaterials::Plain()});
    renderer.SetCastsShadows(false);
    renderer.SetReceivesShadows(false);
}

} // namespace Orvanne::Kestrune
