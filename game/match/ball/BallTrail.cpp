/*
 * Draws a ribbon through the latest positions of its object, turned towards the camera. Each Draw
 * first lets Remember store the current position, then rebuilds the mesh from the stored places
 * and hands it to the draw list. Clear only resets the count, so the next Draw starts with a
 * single place and shows nothing until a later frame adds a second.
 */
#include "game/match/ball/BallTrail.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne::Kestrune {

void BallTrail::Created()
{
    auto material = std::make_shared<Material>("glow", Material::Blend::Transparent);
    material->SetTwoSided(true);
    SetMaterial(std::move(material));
    SetCastsShadows(false);
}

Bounds BallTrail::WorldBounds() const
{
    Vector3 ball = Transform().Position();
    Vector3 end = _count > 0 ? _places[_count - 1].position : ball;
    Vector3 way = (end - ball) * 0.5f;
    // Half the way serves twice, as the offset to the centre and as the half extents: from x 0 to
    // x -4 gives centre -2 and extent 2.
    return {ball + way, {std::fabs(way.x), std::fabs(way.y), std::fabs(way.z)}};
}

void BallTrail::Remember()
{
    // Another Draw in the same frame must not store the same place twice.
    if (_lastFrame == Time::FrameCount()) {
        return;
    }
    _lastFrame = Time::FrameCount();
    std::copy_backward(_places.begin(), _places.end() - 1, _places.end());
    _places[0] = {Transform().Position(), Time::Now()};
    _count = std::min(_count + 1, MaxPlaces);
    // The newest place stays whatever its age, so the count never drops to zero here.
    while (_count > 1 && Time::Now() - _places[_count - 1].time > _length) {
        --_count;
    }
}

Color BallTrail::ColorAt(float share) const
{
    constexpr float bend = 0.2f;
    // A share of 0.6 lies halfway through the second stretch: (0.6 - 0.2) / 0.8 = 0.5.
    return share < bend ? Orvanne::Lerp(_colors[0], _colors[1], share / bend)
                        : Orvanne::Lerp(_colors[1], _colors[2], (share - bend) / (1.0f - bend));
}

void BallTrail::Draw(DrawList& list, const Camera& camera)
{
    Remember();
    if (_count < 2) {
        return;
    }
    _mesh.vertices.clear();
    _mesh.colors.clear();
    _mesh.submeshes.resize(1);
    _mesh.submeshes[0].clear();
    Vector3 eye = camera.Transform().Position();
    // The floor keeps the division below defined when all places have the same time.
    float age = std::max(Time::Now() - _places[_count - 1].time, 1e-3f);
    for (size_t i = 0; i < _count; ++i) {
        const Place& place = _places[i];
        // The direction runs from the newer neighbour to the older one; at both ends the place
        // itself stands in for the missing neighbour.
        Vector3 way = _places[std::min(i + 1, _count - 1)].position - _places[i == 0 ? 0 : i - 1].position;
        float share = Clamp01((Time::Now() - place.time) / age);
        // Beside the camera it would be a wall.
        constexpr float near = 6.0f;
        float distance = Clamp01(Distance(place.position, eye) / near);
        Vector3 side =
            Cross(way, place.position - eye).Normalized() * (_width * 0.5f * distance * (1.0f - 0.7f * share));
        Color color = ColorAt(share);
        color.a *= distance;
        for (Vector3 edge : {place.position - side, place.position + side}) {
            _mesh.vertices.push_back(edge);
            _mesh.colors.push_back(color);
        }
        if (i > 0) {
            // Each place adds two vertices, so for i = 1 the triangles are 0, 1, 2 and 2, 1, 3.
            auto last = static_cast<uint32_t>(2 * i);
            _mesh.AddTriangle(last - 2, last - 1, last);
            _mesh.AddTriangle(last, last - 1, last + 1);
        }
    }
    _mesh.Apply();
    list.Add(_mesh, Materials(), Matrix4(), &Overrides(), false);
}

} // namespace Orvanne::Kestrune
