#pragma once

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Routine.h"

namespace Orvanne {

/// A routine that was started. Anything may stop it, its own body and waits too: it then goes as soon as they are back.
class RunningRoutine
{
public:
    explicit RunningRoutine(Routine body);
    RunningRoutine(const RunningRoutine&) = delete;
    RunningRoutine& operator=(const RunningRoutine&) = delete;
    ~RunningRoutine();

    bool IsFinished() const { return _isFinished; }
    /// On the call stack just now.
    bool IsBusy() const { return _isBusy; }
    Wait* CurrentWait() const { return _body.CurrentWait(); }

    /// Runs the body to its next wait.
    void Advance()
    {
        Run([this] {
            _body.Advance();
            _isFinished |= _body.IsDone();
        });
    }

    /// Every call into the routine goes through here: an error ends the routine and is reported. What it works on may
    /// have been destroyed in this frame: then it ends before it touches that.
    template <class Call>
    void Run(Call&& call)
    {
        if (_body.IsOwnerGone()) {
            Stop();
            return;
        }
        _isBusy = true;
        try {
            call();
        } catch (...) {
            _isFinished = true;
            EngineLog::Exception("routine", std::current_exception());
        }
        _isBusy = false;
        if (_isFinished) {
            Stop();
        }
    }

    void Stop()
    {
        _isFinished = true;
        if (!_isBusy) {
            Routine ended = std::move(_body); // its clean-up may come back here
        }
    }

    /// Before the memory of what was destroyed in this frame is freed.
    static void StopOwnerless();

private:
    Routine _body;
    RunningRoutine* _previous = nullptr;
    RunningRoutine* _next;
    bool _isBusy = false;
    bool _isFinished = false;
};

} // namespace Orvanne
