#include "game/scene/stadium/GroundCover.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/NoisePicture.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<GroundCover> groundCoverType;

/// Metres that the texture shows.
constexpr float CoverTextureSize = 6.0f;

/// How light the ground is, `x` and `y` in metres.
float Light(GroundCover::Kind kind, float x, float y, Color noise)
{
    // A dark joint on each side of a tile or plank, which all differ a little.
    auto joint = [](float place, float size, float width) {
        float inside = place / size - std::floor(place / size);
        return std::min(inside, 1.0f - inside) * size < width * 0.5f ? 0.62f : 1.0f;
    };
    auto tone = [](float place) { return std::sin(place * 12.9898f) * 0.05f; };
    switch (kind) {
    case GroundCover::Kind::Lawn:
        return 0.84f + (noise.r - 0.5f) * 0.34f + (noise.g - 0.5f) * 0.16f;
    case GroundCover::Kind::Gravel:
        return 0.86f + (noise.r - 0.5f) * 0.55f + (noise.g - 0.5f) * 0.08f;
    case GroundCover::Kind::Paving:
        return (0.9f + tone(std::floor(x / 0.6f) + 7.0f * std::floor(y / 0.6f)) + (noise.g - 0.5f) * 0.12f) *
               joint(x, 0.6f, 0.024f) * joint(y, 0.6f, 0.024f);
    default:
        return (0.9f + tone(std::floor(y / 0.15f)) + (noise.b - 0.5f) * 0.18f) * joint(y, 0.15f, 0.024f);
    }
}

const std::shared_ptr<Material>& MaterialOf(GroundCover::Kind kind)
{
    static ProcessState<std::map<GroundCover::Kind, std::shared_ptr<Material>>> materials;
    std::shared_ptr<Material>& material = (*materials)[kind];
    if (!material) {
        constexpr int size = 512;
        const Picture& noise = NoisePicture(size);
        Picture picture(size, size);
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                constexpr float metre = CoverTextureSize / size;
                float light = Light(kind, (static_cast<float>(x) + 0.5f) * metre,
                                    (static_cast<float>(y) + 0.5f) * metre, noise.Pixel(x, y));
                picture.SetPixel(x, y, Color::White() * Clamp01(light));
            }
        }
        material = std::make_shared<Material>();
        material->SetQueue(1); // as the court: much stands on it
        material->SetTexture("_MainTex", std::make_shared<Texture>(std::move(picture), Texture::Filter::Mipmapped,
                                                                   Texture::Wrap::Repeat));
    }
    return material;
}

} // namespace

void GroundCover::Describe(Fields& fields)
{
    fields("of", &GroundCover::Of)("pieces", &GroundCover::Pieces);
    fields("height", &GroundCover::Height)("paint", &GroundCover::Paint);
}

void GroundCover::Build()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    builder.SetColor(Paint);
    for (const std::vector<Vector2>& piece : Pieces) {
        Vector2 from = piece.at(0);
        Vector2 to = piece.at(1);
        builder.Quad({from.x, Height, from.y}, {from.x, Height, to.y}, {to.x, Height, to.y}, {to.x, Height, from.y},
                     {from.x / CoverTextureSize, from.y / CoverTextureSize, (to.x - from.x) / CoverTextureSize,
                      (to.y - from.y) / CoverTextureSize});
    }
    MeshRenderer& renderer = Show(std::move(mesh), {MaterialOf(Of)});
    renderer.SetCastsShadows(false);
    renderer.SetFixed(true);
}

} // namespace Orvanne::Kestrune
