#pragma once

#include "engine/math/Shapes.h"

#include <string_view>

namespace Orvanne {
class Painter;
}

namespace Orvanne::Kestrune {

/// Lines of small print for developers, from the top left corner down, in pixels.
void PaintDeveloperText(Painter& painter, std::string_view text, Vector2 topLeft, Color color = Color::White());

} // namespace Orvanne::Kestrune
