#include "game/match/characters/GroundShadow.h"

#include "engine/animation/Animator.h"
#include "engine/graphics/RenderSettings.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

namespace {

constexpr float Radius = 0.55f;

std::shared_ptr<const Mesh> Model()
{
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {{-Radius, 0, -Radius}, {-Radius, 0, Radius}, {Radius, 0, Radius}, {Radius, 0, -Radius}};
    mesh->uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    mesh->AddTriangle(0, 1, 2);
    mesh->AddTriangle(0, 2, 3);
    mesh->Apply();
    return mesh;
}

std::shared_ptr<Material> Paint()
{
    constexpr int size = 32;
    Picture picture(size, size);
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            Vector2 place{(static_cast<float>(x) + 0.5f) / size * 2.0f - 1.0f, (static_cast<float>(y) + 0.5f) / size * 2.0f - 1.0f};
            float inside = Clamp01(1.0f - place.Length());
            picture.SetPixel(x, y, {0.05f, 0.05f, 0.08f, 0.55f * inside * (2.0f - inside)});
        }
    }
    auto material = std::make_shared<Material>("unlit", Material::Blend::Transparent);
    material->SetTexture("_MainTex", std::make_shared<Texture>(std::move(picture)));
    return material;
}

/// The same for everybody.
struct Spot
{
    std::shared_ptr<const Mesh> mesh = Model();
    std::shared_ptr<Material> material = Paint();
};

} // namespace

void GroundShadow::Created()
{
    static ProcessState<Spot> spot;
    _renderer = &Object().Add<MeshRenderer>();
    _renderer->SetMesh(spot->mesh);
    _renderer->SetMaterial(spot->material);
    _renderer->SetCastsShadows(false);
    _renderer->SetEnabled(false);
}

void GroundShadow::LateFrame()
{
    _renderer->SetEnabled(!RenderSettings::Current().hasShadows);
    if (_renderer->IsEnabled()) {
        Vector3 hips = Figure->DrawnBones()[static_cast<size_t>(HumanBone::Hips)].position;
        Transform().SetPosition({hips.x, 0.015f, hips.z});
    }
}

} // namespace Orvanne::Kestrune
