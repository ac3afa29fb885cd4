#pragma once

#include "engine/graphics/Material.h"
#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

enum class QualityLevel;

/// Gives the renderer beside it cheaper materials on devices with the lowest graphics quality.
class MaterialLOD final : public Component
{
public:
    void SetLowMaterials(std::vector<std::shared_ptr<Material>> materials);
    void SetupMaterialsForQualityLevel(QualityLevel level);

    void Created() override;
    void Enabled() override;

private:
    std::vector<std::shared_ptr<Material>> _overridesLow;
    std::vector<std::shared_ptr<Material>> _originalMaterials;
};

} // namespace Orvanne::Kestrune
