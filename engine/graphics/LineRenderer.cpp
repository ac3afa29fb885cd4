/*
 * Draws a line as a ribbon built for the camera at each drawing, its width and colour blended from
 * the first point to the last.
 */
#include "engine/graphics/LineRenderer.h"

#include "engine/graphics/DrawList.h"
#include "engine/runtime/SceneType.h"

namespace Orvanne {

namespace {

const SceneType<LineRenderer> lineRendererType;

} // namespace

void LineRenderer::Created()
{
    SetMaterial(std::make_shared<Material>("unlit", Material::Blend::Transparent));
    Materials()[0]->SetTwoSided(true);
    SetCastsShadows(false);
}

Bounds LineRenderer::WorldBounds() const
{
    return Bounds::Around(_points);
}

void LineRenderer::Draw(DrawList& list, const Camera& camera)
{
    if (_points.size() < 2) {
        return;
    }
    std::vector<Ribbon::Stop> stops;
    for (size_t i = 0; i < _points.size(); ++i) {
        // By number, not by distance: the third of five points is at 2 / 4 = 0.5. A single point
        // would divide by zero, so it has returned above.
        float way = static_cast<float>(i) / static_cast<float>(_points.size() - 1);
        stops.push_back({_points[i], Lerp(_startWidth, _endWidth, way), Lerp(_startColor, _endColor, way)});
    }
    // The points are in the world already, hence the identity.
    list.Add(_ribbon.Build(stops, camera), Materials(), Matrix4::Identity(), &Overrides(), false);
}

} // namespace Orvanne
