#pragma once

#include "game/core/Grid.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

/// A place for one fixed-step routine: a new one takes the place of the old, and it ends with its owner.
class OwnedFixedRoutine
{
public:
    OwnedFixedRoutine() = default;
    OwnedFixedRoutine(const OwnedFixedRoutine&) = delete;
    OwnedFixedRoutine& operator=(const OwnedFixedRoutine&) = delete;
    ~OwnedFixedRoutine() { Stop(); }

    void Start(Routine routine)
    {
        Stop();
        _routine = Grid::FixedStepRoutinesHandler()->StartFixedRoutine(std::move(routine));
    }
    void Stop()
    {
        if (auto routine = std::exchange(_routine, nullptr)) {
            routine->Stop();
        }
    }
    bool IsRunning() const { return _routine && !_routine->IsFinishExecution(); }

private:
    std::shared_ptr<FixedRoutine> _routine;
};

} // namespace Orvanne::Kestrune
