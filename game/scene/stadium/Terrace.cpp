#include "game/scene/stadium/Terrace.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Terrace> terraceType;

} // namespace

void Terrace::Describe(Fields& fields)
{
    fields("width", &Terrace::Width)("depth", &Terrace::Depth)("height", &Terrace::Height)("tables", &Terrace::Tables);
    fields("parasols", &Terrace::Parasols)("stone", &Terrace::Stone)("wood", &Terrace::Wood);
}

void Terrace::BuildChair(MeshBuilder& builder, Vector3 place, float turn) const
{
    builder.SetPlace(Matrix4::Place(place, Quaternion::Euler(0.0f, turn, 0.0f)));
    builder.SetColor(Wood);
    builder.Box({-0.22f, 0.42f, -0.22f}, {0.22f, 0.46f, 0.22f});
    builder.Box({-0.22f, 0.62f, -0.24f}, {0.22f, 0.9f, -0.2f});
    for (float x : {-0.21f, 0.17f}) {
        builder.Box({x, 0.0f, -0.24f}, {x + 0.04f, 0.9f, -0.2f});
        builder.Box({x, 0.0f, 0.18f}, {x + 0.04f, 0.42f, 0.22f});
    }
    builder.SetPlace({});
}

void Terrace::BuildParasol(MeshBuilder& builder, Vector3 place) const
{
    constexpr int panels = 8;
    constexpr float radius = 1.55f;
    constexpr float edge = 2.2f;
    constexpr float top = 2.85f;
    builder.SetColor(Wood * 0.85f);
    builder.Rod(place, place + Vector3{0.0f, top + 0.12f, 0.0f}, 0.03f, 6);
    auto corner = [&](int panel, float height) {
        float angle = 2.0f * Pi * (static_cast<float>(panel) + 0.5f) / panels;
        return place + Vector3{std::sin(angle) * radius, height, std::cos(angle) * radius};
    };
    Vector3 tip = place + Vector3{0.0f, top, 0.0f};
    for (int i = 0; i < panels; ++i) {
        Color color = Parasols[static_cast<size_t>(i) % Parasols.size()];
        Vector3 hem{0.0f, 0.2f, 0.0f};
        Vector3 left = corner(i + 1, edge);
        Vector3 right = corner(i, edge);
        builder.SetColor(color);
        builder.Quad(left, tip, right, right);
        builder.Quad(left - hem, left, right, right - hem);
        builder.SetColor(color * 0.72f);
        builder.Quad(right, tip, left, left);
        builder.Quad(right - hem, right, left, left - hem);
    }
}

void Terrace::BuildTable(MeshBuilder& builder, Vector3 place) const
{
    builder.SetColor(Color::White() * 0.96f);
    builder.Rod(place + Vector3{0.0f, 0.71f, 0.0f}, place + Vector3{0.0f, 0.75f, 0.0f}, 0.52f, 12);
    builder.SetColor({0.96f, 0.72f, 0.25f});
    builder.Rod(place + Vector3{0.2f, 0.75f, -0.1f}, place + Vector3{0.2f, 0.9f, -0.1f}, 0.035f, 6);
    builder.Rod(place + Vector3{-0.22f, 0.75f, 0.05f}, place + Vector3{-0.22f, 0.9f, 0.05f}, 0.035f, 6);
    for (float turn : {90.0f, 270.0f, 200.0f}) {
        float angle = turn * DegreesToRadians;
        BuildChair(builder, place - Vector3{std::sin(angle), 0.0f, std::cos(angle)} * 0.82f, turn);
    }
    BuildParasol(builder, place);
}

void Terrace::Build()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    float half = Width * 0.5f;
    builder.SetColor(Stone);
    builder.Box({-half, 0.0f, -Depth}, {half, Height, 0.0f});
    constexpr float steps = 2.2f;
    builder.SetColor(Stone * 1.06f);
    builder.Box({-steps, 0.0f, -Depth - 0.4f}, {steps, Height * 0.5f, -Depth});
    // Flowers along the edge, but not before the steps.
    for (float x = steps + 0.8f; x + 0.7f < half; x += 1.75f) {
        for (float side : {-1.0f, 1.0f}) {
            Vector3 middle{side * x, Height, -Depth + 0.3f};
            builder.SetColor(Wood * 0.8f);
            builder.Box(middle - Vector3{0.65f, 0.0f, 0.2f}, middle + Vector3{0.65f, 0.34f, 0.2f});
        }
    }
    for (Vector2 table : Tables) {
        BuildTable(builder, {table.x, Height, table.y});
    }
    Show(std::move(mesh), {SceneryMaterials::Plain()}).SetFixed(true);
}

} // namespace Orvanne::Kestrune
