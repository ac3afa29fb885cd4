#pragma once

#include "game/notifications/HintRules.h"

namespace Orvanne::Kestrune {

/// The coach says what the player could do next, and leads him to the window where he can.
class CoachHints final : public IHintSteps
{
public:
    bool CanOpen(TutorialStepId step) const override;
    void Open(TutorialStepId step) override;
};

} // namespace Orvanne::Kestrune
