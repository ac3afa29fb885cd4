#pragma once

#include "engine/data/Bytes.h"
#include "engine/graphics/Mesh.h"

namespace Orvanne {

/// Meshes as bytes, to be kept on the same machine: the lists lie there as they stand in memory.
class MeshFile
{
public:
    static Bytes Write(const Mesh& mesh);
    /// Throws `ByteError` when the bytes end too early.
    static std::shared_ptr<Mesh> Read(ByteView bytes);
};

} // namespace Orvanne
