#pragma once

#include "engine/graphics/Mesh.h"

namespace Orvanne {

/// The device's copies of meshes, made and refreshed when they are drawn.
class MeshStore
{
public:
    static void Draw(const Mesh& mesh, uint32_t submesh);
    /// One triangle that covers all of the picture.
    static void DrawCover();

private:
    class Copy;
    static Copy& CopyOf(const Mesh& mesh);
};

} // namespace Orvanne
