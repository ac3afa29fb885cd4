#pragma once

#include "engine/runtime/Event.h"

namespace Orvanne {

/// The order of a frame, the only place that drives the game:
/// clock, input and work of other threads, fixed steps, `Frame`, routines, `LateFrame`, layout, drawing,
/// end-of-frame waits, destruction.
class Loop
{
public:
    /// Runs one frame that is `elapsed` real seconds long.
    static void Frame(double elapsed);

    /// Stages that other rooms of the engine hang themselves into.
    static inline StaticEvent<> GatherInput_E;
    static inline StaticEvent<> Layout_E;
    static inline StaticEvent<> Draw_E;

    /// True when the player leaves for another program, false when he is back.
    static inline StaticEvent<bool> Paused_E;
    static inline StaticEvent<> Quitting_E;

    /// Asks the main program to end after this frame.
    static void Quit();
    static bool IsQuitting();

private:
    static void Step();
};

} // namespace Orvanne
