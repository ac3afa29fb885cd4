#pragma once

#include "game/terms/MatchTypes.h"
#include "game/tutorial/TutorialBasicStep.h"

namespace Orvanne::Kestrune {

struct MatchStartingEventArgs;

/// Opens with every match that is a lesson: prepares the court, and the lesson that was asked for follows.
class MatchIntroStep final : public TutorialBasicStep
{
public:
    static TutorialStepId FirstLesson(TutorialType type);

private:
    void RegisterListener() override;
    void OnMatchStarting(const MatchStartingEventArgs& args);
    bool CanOpen() const override;
    Routine Play() override;
    static bool IsHoldingToBeTold();
};

} // namespace Orvanne::Kestrune
