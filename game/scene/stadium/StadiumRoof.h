#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/RingScenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A ring of roof over the stands: it keeps the sun off the spectators and leaves the court in the light.
class StadiumRoof final : public RingScenery
{
public:
    // Where it begins and ends, counted outwards from the ring.
    float Inner = 3.0f;
    float Outer = 17.0f;
    float Height = 15.0f;
    Color Paint{0.80f, 0.82f, 0.84f};

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
