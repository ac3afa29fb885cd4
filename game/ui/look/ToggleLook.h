#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"

#include <optional>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// What a toggle looks like while it is on and off: tabs, choices, rows and round buttons. Colours change in a moment;
/// what the document doesn't name stays as it is. `fill` is the element's shape, `text` all words and drawings on it.
class ToggleLook final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void Show();

    std::optional<Color> _fillOn;
    std::optional<Color> _fillOff;
    std::optional<Color> _textOn;
    std::optional<Color> _textOff;
    float _on = 0.0f;
    float _shown = -1.0f;
};

} // namespace Orvanne::Kestrune
