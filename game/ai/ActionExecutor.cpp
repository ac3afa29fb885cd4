/*
 * Turns a decision into a queue of timed steps and hands them out one at a time. Reset empties the
 * queue, lets Expand and Walk refill it, then corrects the delays of a move; Execute compares the
 * front step with the frames passed since Reset and returns it once it is due. Both rely on the
 * game state stored at the decision: when the player's state changes, whatever is left is dropped.
 * Execute also notes the frame of the player's own stroke for a later Reset, so it has to run even
 * while nothing is queued.
 */
#include "game/ai/ActionExecutor.h"

#include "game/core/Grid.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

bool IsBottomPlayer(const PlayerFrame& player)
{
    // The sides of the net are told apart by the sign of z; exactly 0 counts as the top side.
    return player.Position.z < 0.0f;
}

TennisAction MoveTo(Vector3 target, bool isBottom, bool isFast = false)
{
    TennisAction move;
    move.ActionType = ActionsType::SetMovePoint;
    move.Position = target;
    move.IsBottomPlayer = isBottom;
    move.IsFastMotion = isFast;
    return move;
}

} // namespace

void ActionExecutor::Clear()
{
    _queue.clear();
    _isExecuting = false;
    _previousState = GameStates::NotInGame;
}

void ActionExecutor::Reset(TennisActionExt action, const PlayerFrame& player, const PlayerFrame& opponent,
                           int32_t frameNumber, int32_t delay)
{
    constexpr int32_t usualShot = 25; // steps from the stroke to the first one home
    _queue.clear();
    _isExecuting = true;
    // Execute compares against this state, so it must be the state the decision was made in, or
    // the first call would throw the queue away.
    _previousState = player.GameState;
    _startFrame = frameNumber;
    Expand(action, player, opponent);

    // Only plain moves have their delays corrected. A serve also walks first, but its main action
    // is a hit, so it leaves here.
    if (action.Action.ActionType != ActionsType::SetMovePoint || _queue.empty()) {
        return;
    }
    if (opponent.GameState == GameStates::PrepareReturnShot) {
        // The swing has taken some of the time already.
        int32_t& first = _queue.front().Delay;
        // The delay shrinks only once more than 25 frames have passed since the stroke, and it
        // never grows. With a delay of 30, a stroke 10 frames ago gives 45, cut to 30; one 40
        // frames ago gives 15.
        first = Clamp(first - (frameNumber - _lastShotFrame) + usualShot, 0, first);
    }
    if (player.GameState == GameStates::RecoveryMovement) {
        for (Step& step : _queue) {
            step.Delay += delay;
        }
    }
}

// The branches are tried in order and the first match wins, so a powered serve is queued as a
// serve, without the activation step. It may queue nothing, for instance for DoNothing; the
// executor still counts as busy until the state changes.
void ActionExecutor::Expand(TennisActionExt& action, const PlayerFrame& player, const PlayerFrame& opponent)
{
    constexpr float weakestServe = 0.5f;
    constexpr float hardestServe = 1.2f;
    GameStates state = player.GameState;
    TennisAction& main = action.Action;
    bool isFound = main.ActionType != ActionsType::ActionNotFound;
    bool isReturning = state == GameStates::PrepareReturnServe || state == GameStates::PrepareReturnShot;
    if (state == GameStates::ServePreparation && _config.UseForcedServes && !isFound) {
        Queue(AutomaticServe(player));
    } else if (action.IsServe()) {
        main.ShotTiming = TimingState::None;
        if (main.Power < weakestServe || main.Power > hardestServe) {
            // Power outside 0.5 to 1.2 becomes 1.2 from either side: 0.4 is raised to the hardest
            // serve, not to the weakest.
            main.Power = hardestServe;
        }
        Walk(action, MoveTo(action.ServePosition, main.IsBottomPlayer), state);
        // The delay of 0 does not let the serve overtake the walk, since Execute looks at the
        // front of the queue alone.
        Queue(main);
    } else if (action.IsPowered && player.PowerShotState == PowerShotStates::ReadyToUse) {
        TennisAction power;
        power.ActionType = ActionsType::ActivatePowerShot;
        power.Position = action.ServePosition;
        power.IsBottomPlayer = main.IsBottomPlayer;
        // Both steps are due at once, but Execute returns one per call, so the stroke follows the
        // activation on the next call.
        Queue(power);
        Queue(main);
    } else if (isReturning && _config.UseForcedShots && !isFound) {
        Queue(FallbackShot(player, opponent));
    } else if (state == GameStates::RecoveryMovement && _config.UseForcedMoves && !isFound) {
        const CourtAreas& court = *CourtAreas::Current();
        bool isBottom = IsBottomPlayer(player);
        Queue(MoveTo((isBottom ? court.BottomSideCenterPoint : court.TopSideCenterPoint).Position(), isBottom));
    } else if (main.ActionType == ActionsType::SetMovePoint) {
        Walk(action, main, state);
    } else if (isFound && main.ActionType != ActionsType::DoNothing) {
        Queue(main);
    }
}

