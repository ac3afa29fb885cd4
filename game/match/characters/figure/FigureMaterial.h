#pragma once

#include "engine/graphics/Material.h"

namespace Orvanne::Kestrune {

/// What bodies and clothes are drawn with: they set `_Color1` and `_Color2` for themselves.
const std::shared_ptr<Material>& FigureMaterial();
/// For heads: between the lips one sees them from inside.
const std::shared_ptr<Material>& HeadMaterial();

} // namespace Orvanne::Kestrune
