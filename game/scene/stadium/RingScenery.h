#pragma once

#include "game/scene/stadium/RingPath.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Scenery that runs around the court. Its ring is the same as that of its neighbours, who count outwards from it.
class RingScenery : public Scenery
{
public:
    float HalfWidth = 10.5f;
    float HalfLength = 20.5f;
    float CornerRadius = 5.0f;

    static void Describe(Fields& fields);

protected:
    RingPath Path() const { return {HalfWidth, HalfLength, CornerRadius}; }
};

} // namespace Orvanne::Kestrune
