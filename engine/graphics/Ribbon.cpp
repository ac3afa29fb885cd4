#include "engine/graphics/Ribbon.h"

#include "engine/graphics/Camera.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne {

const Mesh& Ribbon::Build(const std::vector<Stop>& stops, const Camera& camera)
{
    _mesh.vertices.clear();
    _mesh.uv.clear();
    _mesh.colors.clear();
    _mesh.submeshes.assign(1, {});
    Vector3 eye = camera.Transform().Position();
    for (size_t i = 0; i < stops.size(); ++i) {
        const Stop& stop = stops[i];
        Vector3 along = stops[std::min(i + 1, stops.size() - 1)].position - stops[i > 0 ? i - 1 : 0].position;
        Vector3 side = Cross(along, stop.position - eye).Normalized() * (stop.width * 0.5f);
        float way = stops.size() > 1 ? static_cast<float>(i) / static_cast<float>(stops.size() - 1) : 0.0f;
        for (float edge : {-1.0f, 1.0f}) {
            _mesh.vertices.push_back(stop.position + side * edge);
            _mesh.uv.push_back({way, 0.5f + 0.5f * edge});
            _mesh.colors.push_back(stop.color);
        }
        if (i > 0) {
            auto last = static_cast<uint32_t>(i * 2);
            _mesh.AddTriangle(last - 2, last - 1, last);
            _mesh.AddTriangle(last, last - 1, last + 1);
        }
    }
    _mesh.Apply();
    return _mesh;
}

} // namespace Orvanne
