/*
 * Keeps the started routines in one list and runs them on, one stage of the frame at a time.
 * `Start` lists a routine and runs it to its first wait; `Advance` later asks the waits of its
 * stage whether they are over. Handles hold weak references, so it is the list that keeps a
 * waiting routine alive. Ended routines stay listed until an outermost `Advance` sweeps them out,
 * so indices hold while routines start, stop or nest passes.
 */
#include "engine/runtime/Routine.h"

#include "engine/runtime/ProcessState.h"
#include "engine/runtime/RunningRoutine.h"

#include <vector>

namespace Orvanne {

namespace {

struct RunnerState
{
    struct Entry
    {
        std::shared_ptr<RunningRoutine> routine;
        const Component* owner;
    };
    std::vector<Entry> entries;
    int passes = 0;
};

RunnerState& Running()
{
    static ProcessState<RunnerState> state;
    return *state;
}

} // namespace

bool RoutineHandle::IsRunning() const
{
    auto running = _running.lock();
    return running && !running->IsFinished();
}

void RoutineHandle::Stop()
{
    if (auto running = _running.lock()) {
        running->Stop();
    }
    _running.reset();
}

RoutineHandle RoutineRunner::StartRoutine(Routine routine)
{
    return Start(std::move(routine), nullptr);
}

RoutineHandle RoutineRunner::Start(Routine routine, const Component* owner)
{
    if (!routine) {
        return {};
    }
    auto running = std::make_shared<RunningRoutine>(std::move(routine));
    // Listed before its first step, so that one it starts comes after it and a stop of its owner finds it.
    Running().entries.push_back({running, owner});
    running->Advance();
    return RoutineHandle(running);
}

void RoutineRunner::StopAllOf(const Component& owner)
{
    RunnerState& state = Running();
    for (size_t i = 0; i < state.entries.size(); ++i) {
        if (state.entries[i].owner == &owner) {
            // The copy keeps the routine alive while its clean-up runs, which may change the list.
            std::shared_ptr<RunningRoutine> running = state.entries[i].routine;
            running->Stop();
        }
    }
}

void RoutineRunner::Advance(Wait::Stage stage)
{
    RunnerState& state = Running();
    ++state.passes;
    bool anyFinished = false;
    // The count is taken once: what starts during this pass has had its first step and is left for
    // the next pass.
    for (size_t i = 0, count = state.entries.size(); i < count; ++i) {
        RunningRoutine& running = *state.entries[i].routine;
        if (!running.IsFinished() && !running.IsBusy()) {
            Wait* wait = running.CurrentWait();
            if (wait && wait->AskedIn() != stage) {
                continue;
            }
            bool isOver = false;
            // The wait is asked inside `Run`, so an error in its condition ends only this routine.
            // The condition may also stop the routine, hence the second look at `IsFinished`.
            running.Run([&] { isOver = !wait || wait->IsOver(); });
            if (isOver && !running.IsFinished()) {
                running.Advance();
            }
        }
        anyFinished |= running.IsFinished();
    }
    if (--state.passes == 0 && anyFinished) {
        std::erase_if(state.entries,
                      [](const auto& entry) { return entry.routine->IsFinished() && !entry.routine->IsBusy(); });
    }
}

} // namespace Orvanne
