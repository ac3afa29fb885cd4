#pragma once

#include "game/match/adjustment/AimationCondition.h"

#include <vector>

namespace Orvanne {
class UniformRandom;
}

namespace Orvanne::Kestrune {

class ShotReachability;

/// Chooses the shot that a ball is met with. Of all that fit it takes what came first in its lists, and what it has
/// played comes last from then on: so a character doesn't repeat itself.
class ShotTypeSelector
{
public:
    ShotTypeSelector();
    /// For a new match, in a new order.
    void ResetTheAnimationConditionLists(UniformRandom& random);
    void TryMoveExecutedAnimationToTheEnd(AdjustmentShotTypes executed);

    // `None` when nothing fits.

    /// There is time for a good stroke.
    AdjustmentShotTypes GetExtraPerfectShotType(const AimationSelectorParams& place,
                                                const ShotReachability& reachability) const;
    /// A clean volley or a plain high ball.
    AdjustmentShotTypes GetPerfectPointShotType(const AimationSelectorParams& place,
                                                const ShotReachability& reachability) const;
    /// Somehow.
    AdjustmentShotTypes GetDifficultShotType(AimationSelectorParams place, const ShotReachability& reachability) const;

private:
    using Selector = std::vector<AimationCondition>;

    static AdjustmentShotTypes SelectShotTypeFromAnimationSelectorList(AimationSelectorParams place,
                                                                       std::span<const AimationCondition> selector,
                                                                       const ShotReachability& reachability,
                                                                       bool selectWithLowDelay);
    static bool MoveToTheEnd(Selector& selector, AdjustmentShotTypes executed);

    Selector _jumpingSelector;
    Selector _extraPerfectSliceSelector;
    Selector _extraPerfectForehandSelector;
    Selector _extraPerfectRunAroundSelector;
    Selector _extraPerfectBackhandSelector;
    Selector _perfectVolleyBoostSelector;
    Selector _perfectVolleySelector;
    Selector _difficultVolleySelector;
    Selector _diveSelector;
};

} // namespace Orvanne::Kestrune
