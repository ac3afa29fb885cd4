/*
 * Writes down a match as it is played, in lists of one record: key points for each step, actions
 * of the players, touches, hints and serves. The constructor subscribes to the events of the
 * match, and each handler adds an entry stamped with the current frame. Serves and goals are noted
 * in any case, the players' input only in a full record. Some entries are corrected later: a move
 * by the action that is carried out, a serve by its strike, and the last serve by its goal.
 * SelectHighlights thins out the rated serves at the end of the match.
 */
#include "game/replay/ActionRecordController.h"

#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "game/cameras/CameraController.h"
#include "game/core/Grid.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/BoostInstance.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/input/Court.h"
#include "game/match/input/JoystickCommands.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/ServeStatisticsData.h"
#include "game/replay/ActionReplayController.h"
#include "game/replay/GameRecorder.h"
#include "game/steps/FixedStepRoutinesHandler.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

Character& Existing(Character* character)
{
    // Checked while the members are initialized, before anything is subscribed, so a missing
    // player leaves no handler behind.
    if (!character) {
        throw std::invalid_argument("Null Characters Pass To Action Replay Controller");
    }
    return *character;
}

Vector3 OnCourt(Vector3 position)
{
    return CourtAreas::Current()->NormalizePosition(position);
}

/// These follow from what the player holds. A serve doesn't: it has its own game.
bool IsByGamepad(ShotTypes shot, ShotInputType input)
{
    return shot != ShotTypes::Serve && (input == ShotInputType::Controller || input == ShotInputType::ControllerSwipe);
}

} // namespace

// The frame comes by reference because the count goes on outside: entries must get the number of
// their own moment. Both players must outlive this object.
ActionRecordController::ActionRecordController(GameRecorder& recorder, std::shared_ptr<Record> record,
                                               Character* bottom, Character* top, const int32_t& frame)
    : _recorder(recorder), _record(std::move(record)), _bottom(Existing(bottom)), _top(Existing(top)), _frame(frame)
{
    // The handlers capture this object, so their subscriptions are kept in a member and not
    // dropped here.
    auto follow = [this](auto& event, auto handler) { _subscriptions.push_back(event.Add(std::move(handler))); };
    follow(CharacterGameBehaviour::HitBall_E, [this](const auto& args) { OnHitBall(args); });
    follow(Judge::NewServeStarted, [this](const auto& args) { OnNewServe(args); });
    follow(Judge::GoalScored, [this](const auto& args) { OnGoal(args); });
    // What follows is needed only to play the input again; a smaller record keeps hits, serves and
    // goals.
    if (!IsFull()) {
        return;
    }
    follow(CharacterCommander::SetMovePointCommand_E, [this](const auto& args) { OnMoveCommand(args); });
    for (Character* player : {&_bottom, &_top}) {
        follow(player->ExecutingAction_E, [this](const TennisAction& action) { OnExecutingAction(action); });
    }
    follow(CharacterGameBehaviour::SetHitPoint_E, [this](const auto& args) { OnSetHitPoint(args); });
    follow(CharacterGameBehaviour::ShotAimed_E,
           [this](const ShotPoint& point, PlayerCourtSides side) { AddShot(ActionsType::AimShot, side, point); });
    follow(PlayerInputCharacterCommander::ShotTypeDrawn_E, [this](ShotTypes type) {
        Add(ActionsType::ChangeShotType, PlayerCourtSides::BottomPlayer).ShotType = type;
    });
    follow(CharacterGameBehaviour::StrikePrepared_E, [this](const auto& strike) { OnStrikePrepared(strike); });
    follow(CharacterGameBehaviour::ServeToss_E, [this](const ServeTossEventArgs& args) {
        if (args.IsTossStart) {
            Add(ActionsType::ServeToss, args.CourtSide);
        }
    });
    follow(PowerShotController::PowerShotState_E, [this](const PowerShotStateEventArgs& args) {
        if (args.State == PowerShotStates::Activated) {
            Add(ActionsType::ActivatePowerShot, args.CourtSide);
        }
    });
    follow(JoystickCommands::Held_E, [this](const HeldGamepad& held) {
        // ShotType carries a number of another kind here, as it does for commanders, boosts and
        // cameras below. Whoever reads it must look at the ActionType first.
        Add(ActionsType::Gamepad, PlayerCourtSides::BottomPlayer).ShotType = static_cast<ShotTypes>(held.Pack());
    });
    // The opponent knows by it that a serve comes, in the next step: so what happens between two belongs to the one
    // before.
    auto noteServeGame = [this] {
        // The condition counts as 1 or 0: between two steps, frame 120 is noted as 119, while
        // within a step it stays 120.
        Add(ActionsType::ServeGame, PlayerCourtSides::BottomPlayer).FrameNumber -= !Time::IsInFixedStep();
    };
    follow(ServeGame::MiniGameStarted, noteServeGame);
    follow(CharacterGameBehaviour::AutoServeIterator, [noteServeGame](int seconds) {
        // The countdown calls once for each number; only one of them may be noted as the start.
        if (seconds == 1) {
            noteServeGame();
        }
    });
    auto noteCommander = [this](PlayerCourtSides side, CommanderTypes commander) {
        if (IsBottom(side)) {
            // An action of type None stands for a change of commander, and is noted only for the
            // bottom player.
            Add(ActionsType::None, side).ShotType = static_cast<ShotTypes>(commander);
        }
    };
    // Events tell only of changes. What already holds when the recording starts is therefore noted
    // once by hand: the commander here, the boost and the camera further down.
    noteCommander(PlayerCourtSides::BottomPlayer, _bottom.CommanderType());
    follow(Character::CommanderSet_E,
           [noteCommander](const auto& args) { noteCommander(args.CourtSide, args.NewCommanderType); });
    BoostManager& boosts = *_bottom.Object().Get<BoostManager>();
    auto noteBoost = [this](const std::shared_ptr<BoostInstance>& boost) {
        BoostType type = boost ? boost->BoostType() : BoostType::None;
        Add(ActionsType::SelectBoost, PlayerCourtSides::BottomPlayer).ShotType = static_cast<ShotTypes>(type);
    };
    noteBoost(boosts.Boost());
    follow(boosts.BoostSelected, noteBoost);
    // There may be no camera; then the first entry comes with the first change.
    if (const auto* camera = SceneObject::FindFirst<CameraController>()) {
        Add(ActionsType::CameraSwitch, PlayerCourtSides::BottomPlayer).ShotType =
            static_cast<ShotTypes>(camera->CurrentCameraType());
    }
    follow(CameraController::CameraChanged, [this](const CameraChangedEventArgs& args) {
        Add(ActionsType::CameraSwitch, PlayerCourtSides::BottomPlayer).ShotType =
            static_cast<ShotTypes>(args.CameraType);
    });
}

