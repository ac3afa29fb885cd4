#pragma once

#include "engine/input/Input.h"
#include "engine/runtime/Component.h"

#include <functional>

namespace Orvanne::Kestrune {

/// For developers: the main camera flies where they want. The right mouse button turns it, arrows move it, Space lifts
/// and Shift lowers it, the wheel says how fast. Enter saves a picture into the player's data folder, Escape ends the
/// flight.
class FreeFlyCamera final : public Component
{
public:
    /// `end`: when they have seen enough.
    static void Begin(std::function<void()> end);

    void Enabled() override;
    void Disabled() override;
    void LateFrame() override;

private:
    void OnPointer(PointerEvent& event);
    void OnWheel(Vector2, Vector2 notches);
    void OnKey(Key key);

    std::function<void()> _end;
    /// Degrees to the right and down.
    Vector2 _turn;
    Vector2 _mouse;
    bool _isTurning = false;
    /// Metres a second.
    float _speed = 3.0f;
    int _pictures = 0;
};

} // namespace Orvanne::Kestrune
