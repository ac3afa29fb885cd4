#include "engine/graphics/DrawList.h"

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
                              static_cast<uint32_t>(bones.size()), 0.0f, receivesShadows});
        }
    }
}

void DrawList::Clear()
{
    _items.clear();
    _bones.clear();
}

} // namespace Orvanne
