/*
 * Holds the one shared set of swipe factors and picks the power factor for a timing from it. Each
 * call reads the current values, so a changed factor counts from the next call on.
 */
#include "game/match/input/SwipeTuning.h"

#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

SwipeTuning& SwipeTuning::Current()
{
    static ProcessState<SwipeTuning> tuning;
    return *tuning;
}

float SwipeTuning::CalcSwipePowerModifier(TimingState timing)
{
    switch (timing) {
    case TimingState::Early:
        return Current().EarlySwipeShotPowerCoeff;
    case TimingState::Good:
    case TimingState::LateGood:
        return Current().GoodSwipeShotPowerCoeff;
    case TimingState::Perfect:
    case TimingState::PerfectServe:
        return Current().PerfectSwipeShotPowerCoeff;
    case TimingState::Late:
        return Current().LateSwipeShotPowerCoeff;
    // Without a usable timing the power stays unscaled.
    case TimingState::None:
    case TimingState::TooLate:
        break;
    }
    return 1.0f;
}

} // namespace Orvanne::Kestrune
