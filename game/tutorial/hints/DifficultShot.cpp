#include "game/data/profile/HintsData.h"
#include "game/tutorial/hints/ExplanationStep.h"

namespace Orvanne::Kestrune {

/// He has hit on the run.
class DifficultShot final : public ExplanationStep
{
    std::optional<Rest> TheRest() const override
    {
        return Rest{&HintsData::DifficultShotShowCount, &HintsData::NextDifficultShotMatch};
    }
};

namespace {

const TutorialStepType<DifficultShot> difficultShotType;

} // namespace
} // namespace Orvanne::Kestrune
