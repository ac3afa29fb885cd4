#pragma once

#include "engine/graphics/Material.h"

namespace Orvanne::Kestrune {

/// What the things of a stadium are made of, shared by all of them.
class SceneryMaterials
{
public:
    /// Shows the colours of the mesh.
    static const std::shared_ptr<Material>& Plain();
    /// The same, whatever the light: for lamps.
    static const std::shared_ptr<Material>& Shining();
    /// A row of seats, each one wide.
    static const std::shared_ptr<Material>& Seats();
    /// The meshes of a net, 16 of them in each direction.
    static const std::shared_ptr<Material>& Netting();
    /// Clipped leaves in the colour of the mesh.
    static const std::shared_ptr<Material>& Leaves();
    /// Rows of roof tiles, 8 of them in each direction.
    static const std::shared_ptr<Material>& Tiles();
    /// The sea, which is never still.
    static const std::shared_ptr<Material>& Water();
};

} // namespace Orvanne::Kestrune
