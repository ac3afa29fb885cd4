#pragma once

#include "engine/runtime/Component.h"
#include "game/steps/FixedRoutine.h"
#include "game/steps/StepOrder.h"

#include <functional>
#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

/// Carries work from the frame, where touches and buttons arrive, into the next fixed step, where all match logic runs.
class FixedStepRoutinesHandler final : public Component
{
public:
    // One pending action each, run once at the next step in this order. A newer one replaces one that has not run yet.
    std::function<void()> ServeToExecute;
    std::function<void()> CourtTouchEventToExecute;
    /// Of a swipe that is still being drawn.
    std::function<void()> SwipeToExecute;
    std::function<void()> ServeGameActionToExecutes;
    std::function<void()> InteruptTransitionActionToExecute;
    std::function<void()> ActivatePowerShotActionToExecute;
    std::function<void()> ServeTossAction;
    void SetActionsToNull();

    /// Runs to its first wait before this returns. Wherever in a step or frame it starts, it has had two advances when
    /// the next step's turn comes: that makes replays exact.
    std::shared_ptr<FixedRoutine> StartFixedRoutine(Routine routine);
    /// Harmless when there is none.
    void StopFixedRoutine(const std::shared_ptr<FixedRoutine>& routine);
    /// And lets go of it.
    void StopFixedRoutineNullCheck(std::shared_ptr<FixedRoutine>& routine);

    /// From the start of a fixed step until this handler's turn in it.
    bool IsNewFrame() const;

    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::SlotsAndRoutines)}; }
    void FixedStep() override;
    void Destroyed() override;

private:
    std::vector<std::shared_ptr<FixedRoutine>> _fixedRoutines;
    int _lastTurn = 0;
};

} // namespace Orvanne::Kestrune
