/*
 * Draws a flat disc that is turned to the camera, with a colour and size that tell how a shot is
 * timed. ShowTiming only sets the public tint and radius, and Draw reads them whenever it is
 * called, so other code can set them directly too. A clear tint is what hides the disc. The glows
 * share one unit mesh, and the radius scales it.
 */
#include "game/match/ball/BallGlow.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

namespace {

/// A disc of radius 1 that is solid in the middle and nothing at its edge.
struct Disc
{
    Disc()
    {
        constexpr uint32_t corners = 24;
        mesh.vertices.push_back({});
        mesh.colors.push_back(Color::White());
        for (uint32_t i = 0; i < corners; ++i) {
            float angle = 2.0f * Pi * static_cast<float>(i) / corners;
            mesh.vertices.push_back({std::sin(angle), std::cos(angle), 0.0f});
            mesh.colors.push_back({1.0f, 1.0f, 1.0f, 0.0f});
            // Vertex 0 is the centre and the rim starts at 1. The remainder closes the circle: the
            // last triangle, i = 23, is 0, 24, 1.
            mesh.AddTriangle(0, i + 1, (i + 1) % corners + 1);
        }
        mesh.Apply();
    }
    Mesh mesh;
};

} // namespace

void BallGlow::Created()
{
    SetMaterial(std::make_shared<Material>("glow", Material::Blend::Transparent));
    SetCastsShadows(false);
}

void BallGlow::ShowTiming(TimingState timing, bool isServe)
{
    constexpr float size = 0.35f;
    auto show = [this](Color tint, float scale) {
        Tint = tint;
        // A scale of 0.8 gives a radius of 0.28.
        Radius = scale * size;
    };
    switch (timing) {
    case TimingState::None:
    case TimingState::Early:
        Hide();
        break;
    case TimingState::Good:
        show({0.7529412f, 1.0f, 0.0f, 0.25f}, 0.7f);
        break;
    case TimingState::Perfect:
    case TimingState::PerfectServe:
        show({0.0f, 1.0f, 0.0f, 0.5f}, 0.8f);
        break;
    case TimingState::LateGood:
        show({1.0f, 0.7529412f, 0.0f, 0.25f}, 0.7f);
        break;
    case TimingState::Late:
        // Red for a serve, black for other shots.
        show({isServe ? 1.0f : 0.0f, 0.0f, 0.0f, 0.1f}, 0.6f);
        break;
    case TimingState::TooLate:
        show({0.0f, 0.0f, 0.0f, 0.1f}, 0.8f);
        break;
    }
}

Bounds BallGlow::WorldBounds() const
{
    // Equal on all axes, since the disc turns with the camera.
    return {Transform().Position(), Vector3::One() * Radius};
}

void BallGlow::Draw(DrawList& list, const Camera& camera)
{
    static ProcessState<Disc> disc;
    if (Tint.a <= 0.0f || Radius <= 0.0f) {
        return;
    }
    Overrides().SetColor("_Color", Tint);
    list.Add(disc->mesh, Materials(),
             Matrix4::Place(Transform().Position(), camera.Transform().Rotation(), Vector3::One() * Radius),
             &Overrides(), false);
}

} // namespace Orvanne::Kestrune
