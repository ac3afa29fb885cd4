#pragma once

#include "game/match/adjustment/AdjustmentTypes.h"

#include <span>

namespace Orvanne::Kestrune {

struct AimationSelectorParams;

/// A shot that can be chosen, and when it fits.
struct AimationCondition
{
    Kestrune::AdjustmentShotTypes AdjustmentShotType = Kestrune::AdjustmentShotTypes::None;
    bool (*CanBeApplied)(const AimationSelectorParams& place) = nullptr;
    /// Played from where the character stands: good when there is time.
    bool StandingShot = false;

    // All there are, by what they are for.

    static std::span<const AimationCondition> Jumping();
    static std::span<const AimationCondition> ExtraPerfectSlice();
    static std::span<const AimationCondition> ExtraPerfectForehand();
    static std::span<const AimationCondition> ExtraPerfectRunAround();
    static std::span<const AimationCondition> ExtraPerfectBackhand();
    static std::span<const AimationCondition> PerfectVolleyBoost();
    static std::span<const AimationCondition> PerfectVolley();
    static std::span<const AimationCondition> DifficultVolley();
    static std::span<const AimationCondition> Failsafe();
    static std::span<const AimationCondition> FailsafeVolleyBoost();
    static std::span<const AimationCondition> Dive();

    /// The player runs round his backhand.
    static bool CanBeAppliedRunAroundTopspin(const AimationSelectorParams& place);
};

} // namespace Orvanne::Kestrune
