/*
 * Runs the queued match actions once per fixed step and then tells the listeners of
 * `MiddleFixedUpdate`. A reset empties the queue.
 */
#include "game/steps/ActionReplayExecutionController.h"

#include "engine/runtime/SceneType.h"
#include "game/core/GridController.h"
#include "game/core/IBugReportService.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ActionReplayExecutionController> actionReplayExecutionControllerType;
const GridController<ActionReplayExecutionController> actionReplayExecutionControllerOnGrid;

} // namespace

void ActionReplayExecutionController::Enabled()
{
    Listen(Grid::Reset_e, &ActionReplayExecutionController::Clear);
}

void ActionReplayExecutionController::FixedStep()
{
    // Goes by index and reads the size anew, since an action may make the vector grow or clear it.
    for (size_t i = 0; i < ActionsToExecute.size(); ++i) {
        std::function<void()> action = std::move(ActionsToExecute[i]); // it may queue more
        try {
            action();
        } catch (...) {
            Grid::BugReporter().SendExceptionAutoReport("A queued match action", std::current_exception(), {});
        }
    }
    // Cleared before the event, so what its listeners queue waits for the next step.
    ActionsToExecute.clear();
    MiddleFixedUpdate.Invoke();
}

} // namespace Orvanne::Kestrune
