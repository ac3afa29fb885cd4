/*
 * Runs the player's queued actions and the fixed routines in each fixed step. The slots go first,
 * in a set order, and each holds one action, so a later one replaces an earlier one that hasn't
 * run. Then every routine gets one advance, and finished ones are removed.
 */
#include "game/steps/FixedStepRoutinesHandler.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/SceneType.h"
#include "game/core/GridController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FixedStepRoutinesHandler> fixedStepRoutinesHandlerType;
const GridController<FixedStepRoutinesHandler>
    fixedStepRoutinesHandlerOnGrid({{ResetTurn::PendingActions, &FixedStepRoutinesHandler::SetActionsToNull}});

/// What the action itself puts into its slot is dropped.
void RunSlot(std::function<void()>& slot)
{
    if (slot) {
        // Moved out before it runs, so that an action which writes to its own slot doesn't destroy
        // itself midway.
        auto action = std::exchange(slot, nullptr);
        Guarded("queued action", action);
        slot = nullptr;
    }
}

} // namespace

void FixedStepRoutinesHandler::FixedStep()
{
    RunSlot(ServeToExecute);
    RunSlot(CourtTouchEventToExecute);
    RunSlot(SwipeToExecute);
    RunSlot(ServeGameActionToExecutes);
    RunSlot(InteruptTransitionActionToExecute);
    RunSlot(ActivatePowerShotActionToExecute);
    RunSlot(ServeTossAction);
    // Set between slots and routines on purpose: `IsNewFrame` is true for a routine that a slot's
    // action starts, as the loop below will still advance it, and false for one started by another
    // routine.
    _lastTurn = Time::FixedStepCount();

    // Those that start meanwhile have had their advances.
    for (size_t i = 0, count = _fixedRoutines.size(); i < count; ++i) {
        _fixedRoutines[i]->Itterate(Time::FixedDeltaTime());
    }
    std::erase_if(_fixedRoutines, [](const auto& routine) { return routine->IsFinishExecution(); });
}

bool FixedStepRoutinesHandler::IsNewFrame() const
{
    return Time::IsInFixedStep() && _lastTurn != Time::FixedStepCount();
}

void FixedStepRoutinesHandler::SetActionsToNull()
{
    ServeToExecute = nullptr;
    CourtTouchEventToExecute = nullptr;
    SwipeToExecute = nullptr;
    ServeGameActionToExecutes = nullptr;
    InteruptTransitionActionToExecute = nullptr;
    ActivatePowerShotActionToExecute = nullptr;
    ServeTossAction = nullptr;
}

std::shared_ptr<FixedRoutine> FixedStepRoutinesHandler::StartFixedRoutine(Routine body)
{
    auto routine = MakePooled<FixedRoutine>(std::move(body));
    // Runs the body up to its first wait at once. If this step's loop won't reach the routine any
    // more, or no fixed step is running, it gets an advance here instead.
    routine->Itterate(0.0f);
    if (!IsNewFrame()) {
        routine->Itterate(Time::FixedDeltaTime());
    }
    _fixedRoutines.push_back(routine);
    return routine;
}

void FixedStepRoutinesHandler::StopFixedRoutine(const std::shared_ptr<FixedRoutine>& routine)
{
    if (routine) {
        // The routine stays in the list until `FixedStep` removes it, so stopping one from within
        // another doesn't disturb the loop.
        routine->Stop();
    }
}

void FixedStepRoutinesHandler::StopFixedRoutineNullCheck(std::shared_ptr<FixedRoutine>& routine)
{
    // The caller's pointer is emptied before the routine is stopped.
    StopFixedRoutine(std::exchange(routine, nullptr));
}

void FixedStepRoutinesHandler::Destroyed()
{
    for (size_t i = 0; i < _fixedRoutines.size(); ++i) {
        _fixedRoutines[i]->Stop();
    }
}

} // namespace Orvanne::Kestrune
