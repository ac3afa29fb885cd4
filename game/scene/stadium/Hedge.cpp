#include "game/scene/stadium/Hedge.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/math/Random.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Hedge> hedgeType;

/// The leaves' texture shows this much.
constexpr float HedgeTextureSize = 1.6f;

} // namespace

void Hedge::Describe(Fields& fields)
{
    fields("lines", &Hedge::Lines)("width", &Hedge::Width)("height", &Hedge::Height);
    fields("leaves", &Hedge::Leaves)("flowers", &Hedge::Flowers);
}

void Hedge::Build()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    UniformRandom random(1);
    // From one foot over the top to the other. The edges are round: nobody clips them sharp.
    const float side = Width * 0.5f;
    const float round = std::min(0.14f, Width * 0.25f);
    const std::array<Vector2, 6> outline{Vector2{-side, 0.0f},           {-side * 1.04f, Height - round},
                                         {-side + round, Height},        {side - round, Height},
                                         {side * 1.04f, Height - round}, {side, 0.0f}};
    const std::array<float, 5> light{0.82f, 1.08f, 1.12f, 1.08f, 0.82f};
    for (const std::vector<Vector3>& line : Lines) {
        for (size_t i = 0; i + 1 < line.size(); ++i) {
            Vector3 along = (line[i + 1] - line[i]).Normalized();
            Vector3 right = Cross(Vector3::Up(), along);
            // Corners are closed by letting both pieces run past them.
            Vector3 start = line[i] - along * (side * 0.98f);
            Vector3 end = line[i + 1] + along * (side * 0.98f);
            float length = Distance(start, end);
            auto at = [&](Vector3 point, Vector2 place) { return point + right * place.x + Vector3::Up() * place.y; };
            float across = 0.0f;
            for (size_t k = 0; k + 1 < outline.size(); ++k) {
                float next = across + Distance(outline[k], outline[k + 1]);
                builder.SetColor(Leaves * light[k]);
                builder.Quad(
                    at(end, outline[k]), at(end, outline[k + 1]), at(start, outline[k + 1]), at(start, outline[k]),
                    {0.0f, across / HedgeTextureSize, length / HedgeTextureSize, (next - across) / HedgeTextureSize});
                across = next;
            }
            builder.SetColor(Leaves * 0.85f);
            Rect face{0.0f, 0.0f, Width / HedgeTextureSize, Height / HedgeTextureSize};
            builder.Quad(at(start, outline[0]), at(start, {-side, Height - round}), at(start, {side, Height - round}),
                         at(start, outline[5]), face);
            builder.Quad(at(end, outline[5]), at(end, {side, Height - round}), at(end, {-side, Height - round}),
                         at(end, outline[0]), face);
            if (Flowers.empty()) {
                continue;
            }
            builder.SetSubmesh(1);
            for (float way = 0.1f; way < length; way += random.Range(0.05f, 0.22f)) {
                bool isOnTop = random.Value() < 0.4f;
                Vector2 place{isOnTop ? random.Range(-side, side) : side * (random.Value() < 0.5f ? -1.06f : 1.06f),
                              isOnTop ? Height + 0.01f : random.Range(0.35f, 0.95f) * Height};
                builder.SetColor(Flowers[static_cast<size_t>(random.Range(0, static_cast<int>(Flowers.size())))]);
                builder.Ball(at(start + along * way, place), Vector3::One() * random.Range(0.03f, 0.055f), 2);
            }
            builder.SetSubmesh(0);
        }
    }
    Show(std::move(mesh), {SceneryMaterials::Leaves(), SceneryMaterials::Plain()}).SetFixed(true);
}

} // namespace Orvanne::Kestrune
