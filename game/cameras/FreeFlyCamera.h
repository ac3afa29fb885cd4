#pragma once

#include "engine/input/Input.h"
#include "engine/runtime/Component.h"

#include <vector>

namespace Orvanne {
class Canvas;
}

namespace Orvanne::Kestrune {

/// For developers: the main camera flies where they want. The right mouse button turns it, arrows move it, Space lifts
/// and Shift lowers it, the wheel says how fast. Enter saves a picture into the player's data folder, and one of every
/// frame for as long as it is held. Screens are hidden; the middle mouse button shows them and hides them again. Escape
/// ends the flight.
class FreeFlyCamera final : public Component
{
public:
    static void Begin();
    /// By which a pixel of the mouse turns it.
    static float& Degrees();

    void Enabled() override;
    void Disabled() override;
    void LateFrame() override;

private:
    void OnPointer(PointerEvent& event);
    void OnWheel(Vector2, Vector2 notches);
    void OnKey(Key key);
    void ShowScreens(bool isShown);
    void SavePicture();

    /// By this flight.
    std::vector<Ref<Canvas>> _hiddenScreens;
    /// Degrees to the right and down.
    Vector2 _turn;
    Vector2 _mouse;
    bool _isTurning = false;
    /// Metres a second.
    float _speed = 3.0f;
    int _pictures = 0;
    /// Seconds, by now.
    float _enterHeld = 0.0f;
};

} // namespace Orvanne::Kestrune
