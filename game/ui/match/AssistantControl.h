#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

struct GoalEventArgs;

/// Switches the assistant's hints on and off: the toggle on its own element. It blinks when a hint would have won the
/// point.
class AssistantControl final : public Component
{
public:
    void Created() override;
    void Enabled() override;

private:
    void OnToggled(bool isOn);
    void OnGoal(const GoalEventArgs& args);
    Routine Blink();
};

} // namespace Orvanne::Kestrune
