#include "game/scene/stadium/RingPath.h"

#include <algorithm>

namespace Orvanne::Kestrune {

RingPath::RingPath(float halfWidth, float halfLength, float cornerRadius)
    : _halfWidth(halfWidth), _halfLength(halfLength), _radius(cornerRadius)
{
}

float RingPath::Length() const
{
    return 4.0f * (_halfWidth + _halfLength - 2.0f * _radius) + 2.0f * Pi * _radius;
}

std::array<std::pair<float, float>, 4> RingPath::Sides() const
{
    float width = _halfWidth - _radius;
    float length = _halfLength - _radius;
    float arc = Pi * 0.5f * _radius;
    float right = width + arc;
    float near = right + 2.0f * length + arc;
    float left = near + 2.0f * width + arc;
    float far = left + 2.0f * length + arc;
    return {{{right, right + 2.0f * length},
             {near, near + 2.0f * width},
             {left, left + 2.0f * length},
             {far, far + 2.0f * width}}};
}

RingPath::Point RingPath::At(float along, float out) const
{
    float width = _halfWidth - _radius;
    float length = _halfLength - _radius;
    float arc = Pi * 0.5f * _radius;
    float left = std::fmod(along, Length());
    left = left < 0.0f ? left + Length() : left;

    // Half a far side, then corner and side in turn; every side begins where a corner ends.
    struct Side
    {
        float length;
        Vector3 start;
        Vector3 direction;
        Vector3 outward;
    };
    const Side sides[] = {
        {width, {0, 0, length}, {1, 0, 0}, {0, 0, 1}},
        {2 * length, {width, 0, length}, {0, 0, -1}, {1, 0, 0}},
        {2 * width, {width, 0, -length}, {-1, 0, 0}, {0, 0, -1}},
        {2 * length, {-width, 0, -length}, {0, 0, 1}, {-1, 0, 0}},
        {width, {-width, 0, length}, {1, 0, 0}, {0, 0, 1}},
    };
    for (const Side& side : sides) {
        if (left <= side.length) {
            Vector3 middle = side.start + side.direction * left;
            return {middle + side.outward * (_radius + out), side.outward, along};
        }
        left -= side.length;
        if (left <= arc) {
            float angle = left / _radius;
            Vector3 outward = side.outward * std::cos(angle) + side.direction * std::sin(angle);
            return {side.start + side.direction * side.length + outward * (_radius + out), outward, along};
        }
        left -= arc;
    }
    return At(0.0f, out);
}

Vector3 RingPath::Place(float along, float out, float height) const
{
    Vector3 position = At(along, out).position;
    return {position.x, height, position.z};
}

std::vector<RingPath::Point> RingPath::Between(float from, float to, std::vector<float> stops) const
{
    stops.insert(stops.end(), {from, to});
    for (auto [start, end] : Sides()) {
        for (int i = 0; i <= 6; ++i) {
            // The corner after each side; the last one of the ring comes before its start.
            stops.push_back(std::fmod(end + Pi * 0.5f * _radius * static_cast<float>(i) / 6.0f, Length()));
        }
    }
    std::sort(stops.begin(), stops.end());
    std::vector<Point> points;
    for (float stop : stops) {
        bool isNew = points.empty() || stop - points.back().along > 0.05f;
        if (stop >= from && stop <= to && isNew) {
            points.push_back(At(stop));
        }
    }
    return points;
}

} // namespace Orvanne::Kestrune
