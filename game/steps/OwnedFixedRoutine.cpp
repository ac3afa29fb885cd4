/*
 * Starts routines through the handler that the grid gives, but stops them directly.
 */
#include "game/steps/OwnedFixedRoutine.h"

#include "game/core/Grid.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

void OwnedFixedRoutine::Start(Routine routine)
{
    Stop();
    _routine = Grid::FixedStepRoutinesHandler()->StartFixedRoutine(std::move(routine));
}

void OwnedFixedRoutine::Stop()
{
    // The member is emptied first, so clean-up code that calls back in finds nothing left to stop.
    if (auto routine = std::exchange(_routine, nullptr)) {
        routine->Stop();
    }
}

bool OwnedFixedRoutine::IsRunning() const
{
    return _routine && !_routine->IsFinishExecution();
}

} // namespace Orvanne::Kestrune
