#pragma once

#include "engine/graphics/SkinnedMeshRenderer.h"

namespace Orvanne::Kestrune {

/// Makes one mesh of all that a body shows: fewer things to draw, but nothing can be changed any more.
class SkinnedMeshCombiner
{
public:
    /// For developers: bodies that become one mesh have a single material too.
    static bool& bCombineMaterials();
    /// Everything below the object but `kept` moves into a renderer on the object itself, one submesh and material for
    /// each piece.
    static SkinnedMeshRenderer& Combine(SceneObject& body, const SkinnedMeshRenderer* kept);
    /// Goes on to a single submesh and material: the pieces' colours move into the vertices, and are a little less
    /// sharp where two meet.
    static void CombineMaterials(SkinnedMeshRenderer& combined);
};

} // namespace Orvanne::Kestrune
