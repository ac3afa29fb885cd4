/*
 * Finds decisions in the recorded frames and teaches them to the learning library. Each new frame
 * first moves the remembered states on by one, then may close a point, and then is searched for a
 * move, serve or shot that has just been carried out. What is taught pairs that action with an
 * earlier frame, held since the moment when the player had to decide. Held frames and the way of
 * the current move live on between steps, so frames must come in order and without gaps.
 */
#include "game/ai/PluginAgent.h"

#include "agent/LearningAgent.h"
#include "engine/data/Format.h"
#include "game/ai/PlayersSeed.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/replay/format/RecordBinaryWriter.h"

namespace Orvanne::Kestrune {

namespace {

// Tries a step of 0.3 towards the opponent's target and compares his distances to the ball's
// target. From 5.0 away, running straight at it gives 4.7, which is towards the ball; running
// square to it gives about 5.01, a change below 0.1, which counts as still.
OppMovesTowardsBallType GetOppDirection(Vector3 opponent, Vector3 opponentTarget, Vector3 ballTarget)
{
    constexpr float step = 0.3f;
    constexpr float noChange = 0.1f;
    float now = Distance(opponent, ballTarget);
    float then = Distance(opponent + (opponentTarget - opponent).Normalized() * step, ballTarget);
    return std::fabs(now - then) < noChange ? OppMovesTowardsBallType::OPPONENT_STILL
           : now > then                     ? OppMovesTowardsBallType::OPPONENT_MOVES_TOWARDS_BALL
                                            : OppMovesTowardsBallType::OPPONENT_MOVES_FROM_BALL;
}

} // namespace

// The match.

void PluginAgent::CreateAgent(bool isBottom, const std::string& configuration, bool disableMidpoints)
{
    PluginAgentBase::CreateAgent(isBottom, configuration);
    _isBottom = isBottom;
    _executor = ActionExecutor({.UseForcedServes = Parameter("UseForcedServes") != 0,
                                .UseForcedMoves = Parameter("UseForcedMoves") != 0,
                                .UseForcedShots = Parameter("UseForcedShots") != 0,
                                .DisableRecoveryMidpoints = disableMidpoints});
}

// Call it after CreateAgent, which sets the side and replaces the executor. Seed 7 gives 15 to the
// bottom player and 14 to the top one, so the two don't draw the same numbers.
void PluginAgent::SetSeed(int32_t seed)
{
    PluginAgentBase::SetSeed(seed);
    _executor.SetSeed(PlayersSeed(seed, _isBottom));
    _random.SetSeed(PlayersSeed(seed, _isBottom));
}

void PluginAgent::MatchStart()
{
    auto startsServeGame = [this] { _hasServeGameStarted = true; };
    // The handlers hold this object. Without clearing, a second match would have each of them
    // called twice.
    _subscriptions.clear();
    _subscriptions.push_back(Judge::GoalScored.Add([this](const GoalEventArgs& args) { OnGoal(args); }));
    _subscriptions.push_back(ServeGame::MiniGameStarted.Add(startsServeGame));
    // The countdown of an automatic serve counts as the start of the serve game when it reaches
    // its last second.
    _subscriptions.push_back(CharacterGameBehaviour::AutoServeIterator.Add([startsServeGame](int seconds) {
        if (seconds == 1) {
            startsServeGame();
        }
    }));
    // No frame has this number, so the first one of the match is taken as new.
    _lastFrameNumber = -1;
    _wasServePreparation = true; // the first one ends no point
    _hasServeGameStarted = _hasMetAce = false;
    _executor.Clear();
    ForgetPoint();
    OnSessionStart(_agentId);
}

void PluginAgent::MatchEnd()
{
    _subscriptions.clear();
    const Score& score = Grid::JDG()->Score();
    // Other points are told when the next serve is prepared. After the last one no serve follows,
    // so its score has to be told here, before the session ends.
    OnScoreChanged(_agentId, score.PointBottomPlayerScore, score.PointTopPlayerScore, IsLastBallApproaching());
    OnSessionEnd(_agentId);
}

void PluginAgent::OnGoal(const GoalEventArgs& args)
{
    // Once true it stays so for the match. Statistics may be missing, and then the goal counts as
    // no ace.
    _hasMetAce |= IsBottom(Grid::JDG()->ServeSide()) && args.ServeStatistics && args.ServeStatistics->IsAce;
}

void PluginAgent::Track(const GameFrame& frame, int32_t frameNumber)
{
    constexpr float atNet = 0.3f;
    // Taking the same frame twice would make the previous states equal to the present ones and
    // hide a change.
    if (frameNumber == _lastFrameNumber) {
        return;
    }
    _lastFrameNumber = frameNumber;
    // Close to the net the ball's place is left out, and both remembered values stay as they were.
    if (std::fabs(frame.Ball.Position.z) > atNet) {
        _previousBallZ = std::exchange(_ballZ, frame.Ball.Position.z);
    }
    _previousPowerState = std::exchange(_powerState, Own(frame).PowerShotState);
    // exchange returns the old state, so this is true just in the frame where the state changed.
    _isStateNew = std::exchange(_state, Own(frame).GameState) != Own(frame).GameState;
    _previousOpponentState = std::exchange(_opponentState, Opponent(frame).GameState);
}

bool PluginAgent::IsAnyPreparingServe(const GameFrame& frame)
{
    return frame.BottomPlayer.GameState == GameStates::ServePreparation ||
           frame.TopPlayer.GameState == GameStates::ServePreparation;
}

bool PluginAgent::IsLastBallApproaching() const
{
    // The bottom player stands at the lower z: from 4 to 3 the ball comes towards him and leaves
    // the top player. A ball that has not moved approaches neither.
    return _isBottom ? _ballZ < _previousBallZ : _ballZ > _previousBallZ;
}

bool PluginAgent::HasBallPassedSecondHitPoint(const GameFrame& frame) const
{
    const PlayerFrame& own = Own(frame);
    const PlayerFrame& opponent = Opponent(frame);
    bool isReturning =
        own.GameState == GameStates::PrepareReturnShot || own.GameState == GameStates::PrepareReturnServe;
    // True from the moment the ball is at least half the players' distance away from the opponent.
    // With 20 between them, that is from 10 on.
    return isReturning &&
           Distance(own.Position, opponent.Position) / 2.0f <= Distance(frame.Ball.Position, opponent.Position);
}

// Learning.

void PluginAgent::ForgetPoint()
{
    // The way and the target of a move aren't cleared here, because BeginMove sets both anew.
    _agentStats = AgentStats(_agentId);
    _moveFrame.reset();
    _hitFrame.reset();
    _secondHitFrame.reset();
    _wasSecondHitPoint = false;
    _previousPowerState = _powerState = PowerShotStates::Recharging;
}

void PluginAgent::ResetOnServe(const GameFrame& frame)
{
    bool isPreparing = IsAnyPreparingServe(frame);
    // Preparing a serve lasts many frames, and just the first of them ends the point. The score
    // must be told before the agent is reset for the next one.
    if (isPreparing && !_wasServePreparation) {
        ForgetPoint();
        const Score& score = Grid::JDG()->Score();
        OnScoreChanged(_agentId, score.PointBottomPlayerScore, score.PointTopPlayerScore, IsLastBallApproaching());
        Reset(_agentId);
    }
    _wasServePreparation = isPreparing;
}

void PluginAgent::OnNextFrame_Learning(const GameFrame& frame, int32_t frameNumber, bool isLearning)
{
    // Comes before the return below, so that the states are followed even while the ball is out of
    // bounds.
    Track(frame, frameNumber);
    if (frame.Ball.IsBallOutOfBounds) {
        return;
    }
    ResetOnServe(frame);
    HeldFrame seen;
    // Searched also when nothing is to be taught: the held frames must be up to date if learning
    // begins in the middle of a match.
    std::optional<TennisActionExt> decision = FindDecision(frame, frameNumber, seen);
    if (!decision) {
        return;
    }
    if (isLearning) {
        // Comes before the changes below. The first lesson keeps the opponent as he was when the
        // stroke began; the second has him as he was at the later frame.
        Teach(seen, *decision);
        if (_secondHitFrame) {
            // He could still have changed his mind then.
            decision->HpOppDistance =
                Distance(Own(frame).ActionPoints.ExecutedPlannedHitPoint.Positon, _secondOpponentPosition);
            if (decision->Action.ActionType == ActionsType::SetHitPoint) {
                decision->OppDirection =
                    GetOppDirection(_secondOpponentPosition, _secondOpponentTarget, decision->Action.Position);
            }
            Teach(*_secondHitFrame, *decision);
        }
    }
    // Dropped after each decision, taught or not, so that it can't be paired with the next one.
    _secondHitFrame.reset();
}

/// One that has just been carried out, and what was seen when it was made.
std::optional<TennisActionExt> PluginAgent::FindDecision(const GameFrame& frame, int32_t frameNumber, HeldFrame& seen)
{
    const PlayerFrame& own = Own(frame);
    const PlayerFrame& opponent = Opponent(frame);
    bool isMoveNew = own.ActionPoints.ExecutedMovePoint.IsRealNew();
    bool isHitNew = own.ActionPoints.ExecutedPlannedHitPoint.IsRealNew();
    std::optional<TennisActionExt> decision;

    // Reads the held frame without a check, so callers make sure that a move is on its way. The
    // action is built before the call, while the move's data still stand.
    auto endMove = [&](TennisActionExt action) {
        decision = std::move(action);
        seen = *_moveFrame;
        _moveFrame.reset();
    };
    // The first frame opens the move with the target that holds at that time; later ones add a
    // target when a new one was carried out.
    auto beginOrGoOn = [&] {
        if (!_moveFrame) {
            BeginMove(frame, frameNumber);
            _moveStart = own.Position;
        }
        if (isMoveNew) {
            AddMoveTarget(frame, frameNumber);
        }
    };
    auto holdHitFrame = [&] {
        _hitFrame = HeldFrame{{}, frameNumber};
        RecordBinaryWriter(std::span<uint8_t>(_hitFrame->Bytes)).Write(frame);
        _opponentPosition = opponent.Position;
    };

    switch (own.GameState) {
    case GameStates::ServePreparation:
    case GameStates::RecoveryMovement:
        beginOrGoOn();
        break;
    case GameStates::Serve:
        // The move began while the serve was prepared, so the serve is taught with the frame of
        // that beginning, and with the places he went to since.
        if (_moveFrame && isHitNew) {
            AddMoveTarget(frame, frameNumber);
            endMove(MakeServe(own, frame.Judge.IsSecondServeNow));
        }
        break;
    case GameStates::PrepareReceiveServe: {
        bool hasServeStarted = _opponentState == GameStates::Serve && _previousOpponentState != GameStates::Serve;
        // Waiting for a serve is cut into several moves: each time the opponent moves anew or
        // begins to serve, the one so far is taught and the next begins in the same frame.
        if (_moveFrame && (opponent.ActionPoints.ExecutedMovePoint.IsRealNew() || hasServeStarted)) {
            endMove(MakeMove(0.0f, own.BoostType)); // he may answer to that
        }
        beginOrGoOn();
        break;
    }
    case GameStates::PrepareReturnShot:
    case GameStates::PrepareReturnServe: {
        bool isReturn = own.GameState == GameStates::PrepareReturnServe;
        if (_moveFrame) {
            // Getting ready for the stroke ends the move that led to it. Its length runs from
            // where he stood at its start to its target; for a return of serve it is given as 0.
            endMove(MakeMove(isReturn ? 0.0f : Distance(_moveTarget.Positon, _moveStart), own.BoostType));
            holdHitFrame();
        }
        // No move may have been on its way, and the shot still needs a frame to be taught with.
        if (!_hitFrame) {
            holdHitFrame();
        }
        // Held once for each stroke, at the first frame that fulfils the condition.
        if (!_secondHitFrame && HasBallPassedSecondHitPoint(frame)) {
            HoldSecondHitFrame(frame, frameNumber);
        }
        break;
    }
    case GameStates::Shot:
        if (isHitNew && _hitFrame) {
            decision = MakeShot(own);
            seen = *_hitFrame;
            _hitFrame.reset(); // one shot for each ball
        }
        break;
    default:
        break;
    }
    return decision;
}

void PluginAgent::BeginMove(const GameFrame& frame, int32_t frameNumber)
{
    // The empty braces fill the bytes with zeros. The whole array is handed to the library later,
    // so whatever the writer leaves out must not be random.
    _moveFrame = HeldFrame{{}, frameNumber};
    RecordBinaryWriter(std::span<uint8_t>(_moveFrame->Bytes)).Write(frame);
    _isOppServeGame = Opponent(frame).GameState == GameStates::Serve;
    _way = {};
    // Needs the held frame and the emptied way from above: delays are counted from that frame's
    // number.
    AddMoveTarget(frame, frameNumber);
}

void PluginAgent::AddMoveTarget(const GameFrame& frame, int32_t frameNumber)
{
    constexpr size_t mostPlaces = 4; // the target is one of them
    constexpr int32_t longestDelay = 255;
    const PlayerFrame& own = Own(frame);
    _moveTarget = own.ActionPoints.ExecutedMovePoint;
    // Staying where he is counts as a move too, with his own position as its target.
    if (!_moveTarget.IsExist) {
        _moveTarget.Positon = own.Position;
        _moveTarget.IsFastMotion = false;
    }
    _moveStamina = own.Stamina;
    int32_t delay = frameNumber - _moveFrame->Number;
    if (delay < 0) {
        Grid::BugReporter().SendAutoReport("RecoveryDelay below 0", "RecoveryDelay = " + std::to_string(delay));
    }
    // Delays are kept within 0 to 255. A target added 300 frames after the start is stored with
    // 255, and a negative delay is reported above and stored as 0.
    _way.Add(_moveTarget.Positon, Clamp(delay, 0, longestDelay), _moveTarget.IsFastMotion);
    // A fifth place pushes out the oldest, so the latest ones and the present target remain.
    while (_way.RecoveryPoints.size() > mostPlaces) {
        _way.PopFront();
    }
}

void PluginAgent::HoldSecondHitFrame(const GameFrame& frame, int32_t frameNumber)
{
    const PlayerFrame& opponent = Opponent(frame);
    _secondHitFrame = HeldFrame{{}, frameNumber};
    RecordBinaryWriter(std::span<uint8_t>(_secondHitFrame->Bytes)).Write(frame);
    _secondOpponentPosition = opponent.Position;
    const MovePositionedAction& target = opponent.ActionPoints.ExecutedMovePoint;
    // An opponent without a target is taken to stay where he stands.
    _secondOpponentTarget = target.IsExist ? target.Positon : opponent.Position;
}

TennisActionExt PluginAgent::MakeMove(float distance, Kestrune::BoostType boost) const
{
    TennisAction move;
    move.ActionType = ActionsType::SetMovePoint;
    move.Position = _moveTarget.Positon;
    move.IsBottomPlayer = _isBottom;
    move.IsFastMotion = _moveTarget.IsFastMotion;
    // The last place on the way is the target itself, which the action already holds as its
    // position.
    return TennisActionExt::Move(move, _moveStamina, distance, _way.WithoutLastElement(), _isOppServeGame, boost);
}

TennisActionExt PluginAgent::MakeServe(const PlayerFrame& own, bool isSecondServe) const
{
    const ShotPositionedAction& hit = own.ActionPoints.ExecutedPlannedHitPoint;
    TennisAction serve;
    serve.ActionType = ActionsType::SetHitPoint;
    serve.ShotType = ShotTypes::Serve;
    serve.Position = hit.Positon;
    serve.IsBottomPlayer = _isBottom;
    // Power may go up to 1.2, precision up to 1. A power of 1.3 is taught as 1.2, and for the
    // bottom player the difference is reported.
    serve.Power = Clamp(hit.OriginalPower, 0.0f, 1.2f);
    serve.Precision = Clamp01(hit.Precision);
    serve.ShotTiming = hit.ShotTiming;
    if (_isBottom &&
        !(Approximately(serve.Power, hit.OriginalPower) && Approximately(serve.Precision, hit.Precision))) {
        Grid::BugReporter().SendAutoReport(
            Format("serve power {0:F2} or precision {1:F2} got clamped!", hit.OriginalPower, hit.Precision));
    }
    return TennisActionExt::Serve(serve, _moveTarget.Positon, isSecondServe, _way.WithoutLastElement(), own.BoostType);
}

TennisActionExt PluginAgent::MakeShot(const PlayerFrame& own) const
{
    const ShotPositionedAction& hit = own.ActionPoints.ExecutedPlannedHitPoint;
    TennisAction shot;
    shot.ActionType = ActionsType::SetHitPoint;
    // Difficult is not taught as a type of shot; it goes in as None.
    shot.ShotType = hit.ShotType == ShotTypes::Difficult ? ShotTypes::None : hit.ShotType;
    shot.Position = hit.Positon;
    shot.IsBottomPlayer = _isBottom;
    shot.ShotTiming = hit.ShotTiming;
    // Judged by the state one step earlier, as the hit may have changed the present one. Activated
    // sets both flags, ReadyToUse just the second, and other states neither.
    bool isActive = _previousPowerState == PowerShotStates::Activated;
    return TennisActionExt::Shot(shot, isActive, isActive || _previousPowerState == PowerShotStates::ReadyToUse,
                                 Distance(hit.Positon, _opponentPosition), own.BoostType);
}

void PluginAgent::Teach(const HeldFrame& seen, const TennisActionExt& action)
{
    std::array<uint8_t, 256> bytes;
    RecordBinaryWriter writer{std::span<uint8_t>(bytes)};
    // The action may fill less than the buffer. The library gets the written length, so the unset
    // rest is not read.
    writer.Write(action);
    // Listeners hear of it before the library does, and twice for a shot that is also taught with
    // its second frame.
    Learned_E.Invoke(action.Action.Position);
    // The number is that of the held frame, so the library sees when the decision was made and not
    // when it was carried out.
    LearnAction(_agentId, seen.Bytes.data(), static_cast<uint32_t>(seen.Bytes.size()), bytes.data(),
                static_cast<uint32_t>(writer.Length()), "@", seen.Number);
}

} // namespace Orvanne::Kestrune
