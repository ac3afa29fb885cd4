#include "engine/runtime/Routine.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"

#include <vector>

namespace Orvanne {

struct Detail::RunningRoutine
{
    Routine body;
    const Component* owner = nullptr;
    bool isInStep = false;
    bool isFinished = false;

    void Advance()
    {
        isInStep = true;
        try {
            body.Advance();
            isFinished |= body.IsDone();
        } catch (...) {
            isFinished = true;
            EngineLog::Exception("routine", std::current_exception());
        }
        isInStep = false;
        if (isFinished) {
            body = {};
        }
    }

    void Stop()
    {
        isFinished = true;
        if (!isInStep) {
            Routine ended = std::move(body); // its clean-up may come back here
        }
    }
};

namespace {

using Detail::RunningRoutine;

struct State
{
    std::vector<std::shared_ptr<RunningRoutine>> routines;
    int passes = 0;
};

State& Running()
{
    static ProcessState<State> state;
    return *state;
}

} // namespace

bool RoutineHandle::IsRunning() const
{
    auto running = _running.lock();
    return running && !running->isFinished;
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
    auto running = std::make_shared<RunningRoutine>(RunningRoutine{std::move(routine), owner});
    // Listed before its first step, so that one it starts comes after it and a stop of its owner finds it.
    Running().routines.push_back(running);
    running->Advance();
    return RoutineHandle(running);
}

void RoutineRunner::StopAllOf(const Component& owner)
{
    State& state = Running();
    for (size_t i = 0; i < state.routines.size(); ++i) {
        std::shared_ptr<RunningRoutine> running = state.routines[i];
        if (running->owner == &owner && !running->isFinished) {
            running->Stop();
        }
    }
}

void RoutineRunner::Advance(Wait::Stage stage)
{
    State& state = Running();
    ++state.passes;
    bool anyFinished = false;
    for (size_t i = 0, count = state.routines.size(); i < count; ++i) {
        RunningRoutine& running = *state.routines[i];
        if (!running.isFinished && !running.isInStep) {
            Wait* wait = running.body.CurrentWait();
            if ((wait ? wait->AskedIn() : Wait::Stage::Frame) != stage) {
                continue;
            }
            bool isOver = true;
            if (wait) {
                Guarded("wait", [&] { isOver = wait->IsOver(); });
            }
            if (isOver && !running.isFinished) {
                running.Advance();
            }
        }
        anyFinished |= running.isFinished;
    }
    if (--state.passes == 0 && anyFinished) {
        std::erase_if(state.routines, [](const auto& running) { return running->isFinished && !running->isInStep; });
    }
}

} // namespace Orvanne
