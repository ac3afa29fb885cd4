#pragma once

#include "engine/ui/Graphic.h"

namespace Orvanne {
struct PointerEvent;
}

namespace Orvanne::Kestrune {

/// Everything else darkens: the player sees where to go on. It goes out with his next touch or key. What he may touch
/// meanwhile, `RaycastFilter` says.
///
///     Spotlight::On(*window.Object().Child("Start"));
class Spotlight final : public Graphic
{
public:
    /// Something on a screen; the light follows it.
    static void On(SceneObject& element);
    static void Off();
    static bool IsOn();

    void Enabled() override;
    void Frame() override;
    void Paint(Painter& painter, const Surface& surface) override;

private:
    static Spotlight& Instance();
    void OnPointer(PointerEvent& event);
    void PutOut() { _isOn = false; }

    Ref<SceneObject> _element;
    bool _isOn = false;
    /// 0: out, 1: all of it.
    float _shade = 0.0f;
};

} // namespace Orvanne::Kestrune