void ActionRecordController::RecordStep(const GameFrame& frame)
{
    AddKeyPoint(frame);
    // Touches are recorded at each step while fingers are down, and only where a court exists to
    // take them.
    if (const Court* court = IsFull() ? Court::Instance() : nullptr) {
        court->ForEachTouch([this](int pointer, const SwipeState& finger) {
            _record->TouchActions.push_back(
                _recorder.CreateTouch(pointer, finger.SwipeStartScreenPos, finger.IsSwipeStarted));
        });
    }
}

void ActionRecordController::AddKeyPoint(const GameFrame& frame)
{
    KeyPoint& point = _record->KeyPoints.emplace_back();
    point.FrameNumber = _frame;
    point.BottomPlayerPosition = frame.BottomPlayer.Position;
    point.TopPlayerPosition = frame.TopPlayer.Position;
    point.BottomCharatcerRotation.y = frame.BottomPlayer.Orientation; // everybody stands upright
    point.TopCharacterRotation.y = frame.TopPlayer.Orientation;
    // Stays so when there is no ball, and the ball's position then keeps its default.
    point.BallDisplayState = BallDisplayType::None;
    if (const Ball* ball = Grid::BM()->CurrentBall()) {
        point.BallPosition = OnCourt(ball->GetPositionWithOffset());
        point.BallDisplayState = ball->BallTrailAndStateType();
    }
    // Kept with each step, since the speed of time may change during play.
    point.TimeScaler = Time::TimeScale();
}

// What the players were told to do.

TennisAction& ActionRecordController::Add(ActionsType type, PlayerCourtSides side)
{
    // The reference points into the vector and holds only until the next action is added. Callers
    // must fill it in at once and not keep it.
    TennisAction& action = _record->TennisActions.emplace_back();
    action.ActionType = type;
    action.FrameNumber = _frame;
    action.IsBottomPlayer = IsBottom(side);
    return action;
}

