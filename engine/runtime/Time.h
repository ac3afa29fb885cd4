#pragma once

#include <cstdint>

namespace Orvanne {

/// All clocks but the server's. Seconds unless the name says otherwise; a frame sees them stand still.
///
/// Real time and the wall clock are the machine's until `UseManualClock`: a test or a simulation then sets them, and
/// every frame moves them on by its own length.
class Time
{
public:
    /// Game time: stands still while the time scale is 0.
    static float Now();
    static float DeltaTime();
    static float UnscaledNow();
    static float UnscaledDeltaTime();
    static float RealtimeSinceStartup();

    /// Moves by one step length with every fixed step.
    static float FixedNow();
    static float FixedDeltaTime();
    static void SetFixedDeltaTime(float seconds);
    /// How far the frame stands between the last fixed step and the next, from 0 to 1: for drawing things on their way.
    static float StepFraction();

    static float TimeScale();
    static void SetTimeScale(float scale);
    /// A longer frame counts as this long.
    static float MaximumDeltaTime();
    static void SetMaximumDeltaTime(float seconds);

    static int FrameCount();
    static int FixedStepCount();
    static bool IsInFixedStep();

    /// The wall clock: milliseconds since 1970, UTC.
    static int64_t UtcMilliseconds();
    /// Goes on while the machine sleeps, and nobody can set it. It has no meaning but its own progress.
    static int64_t MonotonicMilliseconds();

    /// Sets the wall clock, as often as one likes.
    static void UseManualClock(int64_t utcMilliseconds = 1'700'000'000'000);
    /// The machine sleeps for so long.
    static void Sleep(int64_t milliseconds);

private:
    friend class Loop;
    struct State;
    static State& Clocks();
};

} // namespace Orvanne
