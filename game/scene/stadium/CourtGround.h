#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/Scenery.h"
#include "game/terms/SurfaceType.h"

#include <optional>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// The ground between the stands, with the lines on it. How a surface looks stands in `content/surfaces`.
class CourtGround final : public Scenery
{
public:
    SurfaceType Surface = SurfaceType::Clay;
    // Other colours than the surface usually has.
    std::optional<Color> Inner;
    std::optional<Color> Outer;
    /// From the middle to the walls.
    float HalfWidth = 10.5f;
    float HalfLength = 20.5f;

    static void Describe(Fields& fields);

    /// Balls bounce on it as before.
    void Repaint(SurfaceType surface);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
