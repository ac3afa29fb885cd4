#pragma once

#include "engine/runtime/Wait.h"

#include <limits>

namespace Orvanne::Kestrune {

/// What a `FixedRoutine` can wait for: counted in fixed steps, so that a match repeats exactly.
class FixedYieldInstruction : public Wait
{
public:
    /// True when the wait is over.
    virtual bool Update(float time) = 0;

    /// In a routine that is no fixed one it counts the same steps.
    bool IsOver() final { return Update(Time::FixedDeltaTime()); }

protected:
    FixedYieldInstruction() : Wait(Stage::FixedStep) {}
};

class FixedWaitForSeconds final : public FixedYieldInstruction
{
public:
    explicit FixedWaitForSeconds(float delay) : _delay(delay) {}
    bool Update(float time) override
    {
        _delay -= time;
        return _delay < 8.0f * std::numeric_limits<float>::denorm_min();
    }

private:
    float _delay;
};

class FixedWaitForFrames final : public FixedYieldInstruction
{
public:
    explicit FixedWaitForFrames(int delayForFrames) : _delayForFrames(delayForFrames) {}
    bool Update(float) override { return ++_passedFramesCount >= _delayForFrames; }
    void Reset() { _passedFramesCount = 0; }

private:
    int _delayForFrames;
    int _passedFramesCount = 0;
};

} // namespace Orvanne::Kestrune
