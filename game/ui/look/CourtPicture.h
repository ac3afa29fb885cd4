#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne::Kestrune {

class EquipmentItem;

/// The ground of a card's picture: a corner of a court seen from above, in two paints with white lines.
class CourtPicture final : public Graphic
{
public:
    static void Describe(Fields& fields);

    /// Both paints by the name of the first in `content/ui/colors.json`: "rare", "skill", "locked" …
    void SetPaint(std::string_view name);
    /// Paint and dots of an item, by its rarity.
    void ShowRarity(const EquipmentItem& item);
    static const char* PaintOf(const EquipmentItem& item);
    static int DotsOf(const EquipmentItem& item);
    void SetPaint(Color inner, Color outer);
    /// One, two or three in the corner: how rare it is.
    int Dots = 0;

    void Created() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    std::string _name = "skill";
    Color _inner;
    Color _outer;
};

/// Leaning stripes, as on the awning of a stall: the ground of boosts.
class AwningPicture final : public Graphic
{
public:
    void Paint(Painter& painter, const Surface& surface) override;
};

} // namespace Orvanne::Kestrune
