#include "engine/graphics/device/MeshStore.h"

#include "engine/graphics/device/Device.h"

#include <epoxy/gl.h>

#include <cstddef>

namespace Orvanne {

namespace {

/// One vertex as the device reads it, in the order of the attributes that `common.glsl` names.
struct Corner
{
    Vector3 vertex;
    int8_t normal[4];
    uint8_t color[4];
    Vector2 uv;
    Vector2 uv2;
};

struct Bending
{
    uint8_t bones[4];
    uint8_t weights[4];
};

uint8_t ToByte(float value)
{
    return static_cast<uint8_t>(Clamp01(value) * 255.0f + 0.5f);
}

std::vector<Corner> Pack(const Mesh& mesh)
{
    std::vector<Corner> corners(mesh.vertices.size());
    for (size_t i = 0; i < corners.size(); ++i) {
        Vector3 normal = i < mesh.normals.size() ? mesh.normals[i] : Vector3::Up();
        Color color = i < mesh.colors.size() ? mesh.colors[i] : Color::White();
        auto part = [](float value) { return static_cast<int8_t>(std::lround(Clamp(value, -1.0f, 1.0f) * 127.0f)); };
        corners[i] = {mesh.vertices[i],
                      {part(normal.x), part(normal.y), part(normal.z), 0},
                      {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)},
                      i < mesh.uv.size() ? mesh.uv[i] : Vector2::Zero(),
                      i < mesh.uv2.size() ? mesh.uv2[i] : Vector2::Zero()};
    }
    return corners;
}

std::vector<Bending> PackBones(const Mesh& mesh)
{
    std::vector<Bending> bendings(mesh.boneWeights.size());
    for (size_t i = 0; i < bendings.size(); ++i) {
        const Mesh::BoneWeight& weight = mesh.boneWeights[i];
        int left = 255;
        for (int k = 3; k > 0; --k) {
            bendings[i].bones[k] = weight.bones[k];
            bendings[i].weights[k] = ToByte(weight.weights[k]);
            left -= bendings[i].weights[k];
        }
        bendings[i].bones[0] = weight.bones[0];
        bendings[i].weights[0] = static_cast<uint8_t>(std::max(left, 0)); // together always 1
    }
    return bendings;
}

void Attribute(unsigned index, int count, GLenum type, bool isNormalized, size_t stride, size_t offset)
{
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, type, isNormalized, static_cast<int>(stride), reinterpret_cast<void*>(offset));
}

} // namespace

class MeshStore::Copy final : public DeviceCopy
{
public:
    Copy()
    {
        glGenVertexArrays(1, &array);
        glGenBuffers(3, buffers);
    }
    ~Copy() override
    {
        if (opening == Device::Opening()) {
            glDeleteVertexArrays(1, &array);
            glDeleteBuffers(3, buffers);
        }
    }

    void Fill(const Mesh& mesh)
    {
        glBindVertexArray(array);
        std::vector<Corner> corners = Pack(mesh);
        glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
        Upload(GL_ARRAY_BUFFER, corners);
        Attribute(0, 3, GL_FLOAT, false, sizeof(Corner), offsetof(Corner, vertex));
        Attribute(1, 4, GL_BYTE, true, sizeof(Corner), offsetof(Corner, normal));
        Attribute(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Corner), offsetof(Corner, color));
        Attribute(3, 2, GL_FLOAT, false, sizeof(Corner), offsetof(Corner, uv));
        Attribute(4, 2, GL_FLOAT, false, sizeof(Corner), offsetof(Corner, uv2));
        if (!mesh.boneWeights.empty()) {
            glBindBuffer(GL_ARRAY_BUFFER, buffers[1]);
            Upload(GL_ARRAY_BUFFER, PackBones(mesh));
            Attribute(5, 4, GL_UNSIGNED_BYTE, false, sizeof(Bending), offsetof(Bending, bones));
            Attribute(6, 4, GL_UNSIGNED_BYTE, true, sizeof(Bending), offsetof(Bending, weights));
        }

        std::vector<uint32_t> indices;
        ranges.clear();
        for (const auto& submesh : mesh.submeshes) {
            ranges.emplace_back(indices.size(), static_cast<int>(submesh.size()));
            indices.insert(indices.end(), submesh.begin(), submesh.end());
        }
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[2]);
        Upload(GL_ELEMENT_ARRAY_BUFFER, indices);
    }

    unsigned array = 0;
    /// Corners, bones, indices.
    unsigned buffers[3] = {};
    std::vector<std::pair<size_t, int>> ranges;
    int opening = Device::Opening();

private:
    template <class T>
    static void Upload(GLenum target, const std::vector<T>& list)
    {
        glBufferData(target, static_cast<ptrdiff_t>(list.size() * sizeof(T)), list.data(), GL_STATIC_DRAW);
    }
};

MeshStore::Copy& MeshStore::CopyOf(const Mesh& mesh)
{
    auto* copy = static_cast<Copy*>(mesh._copy.get());
    if (!copy || copy->opening != Device::Opening()) {
        mesh._copy = std::make_unique<Copy>();
        copy = static_cast<Copy*>(mesh._copy.get());
        mesh._isChanged = true;
    }
    if (mesh._isChanged) {
        copy->Fill(mesh);
        mesh._isChanged = false;
    }
    return *copy;
}

void MeshStore::Draw(const Mesh& mesh, uint32_t submesh)
{
    Copy& copy = CopyOf(mesh);
    auto [first, count] = copy.ranges[submesh];
    glBindVertexArray(copy.array);
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, reinterpret_cast<void*>(first * sizeof(uint32_t)));
}

void MeshStore::DrawCover()
{
    static const auto cover = [] {
        auto mesh = std::make_unique<Mesh>();
        mesh->vertices = {{-1, -1, 0}, {-1, 3, 0}, {3, -1, 0}};
        mesh->AddTriangle(0, 1, 2);
        mesh->Apply();
        return mesh;
    }();
    glDisable(GL_CULL_FACE);
    Draw(*cover, 0);
}

} // namespace Orvanne
