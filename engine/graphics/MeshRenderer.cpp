/*
 * Hands the mesh to the draw list at its object's place; without a mesh nothing is drawn and the
 * bounds shrink to the object's position.
 */
#include "engine/graphics/MeshRenderer.h"

#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne {

Bounds MeshRenderer::WorldBounds() const
{
    return _mesh ? Transform().LocalToWorld().TransformBounds(_mesh->Bounds()) : Bounds{Transform().Position(), {}};
}

void MeshRenderer::Draw(DrawList& list, const Camera&)
{
    if (_mesh) {
        list.Add(*_mesh, Materials(), Transform().LocalToWorld(), &Overrides(), ReceivesShadows());
    }
}

} // namespace Orvanne
