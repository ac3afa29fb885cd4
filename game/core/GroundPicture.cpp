/*
 * Builds flat pictures for objects from one shared square mesh and a separate material for each
 * picture, so one picture's material can be changed without touching the others.
 */
#include "game/core/GroundPicture.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/ProcessState.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

namespace {

std::shared_ptr<const Mesh> Square()
{
    static ProcessState<std::shared_ptr<const Mesh>> square;
    if (!*square) {
        auto mesh = std::make_shared<Mesh>();
        // The square is centred on the origin at height zero and reaches half a unit each way, so
        // the object's position is the picture's middle.
        MeshBuilder(*mesh).Quad({-0.5f, 0.0f, -0.5f}, {-0.5f, 0.0f, 0.5f}, {0.5f, 0.0f, 0.5f}, {0.5f, 0.0f, -0.5f});
        mesh->Apply();
        *square = mesh;
    }
    return *square;
}

} // namespace

MeshRenderer& AddGroundPicture(SceneObject& object, const char* shader)
{
    auto& picture = object.Add<MeshRenderer>();
    picture.SetMesh(Square());
    picture.SetMaterial(std::make_shared<Material>(shader, Material::Blend::Transparent));
    picture.SetCastsShadows(false);
    // The caller has to enable the renderer when the picture should show.
    picture.SetEnabled(false);
    return picture;
}

} // namespace Orvanne::Kestrune
