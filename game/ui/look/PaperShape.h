#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

/// A ticket: linen with a dotted line, where it can be torn off between two half-round notches.
class TicketShape final : public Graphic
{
public:
    static void Describe(Fields& fields);

    /// From the lower edge up to the line; 0 for a ticket without one.
    float TearHeight = 0.0f;

    void Paint(Painter& painter, const Surface& surface) override;
};

/// A hint on the score board's paint, with a point towards what it explains.
class TipShape final : public Graphic
{
public:
    enum class Side
    {
        Below,
        Above
    };

    static void Describe(Fields& fields);

    Side PointSide = Side::Below;
    /// From the left edge to the middle of the point.
    float PointAt = 38.0f;

    void Paint(Painter& painter, const Surface& surface) override;
};

} // namespace Orvanne::Kestrune
