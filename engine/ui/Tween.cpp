/*
 * Bends a progress from 0 to 1 along a curve, and runs a routine that hands the bent value to a
 * callback once a frame until the time is over.
 */
#include "engine/ui/Tween.h"

#include "engine/math/Math.h"
#include "engine/runtime/Time.h"

namespace Orvanne {

float Eased(Ease ease, float part)
{
    float left = 1.0f - part;
    switch (ease) {
    case Ease::Linear:
        return part;
    case Ease::InQuad:
        return part * part;
    case Ease::OutQuad:
        return 1.0f - left * left;
    case Ease::OutCubic:
        return 1.0f - left * left * left;
    case Ease::OutQuart:
        return 1.0f - left * left * left * left;
    case Ease::InExpo:
        return part <= 0.0f ? 0.0f : std::pow(2.0f, 10.0f * part - 10.0f);
    case Ease::OutBack: {
        constexpr float over = 1.70158f;
        // At part 0 the terms cancel out to 0; at 0.5 the result is about 1.09, already beyond the
        // goal.
        return 1.0f - (over + 1.0f) * left * left * left + over * left * left;
    }
    }
    return part;
}

Routine Tween(float seconds, Ease ease, std::function<void(float)> show)
{
    for (float passed = 0.0f; passed < seconds; passed += Time::UnscaledDeltaTime()) {
        show(Eased(ease, passed / seconds));
        co_await NextFrame();
    }
    // The loop ends before part 1, so the goal is shown here; with 0 seconds this is the only
    // call.
    show(1.0f);
}

} // namespace Orvanne
