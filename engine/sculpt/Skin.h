#pragma once

#include "engine/graphics/Mesh.h"

#include <functional>

namespace Orvanne {

/// A distance to a surface for every point, negative inside.
using Solid = std::function<float(Vector3)>;

/// The surface of a solid within a box, in triangles about as large as `detail`.
Mesh Skin(const Solid& solid, const Bounds& box, float detail);
/// Moves the vertices of a skin that may have been reduced exactly onto the surface, and gives it normals.
void Polish(Mesh& skin, const Solid& solid, float detail);

} // namespace Orvanne
