#include "game/ai/PluginAgent.h"

#include "agent/LearningAgent.h"
#include "engine/runtime/Time.h"
#include "game/ai/AgentCrashDiagnostics.h"
#include "game/ai/OpponentReductions.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/replay/format/RecordBinaryReader.h"
#include "game/replay/format/RecordBinaryWriter.h"

#include <chrono>

namespace Orvanne::Kestrune {

TennisActionExt PluginAgent::Ask(const GameFrame& frame, int32_t frameNumber)
{
    constexpr size_t longestAnswer = 1024;
    FrameBytes bytes;
    RecordBinaryWriter(std::span<uint8_t>(bytes)).Write(frame);
    std::array<uint8_t, longestAnswer> answer;
    TennisActionExt action = TennisActionExt::Empty();
    if (GetAction(_agentId, bytes.data(), static_cast<uint32_t>(bytes.size()), answer.data(), frameNumber) == 0) {
        AgentCrashDiagnostics::OnAgentError(frame, bytes);
        return action;
    }
    RecordBinaryReader(answer).Read(action);
    return action;
}

std::optional<TennisAction> PluginAgent::OnNextFrame_Acting(const GameFrame& frame, int32_t frameNumber,
                                                            const OpponentReductions& reductions)
{
    Track(frame, frameNumber);
    const PlayerFrame& own = Own(frame);
    const PlayerFrame& opponent = Opponent(frame);
    bool isPreparingServe = IsAnyPreparingServe(frame);
    if (isPreparingServe && !_wasServePreparationActing) {
        _executor.Clear();
    }
    _wasServePreparationActing = isPreparingServe;

    std::optional<TennisAction> due = _executor.Execute(own, frameNumber);
    if (due && due->IsServeHitPoint()) {
        // The receiver may have moved since.
        SetAllowMoveOnServeMode(_agentId, false);
        TennisActionExt serve = Ask(frame, frameNumber);
        SetAllowMoveOnServeMode(_agentId, true);
        if (serve.IsServe()) {
            due = serve.Action;
        }
    }

    constexpr float realMove = 0.4f;
    const MovePositionedAction& opponentMove = opponent.ActionPoints.ExecutedMovePoint;
    bool isAwaitingServe = own.GameState == GameStates::PrepareReceiveServe;
    bool isHalfWay = HasBallPassedSecondHitPoint(frame);
    bool hasPassedHalf = isHalfWay && !std::exchange(_wasSecondHitPoint, isHalfWay);
    _wasSecondHitPoint = isHalfWay;
    bool isServerMoving =
        isAwaitingServe && opponentMove.IsRealNew() && Distance(opponentMove.Positon, opponent.Position) >= realMove;
    if (hasPassedHalf || isServerMoving) {
        _executor.Clear();
    }
    if (_hasServeGameStarted) {
        AnswerServeGame(frame, frameNumber);
        return due;
    }
    bool isDeciding = own.GameState == GameStates::ServePreparation || own.GameState == GameStates::RecoveryMovement ||
                      own.GameState == GameStates::PrepareReturnShot ||
                      own.GameState == GameStates::PrepareReturnServe || isServerMoving ||
                      (isAwaitingServe && _isStateNew);
    if (!isDeciding || _executor.IsInitialized()) {
        return due;
    }

    auto start = std::chrono::steady_clock::now();
    TennisActionExt action = Ask(frame, frameNumber);
    auto time = std::chrono::steady_clock::now() - start;
    _agentStats.OnAgentDecidedAction(std::chrono::duration_cast<std::chrono::milliseconds>(time).count());
    if (hasPassedHalf) {
        action.Action.ShotCircleModifier = ShotCircleModifierType::UsePreviousShotCircle;
    }
    if (isAwaitingServe) {
        action = OverrideOnOppServeMove(std::move(action), frame, true);
    }
    int32_t delay = own.GameState == GameStates::RecoveryMovement ? reductions.CalcRecoveryDelay() : 0;
    _executor.Reset(std::move(action), own, opponent, frameNumber, delay);
    return due;
}

void PluginAgent::AnswerServeGame(const GameFrame& frame, int32_t frameNumber)
{
    // As it will be in a moment.
    GameFrame serving = frame;
    (_isBottom ? serving.TopPlayer : serving.BottomPlayer).GameState = GameStates::Serve;
    TennisActionExt action = Ask(serving, frameNumber);
    _hasServeGameStarted = false;
    _executor.Reset(OverrideOnOppServeMove(std::move(action), frame, false), Own(frame), Opponent(frame), frameNumber,
                    0);
}

/// Who has had an ace, or just so, stands somewhere else than always.
TennisActionExt PluginAgent::OverrideOnOppServeMove(TennisActionExt action, const GameFrame& frame, bool isOnMove)
{
    constexpr std::array<Vector3, 5> places = {{{4.17f, 0.0f, 12.82f},
                                                {4.71f, 0.0f, 13.23f},
                                                {3.56f, 0.0f, 13.57f},
                                                {3.69f, 0.0f, 13.98f},
                                                {4.44f, 0.0f, 13.93f}}};
    constexpr Vector3 usual{3.0f, 0.0f, 13.2f};
    constexpr int goodPlayer = 1000;
    float side = Own(frame).Position.x < 0.0f ? -1.0f : 1.0f;
    float halfSecond = 0.5f / Time::FixedDeltaTime();
    auto delay =
        static_cast<int32_t>(isOnMove ? _random.Range(halfSecond, 3.0f * halfSecond) : _random.Range(0.0f, halfSecond));
    int roll = _random.Range(0, 100);
    bool isChosen = _hasMetAce ? roll < (isOnMove ? 31 : 100) : roll < (isOnMove ? 16 : 51);

    const PlayerData* top = Grid::JDG()->GetPlayer(PlayerCourtSides::TopPlayer)->Profile();
    bool isUsual = Distance(action.Action.Position, {usual.x * side, usual.y, usual.z}) < 1.0f;
    if (!isChosen || !isUsual || !top || top->EloRating <= goodPlayer || (!isOnMove && action.IsOppServeGame) ||
        std::fabs(Opponent(frame).Position.x) <= 2.0f) {
        return action;
    }
    Vector3 place = places[_random.Range(0, static_cast<int>(places.size()))];
    TennisAction move;
    move.ActionType = ActionsType::SetMovePoint;
    move.Position.x = side * place.x + _random.Range(-0.25f, 0.25f);
    move.Position.z = place.z + _random.Range(-0.25f, 0.25f);
    move.IsBottomPlayer = _isBottom;
    TennisActionExt::MidRecoveryPointsType way;
    way.RecoveryDelays = {delay};
    return TennisActionExt::Move(move, 0.0f, 0.0f, std::move(way), true, BoostType::None);
}

} // namespace Orvanne::Kestrune
