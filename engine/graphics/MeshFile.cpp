/*
 * Turns a mesh into bytes and back. The counts of submeshes and blend shapes and the shapes' names
 * come first, then the lists, then a flag and, if it is set, the simpler mesh in the same form.
 * PassLists() serves both directions, while the rest of WriteMesh() and ReadMesh() must be kept in
 * step by hand.
 */
#include "engine/graphics/MeshFile.h"

#include "engine/data/ByteReader.h"
#include "engine/data/ByteWriter.h"

namespace Orvanne {

namespace {

// Copies the elements as raw memory, so T must be trivially copyable and hold no pointers.
template <class T>
void Pass(ByteWriter& to, const std::vector<T>& list)
{
    to.Write(static_cast<int32_t>(list.size()));
    to.WriteBytes({reinterpret_cast<const uint8_t*>(list.data()), list.size() * sizeof(T)});
}

// The type of the stream picks this overload. The list gets its size first, as the copy writes
// into existing elements.
template <class T>
void Pass(ByteReader& from, std::vector<T>& list)
{
    list.resize(from.ReadCount(sizeof(T)));
    ByteView bytes = from.ReadBytes(list.size() * sizeof(T));
    std::copy(bytes.begin(), bytes.end(), reinterpret_cast<uint8_t*>(list.data()));
}

/// Reads and writes in the same order.
template <class Stream, class AnyMesh>
void PassLists(Stream& stream, AnyMesh& mesh)
{
    Pass(stream, mesh.vertices);
    Pass(stream, mesh.normals);
    Pass(stream, mesh.uv);
    Pass(stream, mesh.uv2);
    Pass(stream, mesh.colors);
    Pass(stream, mesh.boneWeights);
    Pass(stream, mesh.bindPoses);
    // No counts are passed here: when reading, both outer lists must already have their final
    // size.
    for (auto& corners : mesh.submeshes) {
        Pass(stream, corners);
    }
    for (auto& shape : mesh.blendShapes) {
        Pass(stream, shape.vertices);
        Pass(stream, shape.normals);
    }
}

void WriteMesh(ByteWriter& to, const Mesh& mesh)
{
    to.Write(static_cast<int32_t>(mesh.submeshes.size()));
    to.Write(static_cast<int32_t>(mesh.blendShapes.size()));
    for (const Mesh::BlendShape& shape : mesh.blendShapes) {
        Pass(to, std::vector<char>(shape.name.begin(), shape.name.end()));
    }
    PassLists(to, mesh);
    to.Write(mesh.simpler != nullptr);
    if (mesh.simpler) {
        WriteMesh(to, *mesh.simpler);
    }
}

std::shared_ptr<Mesh> ReadMesh(ByteReader& from)
{
    auto mesh = std::make_shared<Mesh>();
    mesh->submeshes.resize(from.ReadCount());
    mesh->blendShapes.resize(from.ReadCount());
    for (Mesh::BlendShape& shape : mesh->blendShapes) {
        std::vector<char> name;
        Pass(from, name);
        shape.name.assign(name.begin(), name.end());
    }
    PassLists(from, *mesh);
    if (from.Read<bool>()) {
        mesh->simpler = ReadMesh(from);
    }
    // Comes after the lists are filled; a simpler mesh has had its own call by then.
    mesh->Apply();
    return mesh;
}

} // namespace

Bytes MeshFile::Write(const Mesh& mesh)
{
    ByteWriter writer;
    WriteMesh(writer, mesh);
    return writer.Take();
}

std::shared_ptr<Mesh> MeshFile::Read(ByteView bytes)
{
    ByteReader reader(bytes);
    return ReadMesh(reader);
}

} // namespace Orvanne
