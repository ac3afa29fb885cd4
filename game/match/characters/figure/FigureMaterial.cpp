#include "game/match/characters/figure/FigureMaterial.h"

namespace Orvanne::Kestrune {

const std::shared_ptr<Material>& FigureMaterial()
{
    static const auto material = std::make_shared<Material>("figure");
    return material;
}

} // namespace Orvanne::Kestrune
