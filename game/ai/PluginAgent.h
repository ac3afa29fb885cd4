#pragma once

#include "game/ai/ActionExecutor.h"
#include "game/ai/PluginAgentBase.h"

#include "engine/runtime/Event.h"

namespace Orvanne::Kestrune {

class OpponentReductions;
struct GoalEventArgs;

/// The agent of one character in its match. Once a step it sees the last recorded frame. It finds the moments in which
/// the character had to decide something, and what was decided there: that is taught. At the same moments it decides by
/// itself when it plays.
class PluginAgent : public PluginAgentBase
{
public:
    /// `configuration`: of the library, and which plain actions stand in for those it can't find.
    void CreateAgent(bool isBottom, const std::string& configuration, bool disableMidpoints);
    void MatchStart();
    void MatchEnd();
    void SetSeed(int32_t seed);
    ActionExecutor& Executor() { return _executor; }
    /// It has just been taught that somebody went or hit there, from the middle of the court.
    static inline StaticEvent<Vector3> Learned_E;

    /// Every step, also when it doesn't learn: it tells the agent of each point.
    void OnNextFrame_Learning(const GameFrame& frame, int32_t frameNumber, bool isLearning);
    /// After that, when it plays: what the character does now.
    std::optional<TennisAction> OnNextFrame_Acting(const GameFrame& frame, int32_t frameNumber,
                                                   const OpponentReductions& reductions);

private:
    using FrameBytes = std::array<uint8_t, GameFrame::ByteCount>;
    /// How the match stood when something had to be decided.
    struct HeldFrame
    {
        FrameBytes Bytes;
        int32_t Number = 0;
    };

    const PlayerFrame& Own(const GameFrame& frame) const { return _isBottom ? frame.BottomPlayer : frame.TopPlayer; }
    const PlayerFrame& Opponent(const GameFrame& frame) const
    {
        return _isBottom ? frame.TopPlayer : frame.BottomPlayer;
    }
    void Track(const GameFrame& frame, int32_t frameNumber);
    bool IsLastBallApproaching() const;
    bool HasBallPassedSecondHitPoint(const GameFrame& frame) const;
    static bool IsAnyPreparingServe(const GameFrame& frame);

    // Learning.

    void ResetOnServe(const GameFrame& frame);
    void ForgetPoint();
    std::optional<TennisActionExt> FindDecision(const GameFrame& frame, int32_t frameNumber, HeldFrame& seen);
    void BeginMove(const GameFrame& frame, int32_t frameNumber);
    void AddMoveTarget(const GameFrame& frame, int32_t frameNumber);
    void HoldSecondHitFrame(const GameFrame& frame, int32_t frameNumber);
    TennisActionExt MakeMove(float distance, Kestrune::BoostType boost) const;
    TennisActionExt MakeServe(const PlayerFrame& own, bool isSecondServe) const;
    TennisActionExt MakeShot(const PlayerFrame& own) const;
    void Teach(const HeldFrame& seen, const TennisActionExt& action);

    // Acting.

    TennisActionExt Ask(const GameFrame& frame, int32_t frameNumber);
    void AnswerServeGame(const GameFrame& frame, int32_t frameNumber);
    TennisActionExt OverrideOnOppServeMove(TennisActionExt action, const GameFrame& frame, bool isOnMove);
    void OnGoal(const GoalEventArgs& args);

    bool _isBottom = true;
    ActionExecutor _executor;
    UniformRandom _random;
    std::vector<Subscription> _subscriptions;

    // Of the last two steps.
    int32_t _lastFrameNumber = -1;
    PowerShotStates _previousPowerState = PowerShotStates::Recharging;
    PowerShotStates _powerState = PowerShotStates::Recharging;
    GameStates _state = GameStates::NotInGame;
    bool _isStateNew = false;
    GameStates _previousOpponentState = GameStates::NotInGame;
    GameStates _opponentState = GameStates::NotInGame;
    float _previousBallZ = 0.0f;
    float _ballZ = 0.0f;

    // Decisions on their way: a move until the next stroke begins, a shot until it is hit.
    std::optional<HeldFrame> _moveFrame;
    std::optional<HeldFrame> _hitFrame;
    std::optional<HeldFrame> _secondHitFrame;
    TennisActionExt::MidRecoveryPointsType _way;
    MovePositionedAction _moveTarget;
    float _moveStamina = 0.0f;
    bool _isOppServeGame = false;
    Vector3 _moveStart;
    /// At the hit frame; then where it stood and went at the second one.
    Vector3 _opponentPosition;
    Vector3 _secondOpponentPosition;
    Vector3 _secondOpponentTarget;

    bool _wasServePreparation = false;
    bool _wasServePreparationActing = false;
    bool _wasSecondHitPoint = false;
    /// The opponent has started to serve, and where to await it is not decided yet.
    bool _hasServeGameStarted = false;
    /// The local player has served an ace in this match.
    bool _hasMetAce = false;
};

} // namespace Orvanne::Kestrune
