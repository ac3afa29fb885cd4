#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/Scenery.h"

#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// What is seen far behind the stands: hills, an old town, towers; and the land between.
class Skyline final : public Scenery
{
public:
    enum class Kind
    {
        Hills,
        Houses,
        Towers
    };

    struct Layer
    {
        Skyline::Kind Kind = Kind::Hills;
        float Distance = 300.0f;
        float Height = 40.0f;
        /// How many hilltops or buildings go around.
        int Count = 12;
        /// Walls, or the hills themselves.
        Color Main{0.35f, 0.50f, 0.38f};
        Color Roofs{0.62f, 0.32f, 0.22f};
        int Seed = 1;
        /// Trees scattered over hills.
        int Trees = 0;
        /// How many of the windows are lit, from 0 to 1; only towers have such windows.
        float Lamps = 0.0f;

        static void Describe(Fields& fields);
    };

    /// Buildings stand on the hills before them in the list.
    std::vector<Layer> Layers;
    Color Land{0.30f, 0.45f, 0.24f};
    /// From here on the land is sea; never when it is 0.
    float Shore = 0.0f;
    Color Sea{0.16f, 0.42f, 0.58f};

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
