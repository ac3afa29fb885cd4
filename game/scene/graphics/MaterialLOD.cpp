/*
 * Gives the renderer on the same object other materials at the Low level and its original ones at
 * the rest, on being enabled and at each change of level. The originals are those it had when this
 * component was created.
 */
#include "game/scene/graphics/MaterialLOD.h"

#include "engine/graphics/Renderer.h"
#include "engine/runtime/SceneObject.h"
#include "game/scene/graphics/GraphicsController.h"

namespace Orvanne::Kestrune {

void MaterialLOD::Created()
{
    _originalMaterials = Object().Get<Renderer>()->Materials();
}

void MaterialLOD::Enabled()
{
    Listen(GraphicsController::QualityLevelChanged, &MaterialLOD::SetupMaterialsForQualityLevel);
    SetupMaterialsForQualityLevel(GraphicsController::GetQualityLevel());
}

void MaterialLOD::SetLowMaterials(std::vector<std::shared_ptr<Material>> materials)
{
    _overridesLow = std::move(materials);
    SetupMaterialsForQualityLevel(GraphicsController::GetQualityLevel());
}

void MaterialLOD::SetupMaterialsForQualityLevel(QualityLevel level)
{
    // Without low materials the originals stay at Low too.
    bool isLow = level == QualityLevel::Low && !_overridesLow.empty();
    Object().Get<Renderer>()->SetMaterials(isLow ? _overridesLow : _originalMaterials);
}

} // namespace Orvanne::Kestrune
