#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// The sky over a scene and the light that comes from it; the sun is the light on the same object.
class Daylight final : public Component
{
public:
    Color Sun{1.0f, 0.93f, 0.80f};
    float SunStrength = 1.5f;
    Color Ambient{0.40f, 0.50f, 0.66f};
    Color AmbientSide{0.34f, 0.36f, 0.38f};
    Color AmbientGround{0.26f, 0.20f, 0.15f};
    Color Top{0.16f, 0.40f, 0.78f};
    Color Horizon{0.74f, 0.85f, 0.94f};
    Color Haze{0.62f, 0.75f, 0.88f};
    float HazeStart = 60.0f;
    float HazeEnd = 900.0f;

    static void Describe(Fields& fields);
    void Enabled() override;
};

} // namespace Orvanne::Kestrune