void ActionRecordController::OnMoveCommand(const SetMovePointCommandEventArgs& args)
{
    if (args.IsSteered) {
        return; // what the player holds tells it
    }
    TennisAction& action = Add(ActionsType::SetMovePoint, args.CourtSide);
    action.Position = OnCourt(args.Position);
    action.IsFastMotion = args.IsFastMotion;
    // Told apart from a move that came with the new frame: this one was ordered later within the
    // same fixed step. The mark is kept in ShotType, which a move has no other use for.
    if (Time::IsInFixedStep() && !Grid::FixedStepRoutinesHandler()->IsNewFrame()) {
        action.ShotType = ActionReplayController::MoveFromRoutine;
    }
}

/// A boost may have sent him elsewhere after he had told of his move.
void ActionRecordController::OnExecutingAction(const TennisAction& action)
{
    if (action.ActionType == ActionsType::SetMovePoint && !_record->TennisActions.empty()) {
        TennisAction& move = _record->TennisActions.back();
        // Only the latest entry is corrected, and only if it is a move of this frame. A move that
        // was not recorded, as a steered one, thus doesn't change one from an earlier frame.
        if (move.ActionType == ActionsType::SetMovePoint && move.FrameNumber == _frame) {
            move.Position = OnCourt(action.Position);
            move.IsFastMotion = action.IsFastMotion;
        }
    }
}

void ActionRecordController::OnSetHitPoint(const SetHitPointEventArgs& args)
{
    // Left out are a point without a place, one that is already carried out, and one that follows
    // from the held gamepad, which has its own entries.
    if (!args.Position || args.IsExecuted || IsByGamepad(args.ShotType, args.ShotPoint->InputType)) {
        return;
    }
    // A serve gets its own type, by which OnStrikePrepared finds it again.
    bool isServe = args.ShotType == ShotTypes::Serve;
    AddShot(isServe ? ActionsType::SetServeHitPoint : ActionsType::SetHitPoint, args.ShotSourceCourtSide,
            *args.ShotPoint);
}

void ActionRecordController::AddShot(ActionsType type, PlayerCourtSides side, const ShotPoint& point)
{
    TennisAction& action = Add(type, side);
    // The planned place, not the one that the ball reaches in the end.
    action.Position = OnCourt(point.PlannedPosition);
    // What was asked for: what can be played follows from it again.
    action.ShotType = point.CommanderInputShotType;
    action.Power = point.Power;
    action.Precision = point.Precision;
    action.ShotCircleModifier = point.ShotCircleModifier;
    action.ShotTiming = point.ShotPointTiming;
}

/// A finger that is still on the screen aims on after the serve was planned: only this last target counts.
void ActionRecordController::OnStrikePrepared(const StrikeHitParameters& strike)
{
    const HitInfo& hit = *strike.HitInfo;
    if (hit.ShotType != ShotTypes::Serve) {
        return;
    }
    bool isBottom = IsBottom(hit.ShotFromCourtSide);
    // Searched from the end, so the newest plan of this side is found even if the other player has
    // acted since. Without one, nothing is changed.
    auto planned =
        std::find_if(_record->TennisActions.rbegin(), _record->TennisActions.rend(), [&](const TennisAction& action) {
            return action.IsBottomPlayer == isBottom && action.ActionType == ActionsType::SetServeHitPoint;
        });
    if (planned != _record->TennisActions.rend()) {
        planned->Position = OnCourt(hit.ShotCirclePosition);
    }
}

void ActionRecordController::AddAssistantHint(const TennisAction& suggestion, int32_t type)
{
    if (!IsFull()) {
        return;
    }
    // The numbers go into the record as they are, beginning with 1; a new kind must not shift
    // them.
    enum
    {
        Shot = 1,
        Recovery,
        Serve
    };
    AssistantHintAction& hint = _record->AssistantActions.emplace_back();
    hint.ActionType = ActionsType::AssistantHint;
    hint.FrameNumber = _frame;
    hint.Suggestion = suggestion;
    hint.Suggestion.Position = OnCourt(suggestion.Position);
    // The move is asked first, because the shot type of a move says nothing about a shot.
    hint.HintState = suggestion.ActionType == ActionsType::SetMovePoint ? Recovery
                     : suggestion.ShotType == ShotTypes::Serve          ? Serve
                                                                        : Shot;
    hint.SuggestionType = type;
}

