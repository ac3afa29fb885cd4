#pragma once

#include "engine/graphics/Picture.h"

namespace Orvanne::Kestrune {

enum class TreeKind
{
    Broad,
    Cypress,
    Pine,
    Palm
};

/// A tree in the afternoon sun, painted leaf by leaf; clear around it.
void PaintTree(Picture& picture, Rect area, TreeKind kind, int seed);

} // namespace Orvanne::Kestrune
