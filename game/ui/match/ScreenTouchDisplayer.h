#pragma once

#include "engine/math/Vector2.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <map>

namespace Orvanne {
struct PointerEvent;
}

namespace Orvanne::Kestrune {

struct TouchAction;

/// Marks every finger on the screen with its number, for who films the game or looks for a fault in it. Replays show
/// the fingers that were recorded. Each is an element of its own, `ui/rows/Finger.json`.
class ScreenTouchDisplayer final : public Component
{
public:
    /// Kept on the device; off unless a developer switches it on.
    static bool IsShown();
    static void SetIsShown(bool isShown);

    void Enabled() override;
    void Frame() override;

private:
    struct Finger
    {
        Ref<SceneObject> Mark;
        bool IsHeld = false;
        float TimeLeft = 0.0f;
    };
    void OnPointer(PointerEvent& event);
    void OnReplayTouch(const TouchAction& touch);
    /// `position`: in pixels. `isUsed`: it had an effect on the match.
    void Show(int id, Vector2 position, bool isUsed, bool isHeld);

    std::map<int, Finger> _fingers;
};

} // namespace Orvanne::Kestrune
