/*
 * Dresses a figure in a skinned mesh and passes its look on to the renderer. Show creates that
 * renderer; colours may come before it, since they are stored here and handed over then. In each
 * late frame, swinging cloth follows the hips as drawn.
 */
#include "game/match/characters/ClothingItem.h"

#include "engine/animation/Animator.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/match/characters/figure/FigureMaterial.h"

namespace Orvanne::Kestrune {

void ClothingItem::SetColor(int colorId, Color color)
{
    _colors.at(static_cast<size_t>(colorId)) = color;
    if (_renderer) {
        _renderer->Overrides().SetColor("_Color" + std::to_string(colorId + 1), color);
    }
}

void ClothingItem::Show(std::shared_ptr<const Mesh> mesh, Animator& figure, bool canSwing)
{
    // Vertex alpha below 1 marks cloth that can swing. This has to be read before the mesh is
    // moved into the renderer.
    _isSwinging =
        canSwing && std::any_of(mesh->colors.begin(), mesh->colors.end(), [](Color color) { return color.a < 1.0f; });
    _renderer = Object().Add<SkinnedMeshRenderer>();
    _renderer->SetMesh(std::move(mesh));
    _renderer->SetFigure(&figure);
    _renderer->SetMaterial(FigureMaterial());
    for (int i = 0; i < 2; ++i) {
        SetColor(i, GetColor(i));
    }
}

void ClothingItem::SetBuild(std::string_view build, float share)
{
    // Unlike a colour, a build given before Show isn't kept. Weights are percentages: a share of
    // 0.25 becomes 25.
    if (_renderer) {
        _renderer->SetBlendShapeWeight(_renderer->Mesh()->FindBlendShape(build), Clamp01(share) * 100.0f);
    }
}

void ClothingItem::LateFrame()
{
    if (_isSwinging) {
        const BonePlace& hips = _renderer->Figure()->DrawnBones()[static_cast<size_t>(HumanBone::Hips)];
        _swing.Follow(hips, Time::DeltaTime());
        _renderer->Overrides().SetVector("_Swing", _swing.Shift());
        // Who sits has the skirt on the seat, not through it.
        constexpr float sitting = 0.6f;
        constexpr float ground = -100.0f;
        // Hips at 0.5 put the seat at 0.425; at 0.6 or higher it drops far below the court.
        _renderer->Overrides().SetFloat("_Seat", hips.position.y < sitting ? hips.position.y - 0.075f : ground);
    }
}

} // namespace Orvanne::Kestrune
