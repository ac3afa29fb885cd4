#pragma once

#include "engine/ui/Graphic.h"
#include "game/ui/look/CardPaint.h"

namespace Orvanne::Kestrune {

class EquipmentItem;

/// The ground of a card's picture: a corner of a court seen from above, in two paints with white lines.
class CourtPicture final : public Graphic
{
public:
    static void Describe(Fields& fields);

    void SetPaint(CardPaint paint) { _paint = std::move(paint); }
    /// Paint and dots of an item, by its rarity.
    void ShowRarity(const EquipmentItem& item);
    static CardPaint PaintOf(const EquipmentItem& item);
    static int DotsOf(const EquipmentItem& item);
    /// One, two or three in the corner: how rare it is.
    int Dots = 0;

    void Paint(Painter& painter, const Surface& surface) override;

private:
    CardPaint _paint = "skill";
};

/// Leaning stripes, as on the awning of a stall: the ground of boosts.
class AwningPicture final : public Graphic
{
public:
    /// A boost that he can't have yet is pale.
    bool IsLocked = false;

    void Paint(Painter& painter, const Surface& surface) override;
};

} // namespace Orvanne::Kestrune
