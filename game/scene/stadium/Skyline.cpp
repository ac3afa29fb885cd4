#include "game/scene/stadium/Skyline.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/graphics/MaterialLOD.h"
#include "game/scene/stadium/SceneryMaterials.h"
#include "game/scene/stadium/TreeMesh.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Skyline> skylineType;

Vector3 On(float angle, float distance, float height = 0.0f)
{
    return {std::sin(angle) * distance, height, std::cos(angle) * distance};
}

constexpr float Horizon = 1000.0f;
constexpr float LandHeight = -0.1f;

/// No land is drawn below a court: it would be hidden, and costs as much as if it were seen.
Vector3 BesideCourt(float angle)
{
    constexpr float halfWidth = 8.5f;
    constexpr float halfLength = 17.0f;
    return On(angle, 1.0f / std::max(std::fabs(std::sin(angle)) / halfWidth, std::fabs(std::cos(angle)) / halfLength),
              LandHeight);
}

/// In rings: haze is reckoned at the corners.
void AddLand(MeshBuilder& builder, float from, float to)
{
    constexpr std::array<float, 7> rings{0.0f, 60.0f, 120.0f, 200.0f, 320.0f, 550.0f, Horizon};
    constexpr int pieces = 24;
    for (size_t ring = 0; ring + 1 < rings.size(); ++ring) {
        float inner = std::max(rings[ring], from);
        float outer = std::min(rings[ring + 1], to);
        auto start = [inner](float angle) { return inner > 0.0f ? On(angle, inner, LandHeight) : BesideCourt(angle); };
        for (int i = 0; i < pieces && inner < outer; ++i) {
            float left = 2.0f * Pi * static_cast<float>(i) / pieces;
            float right = 2.0f * Pi * static_cast<float>(i + 1) / pieces;
            builder.Quad(start(left), On(left, outer, LandHeight), On(right, outer, LandHeight), start(right));
        }
    }
}

/// They rise from their distance on, up to a quarter behind it.
class Hills
{
public:
    static constexpr float Top = 1.25f;

    explicit Hills(const Skyline::Layer& layer) : _layer(layer)
    {
        UniformRandom random(layer.Seed);
        for (float& phase : _phases) {
            phase = random.Range(0.0f, 2.0f * Pi);
        }
    }

    float HeightAt(float angle, float distance) const
    {
        float tops = static_cast<float>(_layer.Count);
        float wave = 0.5f + 0.30f * std::sin(angle * std::round(tops * 0.5f) + _phases[0]) +
                     0.22f * std::sin(angle * tops + _phases[1]) +
                     0.10f * std::sin(angle * std::round(tops * 2.3f) + _phases[2]) +
                     0.04f * std::sin(angle * tops * 6.0f + _phases[3]);
        return _layer.Height * std::max(wave, 0.05f) * Clamp01((distance / _layer.Distance - 1.0f) / (Top - 1.0f));
    }

    void Add(MeshBuilder& builder) const
    {
        constexpr int pieces = 180;
        float top = _layer.Distance * Top;
        for (int i = 0; i < pieces; ++i) {
            float left = 2.0f * Pi * static_cast<float>(i) / pieces;
            float right = 2.0f * Pi * static_cast<float>(i + 1) / pieces;
            builder.SetColor(_layer.Main * (0.92f + 0.16f * std::sin(left * 7.0f + _phases[0])));
            builder.Quad(On(left, _layer.Distance), On(left, top, HeightAt(left, top)),
                         On(right, top, HeightAt(right, top)), On(right, _layer.Distance));
        }
    }

    void Plant(TreeMesh& trees) const
    {
        UniformRandom random(_layer.Seed);
        for (int i = 0; i < _layer.Trees; ++i) {
            float angle = random.Range(0.0f, 2.0f * Pi);
            float distance = _layer.Distance * random.Range(1.0f, Top);
            trees.Add(static_cast<size_t>(random.Range(0, 3)), On(angle, distance, HeightAt(angle, distance) - 0.3f),
                      random.Range(5.0f, 10.0f), random.Range(0.8f, 1.05f));
        }
    }

private:
    const Skyline::Layer& _layer;
    std::array<float, 4> _phases;
};

/// Shadows end long before it, and most of it is hidden: it is drawn after everything that is nearer.
void Far(MeshRenderer& renderer, int queue)
{
    renderer.SetCastsShadows(false);
    renderer.SetReceivesShadows(false);
    renderer.CopyMaterials();
    for (const std::shared_ptr<Material>& material : renderer.Materials()) {
        material->SetQueue(queue);
    }
}

void AddHouse(MeshBuilder& builder, const Skyline::Layer& layer, UniformRandom& random)
{
    float width = random.Range(7.0f, 14.0f) * 0.5f;
    float depth = random.Range(7.0f, 11.0f) * 0.5f;
    float walls = layer.Height * random.Range(0.45f, 0.8f);
    float ridge = walls + width * 0.55f;
    Color walled = layer.Main * random.Range(0.82f, 1.05f);
    builder.SetColor(walled);
    builder.Box({-width, -5.0f, -depth}, {width, walls, depth}); // it may stand on a slope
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
    builder.SetColor(walled);
    for (float side : {-width, width}) {
        Vector3 low{side, walls, -depth}, high{side, ridge - 0.3f, 0.0f}, far{side, walls, depth};
        (side > 0.0f ? builder.Quad(low, high, far, far) : builder.Quad(far, high, low, low));
    }
}

