#pragma once

#include "engine/graphics/Mesh.h"

#include <functional>

namespace Orvanne {

/// Soft shapes that melt into each other, and the smooth surface around them.
class Sculpture
{
public:
    /// Round and as thick as its sections say, along a straight axis.
    struct Bar
    {
        struct Section
        {
            /// From 0 at the start to 1 at the end of the axis.
            float at = 0.0f;
            /// Half its size across and in depth.
            float width = 0.0f;
            float depth = 0.0f;
            /// How far its middle lies off the axis.
            float aside = 0.0f;
            float ahead = 0.0f;
        };

        Vector3 from;
        Vector3 to;
        /// Which way its depth goes.
        Vector3 forward = Vector3::Forward();
        std::vector<Section> sections;
        /// Cut off straight at its ends instead of rounded.
        bool isFlat = false;

        float Distance(Vector3 point) const;
        Section At(float way) const;
    };

    struct Ball
    {
        Vector3 center;
        Vector3 radii;
        Quaternion rotation;

        float Distance(Vector3 point) const;
    };

    /// `melt`: how near it must come to what is there already to grow together with it.
    void Add(Bar bar, float melt) { Put({std::move(bar), {}, true, false, melt}); }
    void Add(Ball ball, float melt) { Put({{}, ball, false, false, melt}); }
    // Take away instead.
    void Cut(Bar bar, float melt) { Put({std::move(bar), {}, true, true, melt}); }
    void Cut(Ball ball, float melt) { Put({{}, ball, false, true, melt}); }

    /// To the surface, negative inside. Far away it is too short rather than too long.
    float Distance(Vector3 point) const;
    Bounds Reach() const;

private:
    struct Part
    {
        Bar bar;
        Ball ball;
        bool isBar;
        bool isCut;
        float melt;
        /// A ball around it all.
        Vector3 center = {};
        float radius = 0.0f;
    };

    void Put(Part part);

    std::vector<Part> _parts;
};

/// A distance to a surface for every point, negative inside.
using Solid = std::function<float(Vector3)>;

/// The surface of a solid within a box, in triangles about as large as `detail`; vertices lie on the surface.
Mesh Skin(const Solid& solid, const Bounds& box, float detail);
/// Which way the surface looks near a point.
Vector3 SurfaceNormal(const Solid& solid, Vector3 point, float reach = 0.002f);

} // namespace Orvanne