// Serves.

void ActionRecordController::OnHitBall(const HitBallEventArgs& args)
{
    // The mark goes to the last key point that was written. Before the first one there is nothing
    // to mark.
    if (args.IsServeHit && !_record->KeyPoints.empty()) {
        BallDisplayType& state = _record->KeyPoints.back().BallDisplayState;
        // Added as a bit, so what the state already says about the ball is kept.
        state = state | BallDisplayType::ServeEnd;
    }
}

void ActionRecordController::OnNewServe(const NewServeEventArgs& args)
{
    // Set even when no record is kept, so before the mode is asked.
    _isNewServe = true;
    if (_record->FormatMode == RecordFormatMode::Disabled) {
        return;
    }
    const RandomGenerator& random = Grid::GameplayRandomGenerator();
    JudgeTennisAction& serve = _record->JudgeTennisActions.emplace_back();
    serve.ActionType = ActionsType::NewServe;
    serve.FrameNumber = _frame;
    serve.BeforeNewServeJudgeState = args.BeforeNewServeJudgeState;
    serve.BeforeNewServeCharactersState = args.BeforeNewServeCharactersState;
    // Seed and iteration together fix the place in the row of random numbers, so a replay can draw
    // the same ones from this serve on.
    serve.Seed = random.Seed();
    serve.RandomGeneratorItteration = random.Iteration();
    serve.GoalReason = args.GoalReason;
    // The goal before this serve. If the last point ended at frame 900, this entry gets 900 here,
    // and its own end only when OnGoal comes.
    serve.GoalFrame = _lastGoalFrame;
    serve.Category = ServeCategory::Common;
}

void ActionRecordController::OnGoal(const GoalEventArgs& args)
{
    _lastGoalFrame = _frame;
    if (!_record->JudgeTennisActions.empty()) {
        // A goal belongs to the serve that was begun last. Without one only the frame is
        // remembered, for the next serve.
        JudgeTennisAction& serve = _record->JudgeTennisActions.back();
        serve.ServeFinalGoalFrame = _lastGoalFrame;
        serve.ServeFinalScore = ScoreFullSerializable(args.Score);
        serve.Statistics = args.ServeStatistics;
    }
}

// Leaves at most three highlights among all serves but the last, and makes the others common. It
// finds the rating that is just good enough, then goes through the serves in their order.
void ActionRecordController::SelectHighlights()
{
    constexpr size_t most = 3;
    std::vector<JudgeTennisAction>& serves = _record->JudgeTennisActions;
    // Before the end of the match more serves may follow, and with three or fewer there is nothing
    // to choose.
    if (!Grid::JDG()->IsMatchEndTransition() || serves.size() <= most) {
        return;
    }
    // The last point stays whatever it is.
    std::span<JudgeTennisAction> candidates(serves.data(), serves.size() - 1);
    std::vector<int32_t> ratings;
    for (const JudgeTennisAction& serve : candidates) {
        // Without statistics there is no rating to compare.
        if (serve.Category == ServeCategory::MatchHighlight && serve.Statistics) {
            ratings.push_back(serve.Statistics->HighlightRaiting);
        }
    }
    // Three or fewer rated ones all stay, and no category is touched.
    if (ratings.size() <= most) {
        return;
    }
    std::sort(ratings.begin(), ratings.end());
    // The third from the top after sorting: of 2, 4, 6 and 9 it is the one at index 1, so 4, and
    // the 2 drops out. The test above keeps the index from falling below 0.
    int32_t threshold = ratings[ratings.size() - most];
    size_t kept = 0;
    for (JudgeTennisAction& serve : candidates) {
        if (serve.Category != ServeCategory::MatchHighlight) {
            continue;
        }
        // Several may share the rating of the threshold, so the count holds the limit of three.
        // Once the choice has come this far, a highlight without statistics becomes common too.
        if (serve.Statistics && kept < most && serve.Statistics->HighlightRaiting >= threshold) {
            ++kept;
        } else {
            serve.Category = ServeCategory::Common;
        }
    }
}

} // namespace Orvanne::Kestrune
