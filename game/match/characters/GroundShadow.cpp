/*
 * Lays a soft dark disc on the ground beneath a figure's hips while the render settings have no
 * real shadows. The texture is painted in code and shared by all discs; each late frame only
 * switches the disc and moves it.
 */
#include "game/match/characters/GroundShadow.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/SceneObject.h"
#include "game/core/GroundPicture.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float Width = 1.1f;

/// The same for everybody.
struct Spot
{
    std::shared_ptr<const Texture> texture = Paint();

    static std::shared_ptr<const Texture> Paint()
    {
        constexpr int size = 32;
        Picture picture(size, size);
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                // Pixel centres map to -1 to 1: column 0 of 32 lands at -0.96875. Corners lie
                // further than 1 from the middle and clamp to transparent.
                Vector2 place{(static_cast<float>(x) + 0.5f) / size * 2.0f - 1.0f,
                              (static_cast<float>(y) + 0.5f) / size * 2.0f - 1.0f};
                float inside = Clamp01(1.0f - place.Length());
                // Halfway out, inside is 0.5 and the alpha 0.55 * 0.75, about 0.41.
                picture.SetPixel(x, y, {0.05f, 0.05f, 0.08f, 0.55f * inside * (2.0f - inside)});
            }
        }
        return std::make_shared<const Texture>(std::move(picture));
    }
};

} // namespace

void GroundShadow::Created()
{
    static ProcessState<Spot> spot;
    _renderer = &AddGroundPicture(Object(), "unlit");
    _renderer->Overrides().SetTexture("_MainTex", spot->texture);
    Transform().SetLocalScale({Width, 1.0f, Width});
}

void GroundShadow::LateFrame()
{
    _renderer->SetEnabled(!RenderSettings::Current().hasShadows);
    if (_renderer->IsEnabled()) {
        Vector3 hips = Figure->DrawnBones()[static_cast<size_t>(HumanBone::Hips)].position;
        // The hips' height is ignored, so a jump doesn't lift the spot.
        Transform().SetPosition({hips.x, 0.015f, hips.z});
    }
}

} // namespace Orvanne::Kestrune
