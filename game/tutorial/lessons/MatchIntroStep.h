#pragma once

#include "game/terms/MatchTypes.h"
#include "game/tutorial/TutorialBasicStep.h"

namespace Orvanne::Kestrune {

/// Opens with every match that is a lesson: prepares the court, and the lesson that was asked for follows.
class MatchIntroStep final : public TutorialBasicStep
{
public:
    static TutorialStepId FirstLesson(TutorialType type);

private:
    Routine Play() override;
};

} // namespace Orvanne::Kestrune
