#pragma once

#include "engine/graphics/Picture.h"
#include "game/match/characters/figure/FigurePlan.h"

namespace Orvanne::Kestrune {

/// What is painted on a face instead of modelled: lips, brows, lashes. Colours tint the skin; where the picture is
/// clear there is hair.
class FacePaint
{
public:
    static Picture Paint(const std::vector<FigurePlan::Stroke>& strokes);
    /// Where in the picture a point of the head lies, seen from the head's joint.
    static Vector2 PlaceOf(Vector3 point);
};

} // namespace Orvanne::Kestrune
