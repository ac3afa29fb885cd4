#pragma once

#include "engine/runtime/Component.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/replay/format/AnimationActions.h"

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

class CourtsideFigure;

/// An umpire at the end of his line: gets ready for each serve, shows where a ball was out, or that a close one was in,
/// and relaxes after the point. Those on a chair watch the baselines. He moves the figure beside him.
class LineUmpireHandler final : public Component
{
public:
    UmpirePositions Position = UmpirePositions::TopLeft;

    static void Describe(Fields& fields);
    bool IsChair() const { return Position >= UmpirePositions::TopChair; }
    /// What he did last.
    UmpireStates State() const { return _state; }

    void Enabled() override;

private:
    void OnNewServe();
    void OnBallOutOfGame();
    void ChooseAnimation(const UmpireArgs& call);
    void StandingUmprireHandle(const UmpireArgs& call);
    void ChairUmpireHandle(const UmpireArgs& call);
    void RecordingPlayer(const LineUmpireEventFrame& frame);

    Routine ToStayRoutine();
    Routine ToIdleRoutine(float pause);
    /// Shows it, and has it recorded.
    void Do(UmpireStates state);
    void Show(UmpireStates state);
    CourtsideFigure& Figure() const;

    bool _isIdle = true;
    UmpireStates _state = UmpireStates::ToIdle;
    RoutineHandle _next;
};

} // namespace Orvanne::Kestrune
