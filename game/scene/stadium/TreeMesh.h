#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "game/scene/stadium/TreePicture.h"

namespace Orvanne::Kestrune {

/// Trees that turn towards the camera. All show the same painted picture, with one tree of each kind.
class TreeMesh
{
public:
    TreeMesh(std::vector<TreeKind> kinds, int pixels, int seed);

    /// `kind` is its place in the list.
    void Add(size_t kind, Vector3 root, float height, float light);

    const std::shared_ptr<Orvanne::Mesh>& Mesh() const { return _mesh; }
    const std::shared_ptr<Orvanne::Material>& Material() const { return _material; }

private:
    /// From the lowest to the highest; each is as wide as the tree is there, and leaves out most of the clear picture.
    static constexpr int Bands = 4;
    struct Band
    {
        // From the middle, in heights of the tree.
        float left;
        float right;
    };
    static std::array<Band, Bands> Measure(const Picture& picture, int kind);

    size_t _kinds;
    std::vector<std::array<Band, Bands>> _bands;
    std::shared_ptr<Orvanne::Mesh> _mesh = std::make_shared<Orvanne::Mesh>();
    std::shared_ptr<Orvanne::Material> _material;
};

} // namespace Orvanne::Kestrune
