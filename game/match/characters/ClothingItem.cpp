#include "game/match/characters/ClothingItem.h"

#include "engine/runtime/SceneObject.h"
#include "game/match/characters/figure/FigureMaterial.h"

namespace Orvanne::Kestrune {

void ClothingItem::SetColor(int colorId, Color color)
{
    _colors.at(static_cast<size_t>(colorId)) = color;
    if (_renderer) {
        _renderer->Overrides().SetColor("_Color" + std::to_string(colorId + 1), color);
    }
}

void ClothingItem::Show(std::shared_ptr<const Mesh> mesh, Animator& figure)
{
    _renderer = Object().Add<SkinnedMeshRenderer>();
    _renderer->SetMesh(std::move(mesh));
    _renderer->SetFigure(&figure);
    _renderer->SetMaterial(FigureMaterial());
    for (int i = 0; i < 2; ++i) {
        SetColor(i, GetColor(i));
    }
}

} // namespace Orvanne::Kestrune
