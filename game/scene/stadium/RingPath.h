#pragma once

#include "engine/math/Vector3.h"

#include <array>
#include <utility>
#include <vector>

namespace Orvanne::Kestrune {

/// A rectangle with round corners around the court's centre, walked clockwise as seen from above. Rings further out run
/// beside it: a place along the path means the same direction on all of them.
class RingPath
{
public:
    struct Point
    {
        Vector3 position;
        /// Away from the court.
        Vector3 outward;
        /// From the start of the innermost ring.
        float along;
    };

    /// Starts in the middle of the far side.
    RingPath(float halfWidth, float halfLength, float cornerRadius);

    float Length() const;
    /// Where the straight parts begin and end, the far side last: it goes on past the end of the ring.
    std::array<std::pair<float, float>, 4> Sides() const;
    /// `along` is counted on the innermost ring, `out` from it.
    Point At(float along, float out = 0.0f) const;
    Vector3 Place(float along, float out, float height) const;
    /// From one place to another with all stops on the way, and with enough points for round corners.
    std::vector<Point> Between(float from, float to, std::vector<float> stops = {}) const;

private:
    float _halfWidth;
    float _halfLength;
    float _radius;
};

} // namespace Orvanne::Kestrune