void AddTower(MeshBuilder& builder, const Skyline::Layer& layer, UniformRandom& random)
{
    float width = random.Range(9.0f, 17.0f);
    float height = layer.Height * random.Range(0.35f, 1.0f);
    // Some are of stone, others of glass; the upper floors of some stand back.
    float stone = random.Value();
    Color wall = layer.Main * random.Range(0.8f, 1.05f);
    wall = {wall.r * Lerp(0.9f, 1.08f, stone), wall.g, wall.b * Lerp(1.06f, 0.88f, stone)};
    Color windows{wall.r * 0.64f, wall.g * 0.74f, wall.b * 0.84f};
    float shoulder = height * (layer.Lamps <= 0.0f && random.Value() < 0.6f ? random.Range(0.55f, 0.85f) : 1.0f);
    // Bands of windows between the floors, wide enough to be seen from afar.
    for (float floor = 0.0f; floor < height; floor += 7.0f) {
        float side = floor < shoulder ? width : width * 0.62f;
        builder.SetColor(windows);
        builder.Box({-side, floor, -side}, {side, std::min(floor + 3.8f, height), side});
        builder.SetColor(wall);
        builder.Box({-side - 0.4f, std::min(floor + 3.8f, height), -side - 0.4f},
                    {side + 0.4f, std::min(floor + 7.0f, height), side + 0.4f});
    }
    if (random.Value() < 0.4f) {
        builder.Rod({0.0f, height, 0.0f}, {0.0f, height * 1.18f, 0.0f}, 0.8f, 4);
    }
    if (layer.Lamps <= 0.0f) {
        return;
    }
    builder.SetSubmesh(1);
    for (float floor = 1.2f; floor + 2.4f < height; floor += 4.5f) {
        for (float x = 1.2f - width; x + 2.0f < width; x += 3.6f) {
            if (random.Value() < layer.Lamps) {
                builder.SetColor(Lerp(Color{1.0f, 0.80f, 0.48f}, Color{0.80f, 0.90f, 1.0f}, random.Value()) *
                                 random.Range(0.5f, 0.95f));
                builder.Quad({x, floor, -width - 0.4f}, {x, floor + 2.2f, -width - 0.4f},
                             {x + 2.2f, floor + 2.2f, -width - 0.4f}, {x + 2.2f, floor, -width - 0.4f});
            }
        }
    }
    builder.SetSubmesh(0);
}

} // namespace

void Skyline::Layer::Describe(Fields& fields)
{
    fields("kind", &Layer::Kind);
    fields("distance", &Layer::Distance);
    fields("height", &Layer::Height);
    fields("count", &Layer::Count).Within(0, 1000);
    fields("main", &Layer::Main);
    fields("roofs", &Layer::Roofs);
    fields("seed", &Layer::Seed);
    fields("trees", &Layer::Trees).Within(0, 1000);
    fields("lamps", &Layer::Lamps);
}

void Skyline::Describe(Fields& fields)
{
    fields("layers", &Skyline::Layers);
    fields("land", &Skyline::Land)("shore", &Skyline::Shore)("sea", &Skyline::Sea);
}

void Skyline::Build()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    bool hasSea = Shore > 0.0f;
    builder.SetColor(Land);
    AddLand(builder, 0.0f, hasSea ? Shore : Horizon);
    if (hasSea) {
        builder.SetSubmesh(2);
        builder.SetColor(Sea);
        AddLand(builder, Shore, Horizon);
        builder.SetSubmesh(0);
    }
    std::vector<Hills> hills;
    for (const Layer& layer : Layers) {
        builder.SetPlace({});
        if (layer.Kind == Kind::Hills) {
            hills.emplace_back(layer).Add(builder);
            continue;
        }
        UniformRandom random(layer.Seed);
        for (int i = 0; i < layer.Count; ++i) {
            float angle =
                2.0f * Pi * (static_cast<float>(i) + random.Range(-0.4f, 0.4f)) / static_cast<float>(layer.Count);
            float distance = layer.Distance * random.Range(0.85f, 1.2f);
            Vector3 place = On(angle, distance);
            for (const Hills& hill : hills) {
                place.y = std::max(place.y, hill.HeightAt(angle, distance));
            }
            // Its front looks towards the court, more or less.
            builder.SetPlace(Matrix4::Place(
                place, Quaternion::Euler(0.0f, angle * RadiansToDegrees + random.Range(-20.0f, 20.0f), 0.0f)));
            (layer.Kind == Kind::Houses ? AddHouse : AddTower)(builder, layer, random);
        }
    }
    MeshRenderer& renderer =
        Show(std::move(mesh), {SceneryMaterials::Plain(), SceneryMaterials::Shining(), SceneryMaterials::Water()});
    Far(renderer, 4);
    if (hasSea) { // it lies still on slow devices
        const auto& materials = renderer.Materials();
        renderer.Object().Add<MaterialLOD>().SetLowMaterials({materials[0], materials[1], materials[0]});
    }

    if (std::any_of(Layers.begin(), Layers.end(), [](const Layer& layer) { return layer.Trees > 0; })) {
        TreeMesh trees({TreeKind::Broad, TreeKind::Cypress, TreeKind::Broad}, 96, 1);
        for (const Hills& hill : hills) {
            hill.Plant(trees);
        }
        Far(Show(trees.Mesh(), {trees.Material()}), 3);
    }
}

} // namespace Orvanne::Kestrune
