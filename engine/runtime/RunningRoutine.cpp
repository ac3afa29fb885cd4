/*
 * Links every started routine into one list, newest first, so that `StopOwnerless` can find those
 * whose owner was destroyed.
 */
#include "engine/runtime/RunningRoutine.h"

namespace Orvanne {

namespace {

RunningRoutine* first = nullptr;

}

RunningRoutine::RunningRoutine(Routine body) : _body(std::move(body)), _next(first)
{
    if (_next) {
        _next->_previous = this;
    }
    first = this;
}

RunningRoutine::~RunningRoutine()
{
    (_previous ? _previous->_next : first) = _next;
    if (_next) {
        _next->_previous = _previous;
    }
}

void RunningRoutine::StopOwnerless()
{
    for (RunningRoutine* routine = first; routine;) {
        // Finished ones are skipped, so starting over from the head does not stop them twice.
        if (!routine->_isFinished && routine->_body.IsOwnerGone()) {
            routine->Stop();
            routine = first; // its clean-up may have ended others
        } else {
            routine = routine->_next;
        }
    }
}

} // namespace Orvanne
