/*
 * Keeps the running objectives of a lesson and passes their updates on to the static events; one
 * that has completed or failed leaves the list before its end is announced.
 */
#include "game/match/rules/MatchObjectives.h"

#include "game/match/rules/MatchObjective.h"

#include <algorithm>

namespace Orvanne::Kestrune {

void MatchObjectives::AddObjective(std::shared_ptr<MatchObjective> objective)
{
    MatchObjective& added = *objective;
    // Subscribed before Start, so that its first update is passed on too, ahead of ObjectiveAdded.
    _activeObjectives.push_back(
        {std::move(objective), added.Updated.Add([this](const auto& args) { OnUpdated(args); })});
    added.Start();
    ObjectiveAdded.Invoke({added});
}

void MatchObjectives::FailAll()
{
    // Each Fail comes back through OnUpdated, which takes the objective out of the list and so
    // ends the loop.
    while (!_activeObjectives.empty()) {
        _activeObjectives.front().Objective->Fail();
    }
}

void MatchObjectives::OnUpdated(const ObjectiveEventArgs& args)
{
    ObjectiveUpdated.Invoke(args);
    ObjectiveState state = args.Objective.State();
    if (state != ObjectiveState::Completed && state != ObjectiveState::Failed) {
        return;
    }
    auto found = std::find_if(_activeObjectives.begin(), _activeObjectives.end(),
                              [&](const ActiveObjective& active) { return active.Objective.get() == &args.Objective; });
    if (found == _activeObjectives.end()) {
        return;
    }
    ActiveObjective ended = std::move(*found); // maybe the last to hold it
    _activeObjectives.erase(found);
    (state == ObjectiveState::Completed ? ObjectiveCompleted : ObjectiveFailed).Invoke(args);
}

} // namespace Orvanne::Kestrune
