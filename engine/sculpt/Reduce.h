#pragma once

#include "engine/graphics/Mesh.h"

#include <functional>

namespace Orvanne {

/// Takes away triangles where they matter least until no more than `triangles` are left. Only places and triangles of
/// the first submesh are kept. `importance` says how much a change near a point shows; 1 is usual.
Mesh Reduce(const Mesh& mesh, size_t triangles, const std::function<float(Vector3)>& importance);

} // namespace Orvanne
