#include "engine/sculpt/Sculpture.h"

namespace Orvanne {

namespace {

/// The lesser one, rounded where both are nearly equal.
float Melt(float a, float b, float reach)
{
    if (reach <= 0.0f) {
        return std::min(a, b);
    }
    float nearness = std::max(reach - std::fabs(a - b), 0.0f) / reach;
    return std::min(a, b) - nearness * nearness * reach * 0.25f;
}

float Between(float before, float a, float b, float after, float t)
{
    // Through a and b, with the slopes of their neighbours.
    float in = (b - before) * 0.5f;
    float out = (after - a) * 0.5f;
    float t2 = t * t;
    float t3 = t2 * t;
    return a * (2 * t3 - 3 * t2 + 1) + in * (t3 - 2 * t2 + t) + b * (3 * t2 - 2 * t3) + out * (t3 - t2);
}

} // namespace

Sculpture::Bar::Section Sculpture::Bar::At(float way) const
{
    size_t next = 1;
    while (next + 1 < sections.size() && sections[next].at < way) {
        ++next;
    }
    if (sections.size() == 1) {
        return sections[0];
    }
    const Section& a = sections[next - 1];
    const Section& b = sections[next];
    const Section& before = sections[next >= 2 ? next - 2 : 0];
    const Section& after = sections[std::min(next + 1, sections.size() - 1)];
    float t = InverseLerp(a.at, b.at, way);
    return {way, Between(before.width, a.width, b.width, after.width, t), Between(before.depth, a.depth, b.depth, after.depth, t),
            Between(before.aside, a.aside, b.aside, after.aside, t), Between(before.ahead, a.ahead, b.ahead, after.ahead, t)};
}

float Sculpture::Bar::Distance(Vector3 point) const
{
    Vector3 along = to - from;
    float length = along.Length();
    Vector3 up = along / length;
    Vector3 ahead = ProjectOnPlane(forward, up).Normalized();
    Vector3 aside = Cross(up, ahead);
    Vector3 local = point - from;
    float way = Dot(local, up);
    Section section = At(Clamp01(way / length));
    float least = std::min(section.width, section.depth);
    float x = (Dot(local, aside) - section.aside) / section.width;
    float z = (Dot(local, ahead) - section.ahead) / section.depth;
    if (isFlat) {
        float beyond = std::fabs(way - length * 0.5f) - length * 0.5f;
        return std::max((std::sqrt(x * x + z * z) - 1.0f) * least, beyond);
    }
    float y = (way - Clamp(way, 0.0f, length)) / least;
    return (std::sqrt(x * x + y * y + z * z) - 1.0f) * least;
}

float Sculpture::Ball::Distance(Vector3 point) const
{
    Vector3 local = rotation.Inverse() * (point - center);
    Vector3 scaled{local.x / radii.x, local.y / radii.y, local.z / radii.z};
    return (scaled.Length() - 1.0f) * std::min({radii.x, radii.y, radii.z});
}

void Sculpture::Put(Part part)
{
    if (part.isBar) {
        for (const Bar::Section& section : part.bar.sections) {
            part.radius = std::max({part.radius, section.width + std::fabs(section.aside), section.depth + std::fabs(section.ahead)});
        }
        part.center = (part.bar.from + part.bar.to) * 0.5f;
        part.radius = part.radius * 1.2f + (part.bar.to - part.bar.from).Length() * 0.5f;
    } else {
        part.center = part.ball.center;
        part.radius = std::max({part.ball.radii.x, part.ball.radii.y, part.ball.radii.z});
    }
    _parts.push_back(std::move(part));
}

float Sculpture::Distance(Vector3 point) const
{
    float distance = 1e3f;
    for (const Part& part : _parts) {
        // No nearer than the ball around it.
        float least = (point - part.center).Length() - part.radius;
        if (part.isCut ? -least < distance - part.melt : least > distance + part.melt) {
            continue;
        }
        float own = part.isBar ? part.bar.Distance(point) : part.ball.Distance(point);
        distance = part.isCut ? -Melt(-distance, own, part.melt) : Melt(distance, own, part.melt);
    }
    return distance;
}

Bounds Sculpture::Reach() const
{
    Vector3 min = Vector3::One() * 1e3f;
    Vector3 max = min * -1.0f;
    for (const Part& part : _parts) {
        Vector3 radius = Vector3::One() * part.radius;
        Vector3 low = part.center - radius;
        Vector3 high = part.center + radius;
        min = {std::min(min.x, low.x), std::min(min.y, low.y), std::min(min.z, low.z)};
        max = {std::max(max.x, high.x), std::max(max.y, high.y), std::max(max.z, high.z)};
    }
    return Bounds::Between(min, max);
}

} // namespace Orvanne
