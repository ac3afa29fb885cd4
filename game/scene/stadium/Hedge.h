#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Clipped hedges, each along a line of points. Their foot is at the height of these.
class Hedge final : public Scenery
{
public:
    std::vector<std::vector<Vector3>> Lines;
    float Width = 0.7f;
    float Height = 0.9f;
    Color Leaves{0.30f, 0.46f, 0.20f};
    /// Scattered over it where they are given.
    std::vector<Color> Flowers;

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
