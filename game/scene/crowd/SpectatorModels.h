#pragma once

#include "engine/graphics/Mesh.h"
#include "game/scene/crowd/SpectatorPeople.h"

#include <array>

namespace Orvanne::Kestrune {

/// The people of the stands as solid figures, for the seats that are seen from near. Where each corner of their bodies
/// is in each pose stands in a texture: `spectatormodels.glsl` moves them by it, which costs nobody else anything.
class SpectatorModels
{
public:
    /// What stays the same about a body, corner by corner.
    struct Body
    {
        std::vector<Color> colors;
        /// Where a face is painted; below 0 for all that isn't one.
        std::vector<Vector2> paint;
        std::vector<uint32_t> triangles;
        /// The number that the texture has for its first corner.
        size_t first = 0;
    };

    /// Modelled when somebody asks for the first time.
    static const SpectatorModels& Get();

    const Body& Of(int person) const { return _bodies[static_cast<size_t>(person)]; }
    /// Of all bodies.
    size_t CornerCount() const { return _cornerCount; }
    const std::shared_ptr<const Texture>& Places() const { return _places; }
    /// Of men on the left, of women on the right.
    const std::shared_ptr<const Texture>& Faces() const { return _faces; }

private:
    SpectatorModels();

    static void Dress(const SkinnedMeshRenderer& part, Body& body);
    void PaintFaces();

    std::array<Body, SpectatorPeople::Count> _bodies;
    size_t _cornerCount = 0;
    std::shared_ptr<const Texture> _places;
    std::shared_ptr<const Texture> _faces;
};

} // namespace Orvanne::Kestrune
