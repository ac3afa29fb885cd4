#pragma once

#include "engine/runtime/Event.h"
#include "engine/runtime/Ref.h"
#include "engine/runtime/Routine.h"
#include "game/replay/DevelopmentMenuSettings.h"
#include "game/replay/Record.h"
#include "game/steps/OwnedFixedRoutine.h"

#include <initializer_list>

namespace Orvanne::Kestrune {

class Character;
class GameRecorder;
struct FrameRecordDiff;
struct GoalEventArgs;
struct HitBallEventArgs;
enum class ReductionType;

/// Plays a full recording once more: the players get the commands that they had, each at its step, and everything
/// follows from them as it did. A point that nevertheless ends otherwise is reported, and the next serve starts as it
/// was recorded.
class ActionReplayController
{
public:
    ActionReplayController(GameRecorder& recorder, std::shared_ptr<const Record> record, Character& bottom,
                           Character& top);
    /// Gives the players back to those who commanded them.
    ~ActionReplayController();

    void PlayFrame(int32_t frame);
    /// Where players and ball are off, they are put where the recording has them.
    static void Correct(const FrameRecordDiff& error, const GameFrame& recorded);

    /// The judge begins a serve as it stood. `withFakeBall`: the server has the ball in his hand.
    static void ApplyJudgeAction(const JudgeTennisAction& serve, bool withFakeBall);
    /// `commander`: who gave that command. Throws for what is no command.
    static void ApplyCharacterAction(const TennisAction& action, CommanderTypes commander);
    /// After all who have waited longer. For serves.
    static Routine ApplyInTurn(TennisAction action, CommanderTypes commander);

    /// The `ShotType` of a move that a routine asked for, so later in the step than the others.
    static constexpr ShotTypes MoveFromRoutine = ShotTypes::TopSpin;

    // Shown by the match screen.

    static inline StaticEvent<const AssistantHintAction&> AssistantHint_E;
    /// `ViewportPosition` is that of the picture now.
    static inline StaticEvent<const TouchAction&> Touch_E;

private:
    Routine ApplyNextMove(PlayerCourtSides side);
    CommanderTypes CommanderOf(const TennisAction& action) const;
    static void AskForHelpAgain(std::initializer_list<ReductionType> kinds);
    void OnHitBall(const HitBallEventArgs& args);
    void OnGoal(const GoalEventArgs& args);

    GameRecorder& _recorder;
    std::shared_ptr<const Record> _record;
    Ref<Character> _bottom;
    Ref<Character> _top;
    DevelopmentMenuSettings::AISettings _commanders;
    CommanderTypes _bottomCommander;
    CommanderTypes _topCommander;
    Subscription _hits;
    Subscription _goals;
    /// The way back after the last stroke, one a side.
    OwnedFixedRoutine _bottomRecovery;
    OwnedFixedRoutine _topRecovery;
};

} // namespace Orvanne::Kestrune
