#pragma once

#include "game/terms/TutorialStepId.h"

#include <optional>
#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// A row of `content/tutorial/steps.json`.
struct TutorialStepInfo
{
    TutorialStepId Id = TutorialStepId::Intro;
    /// The class that plays it.
    std::string Step;
    /// Opens when this one closes, unless it was skipped.
    std::optional<TutorialStepId> Next;
    /// The match stands still while it is open.
    bool Pauses = false;
    /// Never again after it has closed.
    bool Once = false;
    /// Keys of what the coach says.
    std::vector<std::string> Says;
    /// In place of them every second time, if there are any.
    std::vector<std::string> SaysAgain;

    // Of hints in the club.

    /// Names of the elements that the hand leads to, one after the other.
    std::vector<std::string> Leads;
    /// Keys of what stands beside it there; may be fewer.
    std::vector<std::string> Words;
    /// What analytics call it.
    std::string Report;
    /// Played league matches from which on the player may want no more of it; -1: never.
    int SwitchOffFrom = 0;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
