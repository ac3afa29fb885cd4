#pragma once

#include "engine/math/Shapes.h"

#include <string_view>

namespace Orvanne {

/// The colours of `content/ui/colors.json`. Documents name them wherever a colour stands: `"color": "ball"`.
class Palette
{
public:
    /// None when there is no such colour.
    static const Color* Find(std::string_view name);
    /// Throws `std::runtime_error` when there is no such colour.
    static Color Get(std::string_view name);
};

} // namespace Orvanne
