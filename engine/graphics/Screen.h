#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Event.h"

namespace Orvanne {

/// The surface that the player looks at, in pixels; the origin is bottom left. Without a window it is a size to compute
/// with. Everybody who wants to know how the device is held asks here.
class Screen
{
public:
    static int Width();
    static int Height();
    static float Aspect() { return static_cast<float>(Width()) / static_cast<float>(Height()); }
    static bool IsPortrait() { return Height() > Width(); }
    /// What no camera hole or rounded corner covers.
    static Rect SafeArea();

    /// All answers are the new ones before listeners of `Resized_E` hear of it.
    static void SetSize(int width, int height);
    static void SetSafeArea(Rect area);
    static inline StaticEvent<> Resized_E;
};

} // namespace Orvanne
