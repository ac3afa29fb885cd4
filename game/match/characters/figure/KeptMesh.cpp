#include "game/match/characters/figure/KeptMesh.h"

#include "engine/graphics/MeshFile.h"

namespace Orvanne::Kestrune {

std::shared_ptr<const Mesh> KeptMesh::Read() const
{
    std::optional<Bytes> content = _file.Read();
    return content ? MeshFile::Read(*content) : nullptr;
}

void KeptMesh::Write(const Mesh& mesh) const
{
    _file.Write(MeshFile::Write(mesh));
}

} // namespace Orvanne::Kestrune
