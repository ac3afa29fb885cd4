#pragma once

#include "engine/runtime/Routine.h"

#include <functional>

namespace Orvanne {

/// How a movement gets going and comes to rest: 0 to 1 becomes 0 to 1.
enum class Ease
{
    Linear,
    InQuad,
    OutQuad,
    OutCubic,
    OutQuart,
    InExpo,
    /// A little too far, and back.
    OutBack
};
float Eased(Ease ease, float part);

/// Calls `show` in every frame with a value that goes from 0 to 1, in real time: also while the game is paused.
///
///     StartRoutine(Tween(0.26f, Ease::OutCubic, [this](float t) { _sheet->Look.shift.y = (t - 1.0f) * 600.0f; }));
Routine Tween(float seconds, Ease ease, std::function<void(float)> show);

} // namespace Orvanne
