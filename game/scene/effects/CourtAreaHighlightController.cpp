/*
 * Draws the frame from a mesh of twelve vertices. Created lays down its triangles once,
 * HiglightBoxArea moves the vertices to fit an area, and SetCustomColor fills in the colours and
 * applies the mesh. Showing and hiding only switch the renderer. A delayed stop waits in a
 * routine, which later calls to show or hide the frame cancel through its handle.
 */
#include "game/scene/effects/CourtAreaHighlightController.h"

#include "engine/data/Palette.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/match/ball/Area.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CourtAreaHighlightController> courtAreaHighlightControllerType;

/// Of the frame, in metres.
constexpr float Width = 0.1f;
// Lifts the frame off its own origin, so that it doesn't flicker against a surface at the same
// height.
constexpr float Height = 0.005f;
/// Of the ground inside the frame.
constexpr float Tint = 0.26f;
constexpr int Corners = 4;

} // namespace

void CourtAreaHighlightController::Created()
{
    // Three rings, bright in the middle, and what lies inside them.
    _mesh = std::make_shared<Mesh>();
    // Vertices 0 to 3 are the outer edge, 4 to 7 the bright ring and 8 to 11 the inner edge.
    // Triangles, positions and colours all rely on this order.
    _mesh->vertices.resize(3 * Corners);
    _mesh->normals.resize(3 * Corners, Vector3::Up());
    for (uint32_t ring : {0u, 1u}) {
        for (uint32_t i = 0; i < Corners; ++i) {
            // Wraps from corner 3 to corner 0, which closes the band.
            uint32_t next = (i + 1) % Corners;
            uint32_t outer = ring * Corners;
            uint32_t inner = outer + Corners;
            _mesh->AddTriangle(outer + i, outer + next, inner + i);
            _mesh->AddTriangle(outer + next, inner + next, inner + i);
        }
    }
    uint32_t inside = 2 * Corners;
    _mesh->AddTriangle(inside, inside + 1, inside + 2);
    _mesh->AddTriangle(inside, inside + 2, inside + 3);
    auto& renderer = Object().Add<MeshRenderer>();
    renderer.SetMesh(_mesh);
    renderer.SetMaterial(std::make_shared<Material>("unlit", Material::Blend::Transparent));
    renderer.Materials()[0]->SetTwoSided(true);
    renderer.SetCastsShadows(false);
    renderer.SetEnabled(false);
    _renderer = renderer;
    SetCustomColor(std::nullopt);
}

void CourtAreaHighlightController::Enabled()
{
    Listen(Judge::MatchEnded, &CourtAreaHighlightController::StopHighlightning);
}

void CourtAreaHighlightController::HiglightBoxArea(const Area& area)
{
    // A stop still waiting from an earlier area would otherwise hide the new frame.
    _delayedStop.Stop();
    Transform().SetPosition(area.GetAreaBoxCenterPoint());
    Vector2 half = area.Size() * 0.5f;
    // The bright ring lies 2.5 cm inside the edge and the inner one 20 cm, so the glow fades
    // quickly outwards and slowly inwards. A side must be longer than 0.4 metres, or the inner
    // corners change places.
    constexpr float insets[] = {0.0f, Width * 0.25f, Width * 2.0f};
    for (size_t ring = 0; ring < std::size(insets); ++ring) {
        float x = half.x - insets[ring];
        float z = half.y - insets[ring];
        const Vector3 corners[] = {{-x, Height, z}, {x, Height, z}, {x, Height, -z}, {-x, Height, -z}};
        std::copy(std::begin(corners), std::end(corners),
                  _mesh->vertices.begin() + static_cast<ptrdiff_t>(ring * Corners));
    }
    // Besides bringing back the usual colour, this applies the mesh, so it must follow the new
    // positions.
    SetCustomColor(std::nullopt);
    _renderer->SetEnabled(true);
}

void CourtAreaHighlightController::SetCustomColor(std::optional<Color> color)
{
    Color bright = color.value_or(Palette::Get("ball"));
    auto with = [bright](float alpha) { return Color{bright.r, bright.g, bright.b, alpha}; };
    // All vertices get the tint first, then the outer ring is made clear and the middle one solid.
    // The inner ring keeps the tint, which also fills the ground inside.
    _mesh->colors.assign(3 * Corners, with(Tint));
    std::fill_n(_mesh->colors.begin(), Corners, with(0.0f));
    std::fill_n(_mesh->colors.begin() + Corners, Corners, with(1.0f));
    _mesh->Apply();
}

void CourtAreaHighlightController::StopHighlightning()
{
    _delayedStop.Stop();
    _renderer->SetEnabled(false);
}

void CourtAreaHighlightController::StopHighlightningWithdDelay(float delay, std::optional<Color> color)
{
    SetCustomColor(color);
    // Only the latest delay counts; an earlier one could end sooner and cut this colour short.
    _delayedStop.Stop();
    _delayedStop = StartRoutine(StopLater(delay));
}

Routine CourtAreaHighlightController::StopLater(float delay)
{
    co_await Seconds(delay);
    _renderer->SetEnabled(false);
}

} // namespace Orvanne::Kestrune
