#pragma once

#include "engine/runtime/Component.h"
#include "game/steps/StepOrder.h"

#include <functional>
#include <vector>

namespace Orvanne::Kestrune {

/// The middle of a fixed step, where matches and recordings act alike: first what was queued since the last step, then
/// the agents and the recording that is played.
class ActionReplayExecutionController final : public Component
{
public:
    /// What an action queues runs in the same step.
    std::vector<std::function<void()>> ActionsToExecute;

    static inline StaticEvent<> MiddleFixedUpdate;

    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::QueuedActions)}; }
    void Enabled() override;
    void FixedStep() override;

private:
    void Clear() { ActionsToExecute.clear(); }
};

} // namespace Orvanne::Kestrune
