/*
 * Drives both characters of a match from the commands in a record. PlayFrame takes a step's number
 * and hands out what the record holds for it: serves first, then character commands, then hints
 * and touches, which go out as events. Serve hits and moves marked as coming from a routine wait
 * in the queue of fixed step routines, so that they act later in the step than the others. The
 * running match reports back through two subscriptions: a hit starts the wait for that side's next
 * recovery move, and a goal is compared with the next recorded serve, to which playback jumps if
 * they disagree.
 */
#include "game/replay/ActionReplayController.h"

#include "engine/data/Format.h"
#include "engine/graphics/Screen.h"
#include "engine/runtime/SceneObject.h"
#include "game/cameras/CameraController.h"
#include "game/core/Grid.h"
#include "game/core/IBugReportService.h"
#include "game/core/RandomGenerator.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/HitInfo.h"
#include "game/match/characters/PowerShotController.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/JoystickCommands.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"
#include "game/steps/FixedStepRoutinesHandler.h"
#include "game/steps/FixedYieldInstruction.h"

#include <algorithm>
#include <stdexcept>

namespace Orvanne::Kestrune {

namespace {

// A move needs no kind of shot, so its ShotType is free to carry this mark. Both fields are
// compared, because the same value in a hit point is an ordinary topspin.
bool IsMoveFromRoutine(const TennisAction& action)
{
    return action.ActionType == ActionsType::SetMovePoint && action.ShotType == ActionReplayController::MoveFromRoutine;
}

} // namespace

// The initialisers run in the order of the members: _record is filled before the settings are
// parsed from it, while the parameter has already been moved from. The commander types are read
// here because the body replaces them with None, and the destructor needs the old ones.
ActionReplayController::ActionReplayController(GameRecorder& recorder, std::shared_ptr<const Record> record,
                                               Character& bottom, Character& top)
    : _recorder(recorder), _record(std::move(record)), _bottom(bottom), _top(top),
      _commanders(DevelopmentMenuSettings::Parse(_record->DevelopmentMenuSettings).AISettingsState),
      _bottomCommander(bottom.CommanderType()), _topCommander(top.CommanderType())
{
    bottom.SetCommander(CommanderTypes::None);
    top.SetCommander(CommanderTypes::None);
    _hits = CharacterGameBehaviour::HitBall_E.Add([this](const HitBallEventArgs& args) { OnHitBall(args); });
    _goals = Judge::GoalScored.Add([this](const GoalEventArgs& args) { OnGoal(args); });
}

ActionReplayController::~ActionReplayController()
{
    // The characters can be gone before this object is. The commanders are given back if both are
    // still there; with one missing, neither is touched.
    if (_bottom && _top) {
        _bottom->SetCommander(_bottomCommander);
        _top->SetCommander(_topCommander);
    }
}

void ActionReplayController::PlayFrame(int32_t frame)
{
    if (frame < 0) {
        throw std::out_of_range("Incorrect Frame Number");
    }
    // A serve comes first: it ends whatever was going on.
    for (const JudgeTennisAction& serve : RecordUtils::At(_record->JudgeTennisActions, frame)) {
        ApplyJudgeAction(serve, false);
    }
    for (const TennisAction& action : RecordUtils::At(_record->TennisActions, frame)) {
        // Here the ShotType is the number of a commander, not a shot. From this action on,
        // CommanderOf answers with it for the bottom player, also for the remaining actions of
        // this step.
        if (action.ActionType == ActionsType::None) {
            _commanders.BottomPlayerSettings.CommanderType = static_cast<CommanderTypes>(action.ShotType);
        }
        bool isRecovery = IsMoveFromRoutine(action);
        // The routine started by the side's last hit is waiting for this very move, and applying
        // it here as well would do it twice. If none is running, as when no hit of that side has
        // been seen, the move is queued below.
        if (isRecovery && (action.IsBottomPlayer ? _bottomRecovery : _topRecovery).IsRunning()) {
            continue; // its own routine does it
        }
        if (isRecovery || action.ActionType == ActionsType::SetServeHitPoint) {
            // The commander is settled now, so a change later in this loop doesn't reach a command
            // that is already queued.
            Grid::FixedStepRoutinesHandler()->StartFixedRoutine(ApplyInTurn(action, CommanderOf(action)));
        } else {
            if (action.ActionType == ActionsType::SetHitPoint && !action.IsBottomPlayer && !Grid::JDG()->IsServing()) {
                AskForHelpAgain({ReductionType::ForcedOut, ReductionType::ForcedClose});
            }
            ApplyCharacterAction(action, CommanderOf(action));
        }
    }
    for (const AssistantHintAction& hint : RecordUtils::At(_record->AssistantActions, frame)) {
        AssistantHint_E.Invoke(hint);
    }
    for (TouchAction touch : RecordUtils::At(_record->TouchActions, frame)) {
        // The middle of the picture stays its middle, however wide it is.
        float aspect = Screen::Aspect();
        // Measured from the middle in picture heights, the place stays the same. Recorded at an
        // aspect of 1.5 and shown at 2.0, x = 1 becomes (2 + 1.5) / 4 = 0.875, x = 0 becomes 0.125
        // and 0.5 stays 0.5. On a narrower picture the result can leave the range from 0 to 1: at
        // 1.0 the same x = 1 gives 1.25.
        touch.ViewportPosition.x =
            (aspect + (2.0f * touch.ViewportPosition.x - 1.0f) * _record->ScreenAspectRatio) / (2.0f * aspect);
        Touch_E.Invoke(touch);
    }
}

void ActionReplayController::Correct(const FrameRecordDiff& error, const GameFrame& recorded)
{
    // Recorded positions are relative to the centre of the court, so it is added back. What has an
    // error of zero is left where it is.
    Vector3 centre = CourtAreas::Current()->CourtCenterPoint.Position();
    const Judge& judge = *Grid::JDG();
    if (error.BottopCharacterPositionError > 0.0f) {
        judge.BottomPlayer()->RootTransform().SetPosition(centre + recorded.BottomPlayer.Position);
    }
    if (error.TopCharacterPositionError > 0.0f) {
        judge.TopPlayer()->RootTransform().SetPosition(centre + recorded.TopPlayer.Position);
    }
    if (Ball* ball = Grid::BM()->CurrentBall(); ball && error.BallPositionError > 0.0f) {
        ball->Transform().SetPosition(centre + recorded.Ball.Position);
    }
}

/// Who waits for his moment comes after all who began to wait before: what they have changed in this step, he finds so.
Routine ActionReplayController::ApplyInTurn(TennisAction action, CommanderTypes commander)
{
    // The parameters are taken by value because the loop that started this has moved on by the
    // time it resumes.
    co_await NextFixedStep();
    ApplyCharacterAction(action, commander);
}

/// The kinds of hidden help take turns. What an opponent asked for as he chose his actions is in them, but his slower
/// start towards the ball is decided anew, and must find its turn.
void ActionReplayController::AskForHelpAgain(std::initializer_list<ReductionType> kinds)
{
    GameplayDifficultyTunningController& help = Grid::JDG()->GameplayDifficultytunningController();
    for (ReductionType kind : kinds) {
        // The answer decides whether the next kind is asked: of ForcedOut and ForcedClose, a yes
        // to the first leaves the second unasked.
        if (help.CanUseReduction(kind)) {
            return;
        }
    }
}

/// Who plans his way back as he hits has an earlier turn in its step than whatever happened since, such as a point's
/// end.
void ActionReplayController::OnHitBall(const HitBallEventArgs& args)
{
    if (IsTop(args.ShotFromSide)) {
        AskForHelpAgain({ReductionType::Recovery});
    }
    (IsBottom(args.ShotFromSide) ? _bottomRecovery : _topRecovery).Start(ApplyNextMove(args.ShotFromSide));
}

// Counterpart of the skip in PlayFrame: while this runs, it alone is responsible for the side's
// recovery move. After a hit at step 100 with the next such move at 112, it waits until the
// counter reads 112 and applies the move there. With no such move left it ends at once.
Routine ActionReplayController::ApplyNextMove(PlayerCourtSides side)
{
    const std::vector<TennisAction>& actions = _record->TennisActions;
    // The iterator is kept across the waits below, so the list must not change during playback.
    auto move = std::find_if(RecordUtils::FirstFrom(actions, _recorder.CurrentFrameNumber()), actions.end(),
                             [side](const TennisAction& action) {
                                 return IsMoveFromRoutine(action) && action.IsBottomPlayer == IsBottom(side);
                             });
    if (move == actions.end()) {
        co_return;
    }
    while (_recorder.CurrentFrameNumber() < move->FrameNumber) {
        co_await NextFixedStep();
    }
    // The counter can jump past the move, as when OnGoal sets it to the next serve. A move for
    // step 112 is then dropped at step 300 instead of being applied to another point.
    if (_recorder.CurrentFrameNumber() == move->FrameNumber) {
        ApplyCharacterAction(*move, CommanderOf(*move));
    }
}

CommanderTypes ActionReplayController::CommanderOf(const TennisAction& action) const
{
    return (action.IsBottomPlayer ? _commanders.BottomPlayerSettings : _commanders.TopPlayerSettings).CommanderType;
}

// Needs no recording, so drills can use it too, but a judge with both players must exist. ShotType
// means something different by kind: a shot, a camera, a boost or a packed gamepad.
void ActionReplayController::ApplyCharacterAction(const TennisAction& action, CommanderTypes commander)
{
    Judge& judge = *Grid::JDG();
    Character& character = *(action.IsBottomPlayer ? judge.BottomPlayer() : judge.TopPlayer());
    CharacterGameBehaviour& behaviour = character.GameBehaviour();
    Vector3 position = CourtAreas::Current()->CourtCenterPoint.Position() + action.Position;
    bool isHuman = commander == CommanderTypes::Human;
    // A finger times its shots; whoever serves for the player doesn't.
    ShotInputType input = !isHuman || action.ShotTiming == TimingState::None ? ShotInputType::Auto
                          : action.ShotTiming == TimingState::PerfectServe   ? ShotInputType::Controller
                                                                             : ShotInputType::Swipe;

    switch (action.ActionType) {
    case ActionsType::SetMovePoint: {
        AnimatedMovementSystem& movement = character.AnimatedMovementSystem();
        movement.SetMovePoint(
            movement.CorrectPointWithNetBuffer(position, 0.0f),
            {.CycleState = isHuman ? CycleStates::Recover : CycleStates::None, .IsFastMotion = action.IsFastMotion});
        break;
    }
    case ActionsType::SetHitPoint:
    case ActionsType::AimShot: {
        // Both kinds build the same point; a hit point is handed over to the behaviour, an aimed
        // one is just previewed.
        auto point = std::make_shared<ShotPoint>(position, action.ShotType, action.Power, action.Precision);
        point->ShotCircleModifier = action.ShotCircleModifier;
        point->ShotPointTiming = action.ShotTiming;
        point->InputType = input;
        if (action.ActionType == ActionsType::SetHitPoint) {
            behaviour.SetNextHitPoint(std::move(point));
        } else {
            behaviour.PreviewShotPoint(*point);
        }
        break;
    }
    case ActionsType::ChangeShotType:
        character.Object().Get<PlayerInputCharacterCommander>()->ReplayShotType(action.ShotType);
        break;
    case ActionsType::SetServeHitPoint:
        behaviour.ServeHit(action.Precision, action.Power, position, action.ShotTiming, input);
        break;
    case ActionsType::ActivatePowerShot:
        behaviour.PowerShotController().ForceActivatePowerShot();
        break;
    case ActionsType::ServeToss:
        behaviour.OnServeTossStart();
        break;
    case ActionsType::CameraSwitch:
        if (auto* camera = SceneObject::FindFirst<CameraController>()) {
            camera->SetCamera(static_cast<CameraTypes>(action.ShotType), CameraUsingType::None);
        }
        break;
    case ActionsType::SelectBoost: {
        auto type = static_cast<BoostType>(action.ShotType);
        // Choosing no boost is a choice too: it is passed on as null, without asking the
        // inventory.
        auto boost =
            type == BoostType::None ? nullptr : character.PlayerData().Inventory.GetBoost(type, GameData::Instance());
        character.Object().Get<BoostManager>()->SelectBoost(std::move(boost));
        break;
    }
    case ActionsType::Gamepad:
        character.Object().Get<JoystickCommands>()->Replay(HeldGamepad::Unpack(static_cast<int32_t>(action.ShotType)));
        break;
    case ActionsType::ServeGame:
    case ActionsType::None:
        break; // what only referees need
    // Throwing makes a kind without a case here show up at its first playback instead of being
    // lost.
    default:
        throw std::invalid_argument("Unsupported Judge Action Type: " + EnumName(action.ActionType));
    }
}

void ActionReplayController::ApplyJudgeAction(const JudgeTennisAction& serve, bool withFakeBall)
{
    if (serve.ActionType != ActionsType::NewServe) {
        throw std::invalid_argument("Unsupported Judge Action Type: " + EnumName(serve.ActionType));
    }
    constexpr int32_t mostDraws = 10'000'000; // more would be no match
    // Set before the judge begins the serve, so that whatever is drawn from then on continues the
    // recorded sequence. The count is kept within bounds: -5 becomes 0, and 12,000,000 becomes
    // 10,000,000.
    Grid::SetGameplayRandomGenerator(
        RandomGenerator(serve.Seed, std::clamp(serve.RandomGeneratorItteration, 0, mostDraws)));
    Judge& judge = *Grid::JDG();
    judge.NewServeMatch(serve.BeforeNewServeJudgeState, serve.BeforeNewServeCharactersState);
    // After NewServeMatch, so that the server is the one of the restored state.
    if (withFakeBall) {
        judge.GetCharacter(judge.ServeSide())->GameBehaviour().TryCreateFakeBallInHand();
    }
    // Last, so that listeners find the serve already set up.
    GameRecorder::NextServe_e.Invoke();
}

void ActionReplayController::OnGoal(const GoalEventArgs& args)
{
    int32_t frame = _recorder.CurrentFrameNumber();
    // Begins one step later, so that a serve in this very step isn't taken for the next one. After
    // the last serve there is nothing to compare with.
    auto next = RecordUtils::FirstFrom(_record->JudgeTennisActions, frame + 1);
    if (next == _record->JudgeTennisActions.end()) {
        return;
    }
    bool isSameScore = next->BeforeNewServeJudgeState.Score.Equals(args.Score);
    // A GoalFrame of zero or less can't be compared, and the score alone decides. Otherwise the
    // step must match as well: with 480 recorded, the same score reached at 475 still counts as a
    // failure.
    if (isSameScore && (next->GoalFrame <= 0 || next->GoalFrame == frame)) {
        return;
    }
    const Judge& judge = *Grid::JDG();
    const Ball* ball = Grid::BM()->CurrentBall();
    Grid::BugReporter().SendAutoReport(
        "Replay fail",
        Format("Replay fail Seed: {0} {1} vs {2} Score: {3} Current Frame: {4} Expected Frame: {5} Link To Record: "
               "{6}\nHit Info:\n{7}",
               _record->RandomSeed, _record->BottomPlayer.Name, _record->TopPlayer.Name, args.Score, frame,
               next->GoalFrame, judge.LinkToRecording(), ball && ball->HitInfo() ? ball->GetLog() : std::string()));
    // The step of the next serve holds the judge's state and the random seed, so the deviation
    // doesn't carry over into the following points.
    _recorder.SetPlaybackFrame(next->FrameNumber);
}

} // namespace Orvanne::Kestrune
