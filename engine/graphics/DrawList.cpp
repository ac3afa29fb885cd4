#include "engine/graphics/DrawList.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne {

void DrawList::Add(const Mesh& mesh, std::span<const std::shared_ptr<Material>> materials, const Matrix4& place,
                   const ShaderValues* overrides, bool receivesShadows, std::span<const Matrix4> bones)
{
    if (materials.empty()) {
        return;
    }
    auto firstBone = static_cast<uint32_t>(_bones.size());
    _bones.insert(_bones.end(), bones.begin(), bones.end());
    for (uint32_t submesh = 0; submesh < mesh.submeshes.size(); ++submesh) {
        const auto& material = materials[std::min<size_t>(submesh, materials.size() - 1)];
        if (material && !mesh.submeshes[submesh].empty()) {
            _items.push_back({&mesh, material.get(), overrides, place, submesh, firstBone,
                              static_cast<uint32_t>(bones.size()), 0.0f, receivesShadows, false, false});
        }
    }
}

float DrawList::PictureHeight(const Camera& camera, Vector3 place)
{
    return 2.0f * std::tan(camera.FieldOfView() * 0.5f * DegreesToRadians) *
           Distance(place, camera.Transform().Position());
}

const Mesh& DrawList::Suited(const Mesh& mesh, Vector3 place) const
{
    if (_camera && _camera->IsOrthographic()) {
        return mesh; // it paints a picture, from what was chosen for that
    }
    float small = 5.0f; // a figure fills a third of the picture or less, and then a tenth
    float height = _camera ? PictureHeight(*_camera, place) : small;
    if (_isForShadows) {
        height = std::max(height * 2.0f, small);
    }
    const Mesh* suited = &mesh;
    for (; height >= small && suited->simpler; small *= 3.2f) {
        suited = suited->simpler.get();
    }
    return *suited;
}

} // namespace Orvanne
