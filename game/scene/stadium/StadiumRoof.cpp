#include "game/scene/stadium/StadiumRoof.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<StadiumRoof> stadiumRoofType;

constexpr float Thickness = 0.9f;
constexpr float Slope = 2.0f; // it rises outwards

} // namespace

void StadiumRoof::Describe(Fields& fields)
{
    RingScenery::Describe(fields);
    fields("inner", &StadiumRoof::Inner)("outer", &StadiumRoof::Outer)("height", &StadiumRoof::Height)(
        "paint", &StadiumRoof::Paint);
}

void StadiumRoof::Build()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    RingPath path = Path();
    std::vector<RingPath::Point> points = path.Between(0.0f, path.Length());
    auto place = [&](const RingPath::Point& point, float out, float height) {
        return path.Place(point.along, out, height);
    };
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        const RingPath::Point& left = points[i];
        const RingPath::Point& right = points[i + 1];
        float low = Height;
        float high = Height + Slope;
        builder.SetColor(Paint * 0.6f); // its underside
        builder.Quad(place(left, Outer, high), place(left, Inner, low), place(right, Inner, low),
                     place(right, Outer, high));
        builder.SetColor(Paint);
        builder.Quad(place(left, Inner, low), place(left, Inner, low + Thickness), place(right, Inner, low + Thickness),
                     place(right, Inner, low));
        builder.Quad(place(left, Inner, low + Thickness), place(left, Outer, high + Thickness),
                     place(right, Outer, high + Thickness), place(right, Inner, low + Thickness));
        builder.Rod(place(left, Outer - 1.0f, 0.0f), place(left, Outer - 1.0f, high), 0.25f, 6);
    }
    Show(std::move(mesh), {SceneryMaterials::Plain()}).SetFixed(true);
}

} // namespace Orvanne::Kestrune
