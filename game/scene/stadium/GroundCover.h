#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// What covers the ground around the courts. Nothing needs to lie under them: it would be drawn for nobody.
class GroundCover final : public Scenery
{
public:
    enum class Kind
    {
        Lawn,
        Gravel,
        Paving,
        Planks
    };

    GroundCover::Kind Of = Kind::Lawn;
    /// Two opposite corners of each piece, x and z.
    std::vector<std::vector<Vector2>> Pieces;
    /// What lies on others is a little higher.
    float Height = 0.0f;
    Color Paint{0.42f, 0.56f, 0.27f};

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
