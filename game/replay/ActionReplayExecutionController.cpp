/*
 * Runs the queued match actions in their order at a fixed step, then empties the queue and raises
 * MiddleFixedUpdate.
 */
#include "game/replay/ActionReplayExecutionController.h"

#include "engine/runtime/EngineLog.h"
#include "game/core/Grid.h"

namespace Orvanne::Kestrune {

void ActionReplayExecutionController::Enabled()
{
    Listen(Grid::Reset_e, &ActionReplayExecutionController::Clear);
}

void ActionReplayExecutionController::FixedStep()
{
    // The size is read anew each time, so what an action queues still runs in this step.
    for (size_t i = 0; i < ActionsToExecute.size(); ++i) {
        std::function<void()> action = std::move(ActionsToExecute[i]); // it may queue more
        Guarded("A queued match action", action);
    }
    ActionsToExecute.clear();
    MiddleFixedUpdate.Invoke();
}

} // namespace Orvanne::Kestrune
