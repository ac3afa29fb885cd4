#pragma once

#include "engine/runtime/Event.h"
#include "game/replay/Record.h"

namespace Orvanne::Kestrune {

class Character;
class GameRecorder;
struct GoalEventArgs;
struct HitBallEventArgs;
struct NewServeEventArgs;
struct SetHitPointEventArgs;
struct SetMovePointCommandEventArgs;
struct ShotPoint;
struct StrikeHitParameters;

/// Writes into a recording where every serve stood and how it ended, and for each step where everybody was. A full
/// recording also gets what the players were told to do: from this the match is played again.
class ActionRecordController
{
public:
    /// From now on, and for as long as it lives. `frame`: the number of the next one. Throws without characters.
    ActionRecordController(GameRecorder& recorder, std::shared_ptr<Record> record, Character* bottom, Character* top,
                           const int32_t& frame);

    /// One step, and how the match stands then.
    void RecordStep(const GameFrame& frame);
    void AddAssistantHint(const TennisAction& suggestion, int32_t type);
    /// Of the match that has ended regularly, at most three points stay highlights: the best, and of equals the first.
    void SelectHighlights();
    /// A serve began since the last call.
    bool TakeIsNewServe() { return std::exchange(_isNewServe, false); }

private:
    bool IsFull() const { return _record->FormatMode == RecordFormatMode::Full; }
    void AddKeyPoint(const GameFrame& frame);
    TennisAction& Add(ActionsType type, PlayerCourtSides side);
    void OnMoveCommand(const SetMovePointCommandEventArgs& args);
    void OnExecutingAction(const TennisAction& action);
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void AddShot(ActionsType type, PlayerCourtSides side, const ShotPoint& point);
    void OnStrikePrepared(const StrikeHitParameters& strike);
    void OnHitBall(const HitBallEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    void OnGoal(const GoalEventArgs& args);

    GameRecorder& _recorder;
    std::shared_ptr<Record> _record;
    Character& _bottom;
    Character& _top;
    const int32_t& _frame;
    int32_t _lastGoalFrame = 0;
    bool _isNewServe = false;
    std::vector<Subscription> _subscriptions;
};

} // namespace Orvanne::Kestrune
