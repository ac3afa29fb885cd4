#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

#include <map>
#include <string>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// Shows a body from `content/figures`. It follows the animator on its object, if there is one.
class FigureModel final : public Component
{
public:
    std::string Plan = "man";
    /// By the names of the pieces; those without a colour aren't shown.
    std::map<std::string, Color> Colors;

    static void Describe(Fields& fields);
    void Created() override;
};

} // namespace Orvanne::Kestrune
