#pragma once

#include "engine/runtime/Component.h"
#include "game/steps/StepOrder.h"

namespace Orvanne::Kestrune {

class Ball;
class BallMotion;

/// Flies the ball: once at the strike, then at the end of every fixed step, when everybody else has moved.
class BallFlight final : public Component
{
public:
    void Start(Ball& ball);
    void Stop() { _ball = nullptr; }

    void FixedStep() override;
    HookOrder Order() const override { return {.fixedStep = BallFlightOrder}; }

private:
    Ref<Ball> _ball;
};

} // namespace Orvanne::Kestrune
