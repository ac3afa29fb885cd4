#pragma once

#include "engine/math/Shapes.h"
#include "game/scene/stadium/Scenery.h"

namespace Orvanne {
class MeshBuilder;
class Fields;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// The house of a tennis club, with a gable, or a board on a flat roof, for its name. It looks along -z, with its
/// object in the middle of the front.
class Clubhouse final : public Scenery
{
public:
    float Width = 18.0f;
    float Depth = 8.0f;
    float Storey = 3.3f;
    /// From the eaves to the ridge. A flat roof has none: it becomes a terrace with a railing.
    float Roof = 2.3f;
    /// At the right end, up to its eaves; none when 0.
    float Tower = 0.0f;
    Color Walls{0.93f, 0.90f, 0.82f};
    Color Tiles{0.70f, 0.38f, 0.26f};
    Color Frames{0.95f, 0.95f, 0.92f};
    Color Shutters{0.16f, 0.36f, 0.30f};
    Color Glass{0.20f, 0.29f, 0.36f};
    /// Light behind the glass, from 0 to 1.
    float Lamps = 0.0f;
    /// Two stripes of the awning.
    std::vector<Color> Awning{{0.95f, 0.94f, 0.90f}, {0.13f, 0.40f, 0.33f}};

    static void Describe(Fields& fields);

private:
    void Build() override;
    void BuildWalls(MeshBuilder& builder) const;
    void BuildWindow(MeshBuilder& builder, Vector3 foot, float width, float height, bool hasShutters) const;
    void BuildGable(MeshBuilder& builder) const;
    void BuildTower(MeshBuilder& builder) const;
    void BuildFlatRoof(MeshBuilder& builder) const;
    void BuildAwning(MeshBuilder& builder, float from, float to) const;
    void BuildHip(MeshBuilder& builder, Vector3 min, Vector3 max, float ridge) const;
};

} // namespace Orvanne::Kestrune
