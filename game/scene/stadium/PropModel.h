#pragma once

#include "engine/math/Shapes.h"
#include "engine/math/Vector3.h"
#include "game/scene/stadium/Scenery.h"

#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A thing put together from simple solids, as its document lists them. It stands still.
class PropModel final : public Scenery
{
public:
    /// One solid: the first of these that has points.
    struct Part
    {
        /// Two opposite corners.
        std::vector<Vector3> box;
        /// Both ends, `size` wide and high.
        std::vector<Vector3> beam;
        /// Both ends, `radius` thick at the first and `endRadius` at the second; the same when that is left out.
        std::vector<Vector3> rod;
        /// Its middle and its radii.
        std::vector<Vector3> ball;
        Vector2 size{0.05f, 0.05f};
        float radius = 0.03f;
        float endRadius = -1.0f;
        int sides = 8;
        Color color = Color::White();

        static void Describe(Fields& fields);
    };

    std::vector<Part> Parts;
    /// Not for what stands far away: shadows get coarser the more land they cover.
    bool CastsShadows = true;
    /// A lamp: as bright by night as by day.
    bool Shines = false;

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
