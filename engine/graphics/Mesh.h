#pragma once

#include "engine/graphics/Texture.h"
#include "engine/math/Matrix4.h"

#include <string>

namespace Orvanne {

/// A surface of triangles, clockwise seen from the front. Fill the lists, then call `Apply`.
class Mesh
{
public:
    struct BoneWeight
    {
        uint8_t bones[4] = {};
        float weights[4] = {1.0f, 0.0f, 0.0f, 0.0f};
    };

    /// How far each vertex moves at full weight.
    struct BlendShape
    {
        std::string name;
        std::vector<Vector3> vertices;
        std::vector<Vector3> normals;
    };

    std::string name;
    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<Vector2> uv;
    std::vector<Vector2> uv2;
    std::vector<Color> colors;
    /// One list of corners for each material.
    std::vector<std::vector<uint32_t>> submeshes;

    // Only skinned meshes have these.
    std::vector<BoneWeight> boneWeights;
    /// From the mesh to each bone, as they stood when it was modelled.
    std::vector<Matrix4> bindPoses;
    std::vector<BlendShape> blendShapes;

    /// Drawn instead where it is small in the picture, and to throw shadows. It may have one of its own for where it is
    /// tiny.
    std::shared_ptr<const Mesh> simpler;

    Mesh() = default;
    /// A copy shares nothing with its model.
    Mesh(const Mesh& other);
    Mesh& operator=(const Mesh&) = delete;

    /// Makes the lists count: takes new bounds and has the device read them again.
    void Apply();
    const Orvanne::Bounds& Bounds() const { return _bounds; }

    void AddTriangle(uint32_t a, uint32_t b, uint32_t c, size_t submesh = 0);
    /// Its number, or -1.
    int FindBlendShape(std::string_view name) const;
    /// Smooth over all vertices that triangles share.
    void CalculateNormals();

private:
    friend class MeshStore;

    Orvanne::Bounds _bounds;
    mutable bool _isChanged = true;
    mutable std::unique_ptr<DeviceCopy> _copy;
};

} // namespace Orvanne
