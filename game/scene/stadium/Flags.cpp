#include "game/scene/stadium/Flags.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Flags> flagsType;

constexpr float FlagLength = 1.9f;
constexpr float StripeHeight = 0.42f;

} // namespace

void Flags::Describe(Fields& fields)
{
    RingScenery::Describe(fields);
    fields("count", &Flags::Count).Within(0, 500);
    fields("foot", &Flags::Foot);
    fields("height", &Flags::Height);
    fields("stripes", &Flags::Stripes);
}

void Flags::Build()
{
    auto poles = std::make_shared<Mesh>();
    auto cloth = std::make_shared<Mesh>();
    MeshBuilder builder(*poles);
    builder.SetColor({0.85f, 0.85f, 0.85f});
    RingPath path = Path();
    for (int i = 0; i < Count; ++i) {
        Vector3 foot = path.At(path.Length() * (static_cast<float>(i) + 0.5f) / static_cast<float>(Count)).position +
                       Vector3::Up() * Foot;
        Vector3 top = foot + Vector3::Up() * Height;
        builder.Rod(foot, top, 0.035f, 5);
        for (size_t stripe = 0; stripe < 3 && !Stripes.empty(); ++stripe) {
            Color color = Stripes[static_cast<size_t>(i) % Stripes.size()].at(stripe);
            // The shader lays the pieces along the wind: u is how far from the pole, v a phase for each flag.
            constexpr int pieces = 6;
            for (int piece = 0; piece <= pieces; ++piece) {
                float away = FlagLength * static_cast<float>(piece) / pieces;
                for (float edge : {0.0f, 1.0f}) {
                    cloth->vertices.push_back(top - Vector3::Up() *
                                                        (StripeHeight * (static_cast<float>(stripe) + edge) + 0.05f));
                    cloth->colors.push_back(color);
                    cloth->uv.push_back({away, static_cast<float>(i) * 1.7f});
                }
                if (piece > 0) {
                    auto last = static_cast<uint32_t>(cloth->vertices.size());
                    cloth->AddTriangle(last - 4, last - 2, last - 3);
                    cloth->AddTriangle(last - 2, last - 1, last - 3);
                }
            }
        }
    }
    auto waving = std::make_shared<Material>("flag");
    waving->SetTwoSided(true);
    Show(std::move(poles), {SceneryMaterials::Plain()}).SetCastsShadows(false);
    Show(std::move(cloth), {waving}).SetCastsShadows(false);
}

} // namespace Orvanne::Kestrune
