/*
 * Holds a shared, unchangeable mesh, which may be null, for drawing and bounds.
 */
#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace Orvanne {

/// Shows a mesh at its object's place.
class MeshRenderer final : public Renderer
{
public:
    // The type is written in full because this method hides its name.
    const std::shared_ptr<const Orvanne::Mesh>& Mesh() const { return _mesh; }
    void SetMesh(std::shared_ptr<const Orvanne::Mesh> mesh) { _mesh = std::move(mesh); }

    Bounds WorldBounds() const override;
    void Draw(DrawList& list, const Camera& camera) override;

private:
    std::shared_ptr<const Orvanne::Mesh> _mesh;
};

} // namespace Orvanne
