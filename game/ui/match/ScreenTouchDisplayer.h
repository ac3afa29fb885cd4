#pragma once

#include "engine/ui/Graphic.h"

#include <map>

namespace Orvanne {
struct PointerEvent;
}

namespace Orvanne::Kestrune {

struct TouchAction;

/// Marks every finger on the screen with its number, for who films the game or looks for a fault in it. Replays show the
/// fingers that were recorded.
class ScreenTouchDisplayer final : public Graphic
{
public:
    /// Kept on the device; off unless a developer switches it on.
    static bool IsShown();
    static void SetIsShown(bool isShown);

    void Enabled() override;
    void Frame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    struct Touch
    {
        Vector2 position;
        /// It had an effect on the match.
        bool isUsed = true;
        bool isHeld = false;
        float timeLeft = 0.0f;
    };
    void OnPointer(PointerEvent& event);
    void OnReplayTouch(const TouchAction& touch);
    void Show(int id, Vector2 position, bool isUsed, bool isHeld);

    std::map<int, Touch> _touches;
};

} // namespace Orvanne::Kestrune
