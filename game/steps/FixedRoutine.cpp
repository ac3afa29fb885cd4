/*
 * Moves a routine on by one fixed step: a call either updates the pending wait or runs the body,
 * not both.
 */
#include "game/steps/FixedRoutine.h"

#include "game/steps/FixedYieldInstruction.h"

namespace Orvanne::Kestrune {

void FixedRoutine::Itterate(float time)
{
    if (_routine.IsFinished() || _routine.IsBusy()) {
        return;
    }
    if (_fixedYieldInstruction) {
        _routine.Run([&] {
            if (_fixedYieldInstruction->Update(time)) {
                _fixedYieldInstruction = nullptr;
            }
        });
        return;
    }
    _routine.Advance();
    // Read after `Advance`, when the body has stopped at its next wait.
    _fixedYieldInstruction = dynamic_cast<FixedYieldInstruction*>(_routine.CurrentWait());
}

} // namespace Orvanne::Kestrune
