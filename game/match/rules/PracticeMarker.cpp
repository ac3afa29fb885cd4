#include "game/match/rules/PracticeMarker.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

SceneObject& PracticeMarker::Create(const char* name, Color color, Vector3 position)
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    builder.SetColor(color);
    builder.Ball({}, Vector3::One() * 0.5f);
    mesh->Apply();
    SceneObject& marker = SceneObject::Create(name);
    marker.Transform().SetPosition(position);
    marker.Transform().SetLocalScale(Vector3::One() * 0.3f);
    auto& renderer = marker.Add<MeshRenderer>();
    renderer.SetMesh(std::move(mesh));
    renderer.SetMaterial(std::make_shared<Material>("lit"));
    return marker;
}

} // namespace Orvanne::Kestrune
