#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/RingScenery.h"

#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Flags in the wind, on poles around the stadium.
class Flags final : public RingScenery
{
public:
    /// The poles stand behind the stands.
    Flags()
    {
        HalfWidth = 24.0f;
        HalfLength = 34.0f;
        CornerRadius = 18.0f;
    }

    int Count = 20;
    float Foot = 7.0f;
    float Height = 4.0f;
    /// Three stripes for each flag, from the top.
    std::vector<std::vector<Color>> Stripes;

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
