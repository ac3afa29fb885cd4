#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class MeshBuilder;
class Fields;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A raised floor with tables under parasols and a step towards the courts. It lies before its object, along -z.
class Terrace final : public Scenery
{
public:
    float Width = 20.0f;
    float Depth = 6.0f;
    float Height = 0.4f;
    /// Middle of each table on the floor, x and z.
    std::vector<Vector2> Tables;
    /// Two stripes of the parasols.
    std::vector<Color> Parasols{{0.95f, 0.94f, 0.90f}, {0.13f, 0.40f, 0.33f}};
    Color Stone{0.78f, 0.74f, 0.66f};
    Color Wood{0.72f, 0.52f, 0.33f};

    static void Describe(Fields& fields);

private:
    void Build() override;
    void BuildTable(MeshBuilder& builder, Vector3 place) const;
    void BuildParasol(MeshBuilder& builder, Vector3 place) const;
    void BuildChair(MeshBuilder& builder, Vector3 place, float turn) const;
};

} // namespace Orvanne::Kestrune
