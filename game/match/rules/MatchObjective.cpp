/*
 * Takes a lesson's task from Start to its end, reporting each change through Updated; success and
 * failure share End and differ only in state and hook.
 */
#include "game/match/rules/MatchObjective.h"

namespace Orvanne::Kestrune {

void MatchObjective::Start()
{
    _value = 0;
    _state = ObjectiveState::Active;
    OnStart();
    Updated.Invoke({*this});
}

void MatchObjective::Complete()
{
    End(ObjectiveState::Completed, &MatchObjective::OnCompleted);
}

void MatchObjective::Fail()
{
    End(ObjectiveState::Failed, &MatchObjective::OnFailed);
}

void MatchObjective::End(ObjectiveState state, void (MatchObjective::*hook)())
{
    _state = state;
    (this->*hook)();
    OnFinalize();
    // MatchObjectives may let go of the objective during this call, so nothing here should use its
    // members afterwards.
    Updated.Invoke({*this});
}

void MatchObjective::IncValue()
{
    if (_value < _targetValue) {
        ++_value;
        Updated.Invoke({.Objective = *this, .IsValueUpdate = true});
        ScoreboardBlink_E.Invoke(true);
    }
    if (_value == _targetValue) {
        Complete();
    }
}

void MatchObjective::OnTryFailed()
{
    ScoreboardBlink_E.Invoke(false);
    Updated.Invoke({.Objective = *this, .IsObjectiveTryFailed = true});
}

} // namespace Orvanne::Kestrune
