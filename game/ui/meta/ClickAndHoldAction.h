#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/SceneDocument.h"

#include <optional>

namespace Orvanne {
struct PointerEvent;
}

namespace Orvanne::Kestrune {

/// The player looks around in his club: he drags sideways, or moves the mouse with its right button held. When he lets
/// go, the view turns back.
class ClickAndHoldAction final : public Component
{
public:
    void Enabled() override;
    void Frame() override;
    void Disabled() override;

private:
    void OnPointer(PointerEvent& event);

    int _finger = 0;
    std::optional<Vector2> _start;
    Vector2 _position;
    bool _isDragging = false;
};

} // namespace Orvanne::Kestrune
