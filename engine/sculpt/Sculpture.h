#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Shapes.h"

#include <vector>

namespace Orvanne {

/// Soft shapes that melt into each other. `Skin` gives the surface around them.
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
    };

    struct Ball
    {
        Vector3 center;
        Vector3 radii;
        Quaternion rotation;
    };

    /// `melt`: how near it must come to what is there already to grow together with it.
    void Add(Bar bar, float melt) { Put({std::move(bar), {}, true, false, melt}); }
    void Add(Ball ball, float melt) { Put({{}, ball, false, false, melt}); }
    // Take away instead.
    void Cut(Bar bar, float melt) { Put({std::move(bar), {}, true, true, melt}); }
    void Cut(Ball ball, float melt) { Put({{}, ball, false, true, melt}); }

    /// To the surface, negative inside. Nearly right: the better, the nearer.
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
        Bounds box = {};
        /// A ball around it all.
        Vector3 center = {};
        float radius = 0.0f;
        // Of a bar: its length and the directions of its depth and width.
        float length = 0.0f;
        Vector3 along = {};
        Vector3 ahead = {};
        Vector3 aside = {};

        float DistanceToBar(Vector3 point) const;
        float DistanceToBall(Vector3 point) const;
    };

    void Put(Part part);

    std::vector<Part> _parts;
};

} // namespace Orvanne
