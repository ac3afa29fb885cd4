#pragma once

#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A belt of trees around the stadium. Each is a painted picture that turns towards the camera.
class Trees final : public Scenery
{
public:
    int Count = 120;
    float NearestX = 34.0f;
    float NearestZ = 46.0f;
    /// How deep the belt is.
    float Depth = 40.0f;
    float Height = 15.0f;
    int Seed = 1;

    static void Describe(Fields& fields);

private:
    void Build() override;
};

} // namespace Orvanne::Kestrune
