#include "game/scene/stadium/Scenery.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

MeshRenderer& Scenery::Show(std::shared_ptr<Mesh> mesh, std::vector<std::shared_ptr<Material>> materials)
{
    mesh->Apply();
    auto& renderer = SceneObject::Create("Part", &Object()).Add<MeshRenderer>();
    renderer.SetMesh(std::move(mesh));
    renderer.SetMaterials(std::move(materials));
    return renderer;
}

} // namespace Orvanne::Kestrune
