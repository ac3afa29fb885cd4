#pragma once

#include "engine/runtime/Event.h"
#include "game/match/rules/JudgeEventArgs.h"

#include <string>

namespace Orvanne::Kestrune {

enum class ObjectiveState
{
    None,
    Active,
    Completed,
    Failed
};

/// A small task in a lesson, such as three serves. It follows the match by itself and counts what meets its rule; the
/// judge keeps it until it is completed or failed.
class MatchObjective
{
public:
    virtual ~MatchObjective() = default;

    Event<const ObjectiveEventArgs&> Updated;
    /// The scoreboard blinks: true for a success, false for a failed try.
    static inline StaticEvent<bool> ScoreboardBlink_E;

    ObjectiveState State() const { return _state; }
    int Value() const { return _value; }
    int TargetValue() const { return _targetValue; }
    const std::string& Description() const { return _description; }

    void Start();
    void Complete();
    void Fail();

protected:
    MatchObjective(int targetValue, std::string description)
        : _targetValue(targetValue), _description(std::move(description))
    {
    }

    /// A try met the rule: the last one that was needed completes the objective.
    void IncValue();
    void OnTryFailed();

    /// Follow match events from the start to the end, however it comes.
    virtual void OnStart() {}
    virtual void OnFinalize() {}
    virtual void OnCompleted() {}
    virtual void OnFailed() {}

private:
    void End(ObjectiveState state, void (MatchObjective::*hook)());

    ObjectiveState _state = ObjectiveState::None;
    int _value = 0;
    int _targetValue;
    std::string _description;
};

} // namespace Orvanne::Kestrune
