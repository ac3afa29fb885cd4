#pragma once

#include "engine/runtime/RunningRoutine.h"

namespace Orvanne::Kestrune {

class FixedYieldInstruction;

/// A routine that goes on in fixed steps only. Any wait that is no `FixedYieldInstruction` lasts one step.
class FixedRoutine
{
public:
    explicit FixedRoutine(Routine body) : _routine(std::move(body)) {}

    bool IsFinishExecution() const { return _routine.IsFinished(); }
    /// One step. The step that ends a wait does not yet run the body.
    void Itterate(float time);
    void Stop() { _routine.Stop(); }

private:
    RunningRoutine _routine;
    FixedYieldInstruction* _fixedYieldInstruction = nullptr;
};

} // namespace Orvanne::Kestrune
