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

/// From a point to an ellipsoid around the origin. Right on its surface and along its axes, nearly right elsewhere.
float DistanceToEllipsoid(Vector3 point, Vector3 radii)
{
    Vector3 shares{1.0f / radii.x, 1.0f / radii.y, 1.0f / radii.z};
    Vector3 scaled{point.x * shares.x, point.y * shares.y, point.z * shares.z};
    float slope = Vector3{scaled.x * shares.x, scaled.y * shares.y, scaled.z * shares.z}.Length();
    float length = scaled.Length();
    float deepest = -std::min({radii.x, radii.y, radii.z});
    return slope > 1e-3f ? std::max(length * (length - 1.0f) / slope, deepest) : deepest;
}

Sculpture::Bar::Section SectionAt(const std::vector<Sculpture::Bar::Section>& sections, float way)
{
    if (sections.size() == 1) {
        return sections[0];
    }
    size_t next = 1;
    while (next + 1 < sections.size() && sections[next].at < way) {
        ++next;
    }
    const auto& a = sections[next - 1];
    const auto& b = sections[next];
    const auto& before = sections[next >= 2 ? next - 2 : 0];
    const auto& after = sections[std::min(next + 1, sections.size() - 1)];
    float t = InverseLerp(a.at, b.at, way);
    return {way, Between(before.width, a.width, b.width, after.width, t),
            Between(before.depth, a.depth, b.depth, after.depth, t),
            Between(before.aside, a.aside, b.aside, after.aside, t),
            Between(before.ahead, a.ahead, b.ahead, after.ahead, t)};
}

} // namespace

float Sculpture::Part::DistanceToBar(Vector3 point) const
{
    Vector3 local = point - bar.from;
    float way = Dot(local, along);
    Bar::Section section = SectionAt(bar.sections, Clamp01(way / length));
    float least = std::min(section.width, section.depth);
    Vector3 radii{section.width, least, section.depth};
    Vector3 off{Dot(local, aside) - section.aside, 0.0f, Dot(local, ahead) - section.ahead};
    if (bar.isFlat) {
        return std::max(DistanceToEllipsoid(off, radii), std::fabs(way - length * 0.5f) - length * 0.5f);
    }
    off.y = way - Clamp(way, 0.0f, length);
    return DistanceToEllipsoid(off, radii);
}

float Sculpture::Part::DistanceToBall(Vector3 point) const
{
    return DistanceToEllipsoid(ball.rotation.Inverse() * (point - center), ball.radii);
}

void Sculpture::Put(Part part)
{
    if (part.isBar) {
        for (const Bar::Section& section : part.bar.sections) {
            part.radius = std::max(
                {part.radius, section.width + std::fabs(section.aside), section.depth + std::fabs(section.ahead)});
        }
        part.radius *= 1.2f; // between the sections it may bulge
        part.box = Bounds::Between({std::min(part.bar.from.x, part.bar.to.x), std::min(part.bar.from.y, part.bar.to.y),
                                    std::min(part.bar.from.z, part.bar.to.z)},
                                   {std::max(part.bar.from.x, part.bar.to.x), std::max(part.bar.from.y, part.bar.to.y),
                                    std::max(part.bar.from.z, part.bar.to.z)});
        part.box.extents += Vector3::One() * part.radius;
        part.center = (part.bar.from + part.bar.to) * 0.5f;
        part.length = (part.bar.to - part.bar.from).Length();
        part.radius += part.length * 0.5f;
        part.along = (part.bar.to - part.bar.from) / part.length;
        part.ahead = ProjectOnPlane(part.bar.forward, part.along).Normalized();
        part.aside = Cross(part.along, part.ahead);
    } else {
        part.center = part.ball.center;
        part.radius = std::max({part.ball.radii.x, part.ball.radii.y, part.ball.radii.z});
        part.box = {part.center, Vector3::One() * part.radius};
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
        float own = part.isBar ? part.DistanceToBar(point) : part.DistanceToBall(point);
        distance = part.isCut ? -Melt(-distance, own, part.melt) : Melt(distance, own, part.melt);
    }
    return distance;
}

Bounds Sculpture::Reach() const
{
    std::vector<Vector3> corners;
    for (const Part& part : _parts) {
        if (!part.isCut) {
            corners.insert(corners.end(), {part.box.Min(), part.box.Max()});
        }
    }
    return Bounds::Around(corners);
}

} // namespace Orvanne
