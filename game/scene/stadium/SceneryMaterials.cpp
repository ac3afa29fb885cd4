#include "game/scene/stadium/SceneryMaterials.h"

#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

namespace {

struct Shared
{
    std::shared_ptr<Material> plain = std::make_shared<Material>();
    std::shared_ptr<Material> seats = std::make_shared<Material>();
    std::shared_ptr<Material> netting = std::make_shared<Material>("lit", Material::Blend::Transparent);

    Shared()
    {
        seats->SetTexture("_MainTex",
                          std::make_shared<Texture>(SeatPicture(), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
        netting->SetTexture(
            "_MainTex", std::make_shared<Texture>(NettingPicture(), Texture::Filter::Mipmapped, Texture::Wrap::Repeat));
        netting->SetTwoSided(true);
    }

    /// A seat's back: lighter at the top, with dark gaps at both sides.
    static Picture SeatPicture()
    {
        constexpr int size = 32;
        Picture picture(size, size);
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                float side = std::fabs(static_cast<float>(x) + 0.5f - size / 2.0f) / (size / 2.0f);
                float height = static_cast<float>(y) / size;
                float corner = side * side + (height > 0.7f ? (height - 0.7f) * 2.5f : 0.0f);
                float light = corner > 0.86f ? 0.35f : 0.75f + 0.25f * height - 0.15f * side;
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

const std::shared_ptr<Material>& SceneryMaterials::Seats()
{
    return All().seats;
}

const std::shared_ptr<Material>& SceneryMaterials::Netting()
{
    return All().netting;
}

} // namespace Orvanne::Kestrune
