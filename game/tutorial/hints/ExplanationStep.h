#pragma once

#include "game/tutorial/TutorialBasicStep.h"

namespace Orvanne::Kestrune {

class HintsData;

/// The coach explains what has just happened in a training, while the match stands still. Its row says what, and which
/// element of the screen it is about.
class ExplanationStep : public TutorialBasicStep
{
protected:
    /// What may be explained more than once comes at most three times, some trainings apart, unless the player has had
    /// enough of it. His profile keeps that.
    struct Rest
    {
        int32_t HintsData::*TimesShown;
        int32_t HintsData::*NextMatch;
    };
    virtual std::optional<Rest> TheRest() const { return std::nullopt; }

    /// Until it can be seen what it is about.
    virtual Routine WaitForMoment() { co_await NextFrame(); }

    bool CanOpen() const override;
    Routine Play() override;
};

} // namespace Orvanne::Kestrune
