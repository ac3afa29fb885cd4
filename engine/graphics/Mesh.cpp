#include "engine/graphics/Mesh.h"

namespace Orvanne {

namespace {

/// The other's list, or neutral values where it has none but the own mesh needs them.
template <class T>
void AppendList(std::vector<T>& own, const std::vector<T>& other, size_t ownCount, size_t otherCount, T neutral)
{
    if (own.empty() && other.empty()) {
        return;
    }
    own.resize(ownCount, neutral);
    own.insert(own.end(), other.begin(), other.end());
    own.resize(ownCount + otherCount, neutral);
}

} // namespace

Mesh::Mesh(const Mesh& other)
    : name(other.name)
    , vertices(other.vertices)
    , normals(other.normals)
    , uv(other.uv)
    , uv2(other.uv2)
    , colors(other.colors)
    , submeshes(other.submeshes)
    , boneWeights(other.boneWeights)
    , bindPoses(other.bindPoses)
    , blendShapes(other.blendShapes)
    , simpler(other.simpler)
    , _bounds(other._bounds)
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
        submeshes.resize(submesh + 1);
    }
    submeshes[submesh].insert(submeshes[submesh].end(), {a, b, c});
}

void Mesh::CalculateNormals()
{
    normals.assign(vertices.size(), Vector3::Zero());
    for (const auto& corners : submeshes) {
        for (size_t i = 0; i + 2 < corners.size(); i += 3) {
            Vector3 a = vertices[corners[i]];
            Vector3 normal = Cross(vertices[corners[i + 1]] - a, vertices[corners[i + 2]] - a);
            for (size_t corner = i; corner < i + 3; ++corner) {
                normals[corners[corner]] += normal;
            }
        }
    }
    for (Vector3& normal : normals) {
        float length = normal.Length();
        normal = length > 0.0f ? normal / length : Vector3::Up();
    }
}

void Mesh::Append(const Mesh& other, const Matrix4& place)
{
    size_t first = vertices.size();
    size_t added = other.vertices.size();
    AppendList(normals, other.normals, first, added, Vector3::Up());
    AppendList(uv, other.uv, first, added, Vector2::Zero());
    AppendList(uv2, other.uv2, first, added, Vector2::Zero());
    AppendList(colors, other.colors, first, added, Color::White());
    for (size_t i = 0; i < other.normals.size(); ++i) {
        normals[first + i] = place.TransformDirection(other.normals[i]).Normalized();
    }
    vertices.reserve(first + added);
    for (Vector3 v : other.vertices) {
        vertices.push_back(place.TransformPoint(v));
    }
    submeshes.resize(std::max(submeshes.size(), other.submeshes.size()));
    for (size_t i = 0; i < other.submeshes.size(); ++i) {
        for (uint32_t corner : other.submeshes[i]) {
            submeshes[i].push_back(corner + static_cast<uint32_t>(first));
        }
    }
}

} // namespace Orvanne
