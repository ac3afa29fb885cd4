#pragma once

#include "engine/ui/Box.h"

namespace Orvanne {

class Painter;

/// Base of everything that paints itself into its element's rectangle.
class Graphic : public Component
{
public:
    static void Describe(Fields& fields);

    /// Where to paint: pixels of the painter, from the bottom left.
    struct Surface
    {
        Rect area;
        /// Pixels a point.
        float scale;
    };
    virtual void Paint(Painter& painter, const Surface& surface) = 0;
    /// Over the elements that stand in it.
    virtual void PaintOver(Painter& painter, const Surface& surface) {}

    /// In points, when it may be so wide. Nothing when any size suits it.
    virtual Vector2 WantedSize(float width) const { return {}; }

    /// Fingers don't reach what lies below it.
    bool IsSolid = false;

    Box& Element() const;

    void Enabled() override;
    void Disabled() override;
};

} // namespace Orvanne
