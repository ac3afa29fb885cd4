#pragma once

#include "game/data/tables/Requirements.h"
#include "game/data/tables/RewardData.h"
#include "game/terms/MatchTypes.h"

namespace Orvanne::Kestrune {

/// How the tutorial's matches are controlled.
enum class TutorialMatchMode
{
    Swipe,
    Tap
};

/// A short exercise with a reward for the first time.
class TrainingChallengeInfo
{
public:
    TutorialType Type = TutorialType::Common;
    RewardData Reward;
    Kestrune::Requirements Requirements;
    std::string NameKey;
    // Empty where the touch name does.
    std::string KeyboardNameKey;
    std::string GamepadNameKey;
    /// Any, when absent.
    std::optional<TutorialMatchMode> RequiredControlMode;

    bool IsAvailable(TutorialMatchMode mode) const { return !RequiredControlMode || RequiredControlMode == mode; }

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
