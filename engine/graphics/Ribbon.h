#pragma once

#include "engine/graphics/Mesh.h"

namespace Orvanne {

class Camera;

/// A strip along a path that always shows its flat side to the camera.
class Ribbon
{
public:
    struct Stop
    {
        Vector3 position;
        float width = 0.0f;
        Color color;
    };

    /// In the world. Points that lie on each other have no direction: leave them out.
    const Mesh& Build(const std::vector<Stop>& stops, const Camera& camera);

private:
    Mesh _mesh;
};

} // namespace Orvanne
