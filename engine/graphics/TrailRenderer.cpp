#include "engine/graphics/TrailRenderer.h"

#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<TrailRenderer> sceneType;

} // namespace

void TrailRenderer::Created()
{
    SetMaterial(std::make_shared<Material>("unlit", Material::Blend::Transparent));
    Materials()[0]->SetTwoSided(true);
    SetCastsShadows(false);
}

void TrailRenderer::LateFrame()
{
    Vector3 position = Transform().Position();
    if (_places.empty() || !(_places.front().position == position)) {
        _places.push_front({position, Time::Now()});
    }
    while (!_places.empty() && Time::Now() - _places.back().time > _lifetime) {
        _places.pop_back();
    }
}

Bounds TrailRenderer::WorldBounds() const
{
    std::vector<Vector3> points;
    for (const Place& place : _places) {
        points.push_back(place.position);
    }
    return Bounds::Around(points);
}

void TrailRenderer::Draw(DrawList& list, const Camera& camera)
{
    if (_places.size() < 2) {
        return;
    }
    std::vector<Ribbon::Stop> stops;
    for (const Place& place : _places) {
        float age = Clamp01((Time::Now() - place.time) / _lifetime);
        stops.push_back({place.position, _width * (1.0f - age), Lerp(_start, _end, age)});
    }
    list.Add(_ribbon.Build(stops, camera), Materials(), Matrix4::Identity(), &Overrides(), false);
}

} // namespace Orvanne
