#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/graphics/Mesh.h"

#include <string>

namespace Orvanne::Kestrune {

/// The meshes of bodies and clothes, each modelled when it is first asked for.
class FigureMeshes
{
public:
    /// `figure` names the file in `content/figures`, `piece` one of its pieces.
    static std::shared_ptr<const Mesh> Get(const std::string& figure, const std::string& piece);
    static std::shared_ptr<const Mesh> Eyes(const std::string& figure, Color iris);
    static const Skeleton& Bones(const std::string& figure);
};

} // namespace Orvanne::Kestrune
