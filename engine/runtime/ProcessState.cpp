/*
 * Keeps the states of the process in a linked list, youngest first, which they enter when
 * constructed and leave when destroyed. `ResetAll` clears the world and the waiting tasks while
 * the states they use still stand, then resets the states, and clears static events last.
 */
#include "engine/runtime/ProcessState.h"

#include "engine/runtime/Event.h"
#include "engine/runtime/SceneObject.h"

namespace Orvanne {

namespace Detail {
/// In Task.cpp.
void EndWaitingTasks();
} // namespace Detail

namespace {
ProcessStateBase* youngest = nullptr;
}

ProcessStateBase::ProcessStateBase() : _older(youngest)
{
    if (_older) {
        _older->_younger = this;
    }
    youngest = this;
}

ProcessStateBase::~ProcessStateBase()
{
    (_younger ? _younger->_older : youngest) = _older;
    if (_older) {
        _older->_younger = _younger;
    }
}

void ProcessStateBase::ResetAll()
{
    SceneObject::DestroyAll();
    Detail::EndWaitingTasks(); // their clean-up needs what follows
    // A state made during a reset goes in at the head, so this walk passes it by.
    for (ProcessStateBase* state = youngest; state; state = state->_older) {
        state->Reset();
    }
    Detail::EventBase::ClearStatic();
}

} // namespace Orvanne