// The list of delays can be one longer than the list of places: the last entry belongs to the
// final target. Without any delays the target is due at once.
void ActionExecutor::Walk(const TennisActionExt& action, const TennisAction& last, GameStates state)
{
    const TennisActionExt::MidRecoveryPointsType& way = action.MidRecoveryPoints;
    std::vector<int32_t> delays = way.RecoveryDelays;
    if (state == GameStates::PrepareReceiveServe &&
        std::all_of(delays.begin(), delays.end(), [](int d) { return d == 0; })) {
        for (int32_t& delay : delays) {
            delay = _random.Range(10, 61); // nobody knows at once where to stand
        }
    }
    // The shortest of the three lists decides, so no index runs past an end. With midpoints
    // disabled the target still keeps the last delay.
    size_t places = _config.DisableRecoveryMidpoints
                        ? 0
                        : std::min({way.RecoveryPoints.size(), way.FastMotionFlags.size(), delays.size()});
    for (size_t i = 0; i < places; ++i) {
        // The delays need not rise. If the first is 40 and the second 15, the second step waits
        // behind the first and comes out one call after it.
        Queue(MoveTo(way.RecoveryPoints[i], last.IsBottomPlayer, way.FastMotionFlags[i]), delays[i]);
    }
    Queue(last, delays.empty() ? 0 : delays.back());
}

TennisAction ActionExecutor::AutomaticServe(const PlayerFrame& player)
{
    constexpr int tries = 50;
    PlayerCourtSides side = IsBottomPlayer(player) ? PlayerCourtSides::BottomPlayer : PlayerCourtSides::TopPlayer;
    const Area& box = Grid::JDG()->GetTargetShotArea(side, true);
    TennisAction serve;
    serve.ActionType = ActionsType::SetHitPoint;
    serve.ShotType = ShotTypes::Serve;
    serve.IsBottomPlayer = IsBottom(side);
    serve.Power = serve.Precision = 0.5f;
    serve.ShotTiming = TimingState::Late;
    for (int i = 0; i < tries; ++i) {
        serve.Position = CourtAreas::Current()->GetRandomHitPosition(Invert(side), HitPoint::HitPoints::ServePoint);
        if (box.Contains(serve.Position)) {
            return serve;
        }
    }
    // If all 50 random points miss the box, its centre is used, so the loop is bounded and the
    // serve still has a target inside.
    serve.Position = box.GetAreaBoxCenterPoint();
    return serve;
}

TennisAction ActionExecutor::FallbackShot(const PlayerFrame& player, const PlayerFrame& opponent)
{
    const CourtAreas& court = *CourtAreas::Current();
    bool isBottom = IsBottomPlayer(player);
    TennisAction shot;
    shot.ActionType = ActionsType::SetHitPoint;
    shot.IsBottomPlayer = isBottom;
    if (IsDynamicShotActionFallback) {
        bool isOpponentRight = opponent.Position.x > 0.0f;
        const SceneTransform& left = isBottom ? court.TopLeftShotPoint : court.BottomLeftShotPoint;
        const SceneTransform& right = isBottom ? court.TopRightShotPoint : court.BottomRightShotPoint;
        shot.Position = (isOpponentRight ? left : right).Position();
    } else {
        constexpr Vector3 safe{1.5f, 0.0f, 8.5f};
        float side = _random.Range(0, 2) == 0 ? 1.0f : -1.0f;
        float forward = isBottom ? 1.0f : -1.0f;
        // Mirrored for the top side: a bottom player aims at z 8.5 and x 1.5 or -1.5, a top player
        // at z -8.5.
        shot.Position = {safe.x * side * forward, 0.0f, safe.z * forward};
    }
    return shot;
}

std::optional<TennisAction> ActionExecutor::Execute(const PlayerFrame& player, int32_t frameNumber)
{
    constexpr float noMove = 0.3f;
    // Only the change into Shot counts, so the frame stays that of the first step of the stroke.
    if (_previousState != GameStates::Shot && player.GameState == GameStates::Shot) {
        _lastShotFrame = frameNumber;
    }
    if (!_isExecuting || player.GameState != _previousState) {
        Clear();
    }
    _previousState = player.GameState;
    // Moves that end within 0.3 of the player are skipped in the same call, so the step behind
    // them is not held up if it is due too.
    while (!_queue.empty() && frameNumber - _startFrame >= _queue.front().Delay) {
        TennisAction action = _queue.front().Action;
        _queue.pop_front();
        action.FrameNumber = frameNumber;
        if (action.ActionType != ActionsType::SetMovePoint || Distance(action.Position, player.Position) > noMove) {
            return action;
        }
    }
    return std::nullopt;
}

} // namespace Orvanne::Kestrune
