#pragma once

#include "engine/runtime/Event.h"
#include "game/match/rules/JudgeEventArgs.h"

#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

/// What the player is to do in a lesson: "Serve twice". Each objective is followed to its end.
class MatchObjectives
{
public:
    static inline StaticEvent<const ObjectiveEventArgs&> ObjectiveAdded;
    static inline StaticEvent<const ObjectiveEventArgs&> ObjectiveUpdated;
    static inline StaticEvent<const ObjectiveEventArgs&> ObjectiveCompleted;
    static inline StaticEvent<const ObjectiveEventArgs&> ObjectiveFailed;

    /// Starts it.
    void AddObjective(std::shared_ptr<MatchObjective> objective);
    void FailAll();

    struct ActiveObjective
    {
        std::shared_ptr<MatchObjective> Objective;
        Subscription Updates;
    };
    /// The oldest first.
    const std::vector<ActiveObjective>& ActiveObjectives() const { return _activeObjectives; }

private:
    void OnUpdated(const ObjectiveEventArgs& args);

    std::vector<ActiveObjective> _activeObjectives;
};

} // namespace Orvanne::Kestrune
