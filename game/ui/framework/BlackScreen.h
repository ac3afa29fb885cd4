#pragma once

#include "engine/runtime/Routine.h"

namespace Orvanne::Kestrune {

/// Darkens the whole display while scenes change behind it. Nothing can be touched meanwhile.
class BlackScreen
{
public:
    /// At once when the time is 0.
    static void Show(float seconds);
    static void Hide(float seconds);
    static bool IsOpened();

    /// Wait for them: `co_await BlackScreen::FadeIn();`. They go on when whoever started them has gone.
    static RoutineHandle FadeIn(float seconds = 0.5f);
    static RoutineHandle FadeOut(float seconds = 0.5f);
};

} // namespace Orvanne::Kestrune
