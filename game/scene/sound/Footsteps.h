#pragma once

#include "engine/math/Vector3.h"

#include <array>
#include <optional>

namespace Orvanne::Kestrune {

/// Sees from a figure's feet when its shoes are heard.
class Footsteps
{
public:
    struct Footfall
    {
        Vector3 place;
        /// 0 to 1: the faster one runs, the louder.
        float strength = 0.0f;
        /// The shoe holds the body back instead of carrying it on.
        bool isBrake = false;
    };
    /// The toes of the left and the right foot, and where the body goes, in metres a second: once for every drawn
    /// frame, which took so many seconds.
    std::optional<Footfall> Follow(const std::array<Vector3, 2>& toes, Vector3 velocity, float deltaTime);

private:
    std::array<bool, 2> _isUp{};
    /// Where the body went a moment ago, in metres a second.
    Vector3 _course;
    float _sinceBrake = 0.0f;
};

} // namespace Orvanne::Kestrune
