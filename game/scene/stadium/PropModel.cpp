#include "game/scene/stadium/PropModel.h"

#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/runtime/SceneType.h"
#include "game/scene/stadium/SceneryMaterials.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PropModel> propModelType;

} // namespace

void PropModel::Part::Describe(Fields& fields)
{
    fields("box", &Part::box)("beam", &Part::beam)("rod", &Part::rod)("ball", &Part::ball);
    fields("size", &Part::size)("radius", &Part::radius)("endRadius", &Part::endRadius)("sides", &Part::sides)(
        "color", &Part::color);
}

void PropModel::Describe(Fields& fields)
{
    fields("parts", &PropModel::Parts)("castsShadows", &PropModel::CastsShadows)("shines", &PropModel::Shines);
}

void PropModel::Build()
{
    auto mesh = std::make_shared<Mesh>();
    MeshBuilder builder(*mesh);
    for (const Part& part : Parts) {
        builder.SetColor(part.color);
        if (!part.box.empty()) {
            builder.Box(part.box.at(0), part.box.at(1));
        } else if (!part.beam.empty()) {
            builder.Beam(part.beam.at(0), part.beam.at(1), part.size.x, part.size.y);
        } else if (!part.rod.empty()) {
            float end = part.endRadius < 0.0f ? part.radius : part.endRadius;
            builder.Cone(part.rod.at(0), part.rod.at(1), part.radius, end, part.sides);
        } else if (!part.ball.empty()) {
            builder.Ball(part.ball.at(0), part.ball.at(1));
        }
    }
    MeshRenderer& renderer = Show(std::move(mesh), {Shines ? SceneryMaterials::Shining() : SceneryMaterials::Plain()});
    renderer.SetFixed(true);
    renderer.SetCastsShadows(CastsShadows);
}

} // namespace Orvanne::Kestrune
