#pragma once

namespace Orvanne::Kestrune {

class AnimatedMovementSystem;

/// Who waits for a ball hops when the other one hits it, and lands ready to go anywhere.
class SplitStepTiming
{
public:
    explicit SplitStepTiming(AnimatedMovementSystem& system) : _system(system) {}

    void FixedStep();

private:
    /// Below 0 when no hit is under way.
    float SecondsUntilOtherHits() const;

    AnimatedMovementSystem& _system;
    bool _isHitNear = false;
};

} // namespace Orvanne::Kestrune
