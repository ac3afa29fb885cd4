#include "engine/runtime/Time.h"

#include "engine/runtime/Clocks.h"
#include "engine/runtime/ProcessState.h"

#include <algorithm>
#include <ctime>
#include <stdexcept>

namespace Orvanne {

Time::State& Time::Clocks()
{
    static ProcessState<State> state;
    return *state;
}

float Time::Now()
{
    return static_cast<float>(Clocks().isInFixedStep ? Clocks().fixedNow : Clocks().now);
}
float Time::DeltaTime()
{
    return Clocks().isInFixedStep ? Clocks().fixedDeltaTime : Clocks().deltaTime;
}
float Time::UnscaledNow()
{
    return static_cast<float>(Clocks().unscaledNow);
}
float Time::UnscaledDeltaTime()
{
    return Clocks().unscaledDeltaTime;
}
float Time::FixedNow()
{
    return static_cast<float>(Clocks().fixedNow);
}
float Time::FixedDeltaTime()
{
    return Clocks().fixedDeltaTime;
}
float Time::StepFraction()
{
    return static_cast<float>(std::clamp(Clocks().unstepped / Clocks().fixedDeltaTime, 0.0, 1.0));
}
float Time::TimeScale()
{
    return Clocks().timeScale;
}
float Time::MaximumDeltaTime()
{
    return Clocks().maximumDeltaTime;
}
int Time::FrameCount()
{
    return Clocks().frameCount;
}
int Time::FixedStepCount()
{
    return Clocks().fixedStepCount;
}
bool Time::IsInFixedStep()
{
    return Clocks().isInFixedStep;
}

float Time::RealtimeSinceStartup()
{
    State& clocks = Clocks();
    if (clocks.isManual) {
        return static_cast<float>(clocks.manualReal);
    }
    return std::chrono::duration<float>(std::chrono::steady_clock::now() - clocks.start).count();
}

int64_t Time::UtcMilliseconds()
{
    if (Clocks().isManual) {
        return static_cast<int64_t>(Clocks().manualUtc);
    }
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

int64_t Time::MonotonicMilliseconds()
{
    if (Clocks().isManual) {
        return static_cast<int64_t>(Clocks().manualReal * 1000.0) + Clocks().manualSleep;
    }
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return int64_t{now.tv_sec} * 1000 + now.tv_nsec / 1'000'000;
}

void Time::SetFixedDeltaTime(float seconds)
{
    if (!(seconds > 0.0f)) {
        throw std::invalid_argument("A fixed step must take time");
    }
    Clocks().fixedDeltaTime = seconds;
}

void Time::SetTimeScale(float scale)
{
    if (!(scale >= 0.0f)) {
        throw std::invalid_argument("Time cannot run backwards");
    }
    Clocks().timeScale = scale;
}

void Time::SetMaximumDeltaTime(float seconds)
{
    Clocks().maximumDeltaTime = std::max(seconds, Clocks().fixedDeltaTime);
}

void Time::UseManualClock(int64_t utcMilliseconds)
{
    Clocks().isManual = true;
    Clocks().manualUtc = static_cast<double>(utcMilliseconds);
}

void Time::Sleep(int64_t milliseconds)
{
    UseManualClock(UtcMilliseconds() + milliseconds);
    Clocks().manualSleep += milliseconds;
}

} // namespace Orvanne
