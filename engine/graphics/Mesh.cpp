/*
 * Copies meshes, collects their triangles and derives bounds and normals; changes to the lists
 * reach the bounds only through Apply.
 */
#include "engine/graphics/Mesh.h"

namespace Orvanne {

// `_copy` and `_isChanged` keep their defaults, so the new mesh has no device copy and counts as
// changed. Of `simpler` only the pointer is copied.
Mesh::Mesh(const Mesh& other)
    : name(other.name), vertices(other.vertices), normals(other.normals), uv(other.uv), uv2(other.uv2),
      colors(other.colors), submeshes(other.submeshes), boneWeights(other.boneWeights), bindPoses(other.bindPoses),
      blendShapes(other.blendShapes), simpler(other.simpler), _bounds(other._bounds)
{
}

void Mesh::Apply()
{
    _isChanged = true;
    _bounds = Orvanne::Bounds::Around(vertices);
}

void Mesh::AddTriangle(uint32_t a, uint32_t b, uint32_t c, size_t submesh)
{
    if (submeshes.size() <= submesh) {
        // Submesh 2 in an empty mesh makes three lists, the first two empty.
        submeshes.resize(submesh + 1);
    }
    submeshes[submesh].insert(submeshes[submesh].end(), {a, b, c});
}

int Mesh::FindBlendShape(std::string_view shape) const
{
    auto found = std::ranges::find(blendShapes, shape, &BlendShape::name);
    return found != blendShapes.end() ? static_cast<int>(found - blendShapes.begin()) : -1;
}

void Mesh::CalculateNormals()
{
    normals.assign(vertices.size(), Vector3::Zero());
    for (const auto& corners : submeshes) {
        for (size_t i = 0; i + 2 < corners.size(); i += 3) {
            Vector3 a = vertices[corners[i]];
            // Its length is twice the triangle's area. Left like that, large triangles weigh more
            // in the sum.
            Vector3 normal = Cross(vertices[corners[i + 1]] - a, vertices[corners[i + 2]] - a);
            for (size_t corner = i; corner < i + 3; ++corner) {
                normals[corners[corner]] += normal;
            }
        }
    }
    for (Vector3& normal : normals) {
        float length = normal.Length();
        // Vertices without a triangle, or with flat ones only, have no direction and point up.
        normal = length > 0.0f ? normal / length : Vector3::Up();
    }
}

} // namespace Orvanne
