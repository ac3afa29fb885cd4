#include "game/scene/stadium/SceneryMaterials.h"

#include "engine/math/Random.h"
#include "engine/runtime/ProcessState.h"
#include "game/scene/stadium/NoisePicture.h"

namespace Orvanne::Kestrune {

namespace {

struct Shared
{
    std::shared_ptr<Material> plain = std::make_shared<Material>();
    std::shared_ptr<Material> shining = std::make_shared<Material>("glow");
    std::shared_ptr<Material> seats = std::make_shared<Material>();
    std::shared_ptr<Material> netting = std::make_shared<Material>("lit", Material::Blend::Transparent);
    std::shared_ptr<Material> leaves = std::make_shared<Material>();
    std::shared_ptr<Material> tiles = std::make_shared<Material>();
    std::shared_ptr<Material> water = std::make_shared<Material>("water");

    Shared()
    {
        seats->SetTexture("_MainTex",
                          std::make_shared<Texture>(SeatPicture(), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
        netting->SetTexture(
            "_MainTex", std::make_shared<Texture>(NettingPicture(), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
        netting->SetTwoSided(true);
        leaves->SetTexture("_MainTex",
                           std::make_shared<Texture>(LeafPicture(), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
        tiles->SetTexture("_MainTex",
                          std::make_shared<Texture>(TilePicture(), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
        water->SetTexture(
            "_Noise", std::make_shared<Texture>(NoisePicture(256), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
    }

    /// A shell on a bracket: a round back with a hole to carry it by, the edge of the seat, and the shade below both.
    static Picture SeatPicture()
    {
        constexpr int size = 64;
        constexpr float shade = 0.2f;
        Picture picture(size, size);
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                float side = std::fabs((static_cast<float>(x) + 0.5f) / size * 2.0f - 1.0f);
                float height = (static_cast<float>(y) + 0.5f) / size;
                // How far within a box with round corners, in shares of the height.
                auto within = [=](float width, float low, float high, float corner) {
                    float out = std::max(side * 0.38f - width + corner, 0.0f);
                    float over = std::max(std::fabs(height - (low + high) * 0.5f) - (high - low) * 0.5f + corner, 0.0f);
                    return corner - std::sqrt(out * out + over * over);
                };
                auto cover = [](float depth) { return Clamp01(depth * size * 0.7f + 0.5f); };
                float light = Lerp(shade, 0.35f, cover(within(0.05f, -0.1f, 0.4f, 0.01f)));
                float back = within(0.325f, 0.3f, 0.98f, 0.13f);
                float curve = 0.62f + 0.3f * height - 0.2f * side * side + (back < 0.035f ? 0.14f : 0.0f);
                light = Lerp(light, curve, cover(back));
                light = Lerp(light, 0.3f, cover(within(0.09f, 0.80f, 0.87f, 0.03f)));
                light = Lerp(light, 0.55f, cover(within(0.35f, 0.27f, 0.47f, 0.06f)));
                light = Lerp(light, 1.0f, cover(within(0.34f, 0.33f, 0.46f, 0.05f)));
                picture.SetPixel(x, y, {light, light, light});
            }
        }
        return picture;
    }

    static Picture NettingPicture()
    {
        constexpr int size = 128;
        Picture picture(size, size);
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                bool isCord = x % 8 < 2 || y % 8 < 2;
                picture.SetPixel(x, y, {0.08f, 0.09f, 0.09f, isCord ? 0.95f : 0.0f});
            }
        }
        return picture;
    }

    /// Leaf upon leaf: those painted first lie deep in the shade of the others.
    static Picture LeafPicture()
    {
        constexpr int size = 256;
        constexpr int leaves = 5200;
        Picture picture(size, size, {0.3f, 0.3f, 0.3f});
        UniformRandom random(3);
        for (int i = 0; i < leaves; ++i) {
            int x = random.Range(0, size);
            int y = random.Range(0, size);
            float angle = random.Range(0.0f, Pi);
            float light = 0.42f + 0.5f * static_cast<float>(i) / leaves + random.Range(-0.14f, 0.14f);
            for (int dy = -5; dy <= 5; ++dy) {
                for (int dx = -5; dx <= 5; ++dx) {
                    float along = static_cast<float>(dx) * std::cos(angle) + static_cast<float>(dy) * std::sin(angle);
                    float across = static_cast<float>(dy) * std::cos(angle) - static_cast<float>(dx) * std::sin(angle);
                    if (along * along / 20.0f + across * across / 5.0f < 1.0f) {
                        float shade = Clamp01(light + across * 0.05f);
                        picture.SetPixel((x + dx + size) % size, (y + dy + size) % size,
                                         {shade * 0.97f, shade, shade * 0.9f});
                    }
                }
            }
        }
        return picture;
    }

    /// Each row throws its shadow on the one below.
    static Picture TilePicture()
    {
        constexpr int size = 256;
        constexpr int tile = size / 8;
        Picture picture(size, size);
        UniformRandom random(4);
        std::array<float, 64> tones;
        for (float& tone : tones) {
            tone = random.Range(0.80f, 1.0f);
        }
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                float up = static_cast<float>(y % tile) / tile;
                float side = static_cast<float>(x % tile) / tile;
                float light =
                    tones[static_cast<size_t>(y / tile * 8 + x / tile)] * (0.72f + 0.28f * std::sin(side * Pi));
                light *= up > 0.82f ? 0.62f : 1.0f - 0.12f * up;
                picture.SetPixel(x, y, {light, light, light});
            }
        }
        return picture;
    }
};

Shared& All()
{
    static ProcessState<Shared> shared;
    return *shared;
}

} // namespace

const std::shared_ptr<Material>& SceneryMaterials::Plain()
{
    return All().plain;
}

const std::shared_ptr<Material>& SceneryMaterials::Shining()
{
    return All().shining;
}

const std::shared_ptr<Material>& SceneryMaterials::Seats()
{
    return All().seats;
}

const std::shared_ptr<Material>& SceneryMaterials::Netting()
{
    return All().netting;
}

const std::shared_ptr<Material>& SceneryMaterials::Leaves()
{
    return All().leaves;
}

const std::shared_ptr<Material>& SceneryMaterials::Tiles()
{
    return All().tiles;
}

const std::shared_ptr<Material>& SceneryMaterials::Water()
{
    return All().water;
}

} // namespace Orvanne::Kestrune
