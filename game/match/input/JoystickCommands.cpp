/*
 * Plays the bottom player's character from a gamepad, once per fixed step. WhatCounts filters the
 * device into _held, the pad state derives sticks and buttons from it, and then Move, Serve or Hit
 * act according to the character's game state. Move leads a run or begins one, Serve drives the
 * serve game, and Hit plans the next shot, either as an aim that the stick shifts step by step or
 * as one timed swipe. Steering and hitting wait until something has been held since the last new
 * serve, so a player who uses the screen isn't disturbed.
 */
#include "game/match/input/JoystickCommands.h"

#include "engine/input/Gamepad.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/PlayerInputCharacterCommander.h"
#include "game/match/input/SwipeState.h"
#include "game/match/input/SwipeTuning.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<JoystickCommands> joystickCommandsType;

/// Metres a second that the aim moves when the stick is pushed all the way.
constexpr float AimSpeed = 24.0f;

using ButtonState = MatchJoystickState::ButtonState;

Vector3 ClampToBox(const Area& area, Vector3 position, float margin)
{
    Vector3 clamped = area.ClampPositionToAreaBox(position, margin);
    clamped.y = 0.0f;
    return clamped;
}

bool IsServeState(GameStates state)
{
    return state == GameStates::ServePreparation || state == GameStates::PrepareReceiveServe;
}

} // namespace

void JoystickCommands::Init(Character& character)
{
    CharacterComponent::Init(character);
    _commander = character.Object().Get<PlayerInputCharacterCommander>();
}

void JoystickCommands::Enabled()
{
    Listen(Judge::NewServeStarted, &JoystickCommands::OnNewServe);
}

/// A point depends on nothing that was held before it.
void JoystickCommands::OnNewServe()
{
    // Held_E isn't told of this. A button that is still down and counts differs from the emptied
    // _held in the next step, so it is told and put to use anew.
    _held = {};
    _isInUse = false;
    _pad = {};
}

/// What the judge or the serve game don't let him do, he doesn't hold.
HeldGamepad JoystickCommands::WhatCounts() const
{
    if (!Gamepad::IsConnected() || _character->CommanderType() != CommanderTypes::Human ||
        Grid::JDG()->IsServeWaitAfterScore()) {
        return {};
    }
    HeldGamepad held = HeldGamepad::FromDevice(_held);
    bool isServing = _character->GameBehaviour().GameState() == GameStates::ServePreparation;
    const ServeGame* serve = ServeGame::Instance();
    // While he serves, the left side counts just as long as the serve game waits for the click;
    // without a serve game it doesn't.
    if (_commander->NoMovePoints || (isServing && (!serve || serve->Status() != ServeMiniGameStatus::WaitClick))) {
        held.LeftStick = {};
        held.IsLeftBumper = false;
    }
    if (_commander->NoHitPoints && !isServing) {
        held.RightStick = {};
        held.IsRightBumper = false;
    }
    return held;
}

void JoystickCommands::FixedStep()
{
    if (!_character->GameBehaviour().IsBottomPlayer()) {
        return;
    }
    RememberWay();
    // During a replay the device isn't read and Held_E stays silent here; the steps below go on
    // with _held as it is.
    if (!Grid::JDG()->IsReplaying()) {
        if (HeldGamepad held = WhatCounts(); held != _held) {
            _held = held;
            Held_E.Invoke(_held);
        }
    }
    // Latches until the next serve: after everything is let go, the pad still has to see the
    // releases and a run has to come to rest.
    _isInUse |= _held != HeldGamepad();
    if (!_isInUse) {
        return;
    }
    GameStates state = _character->GameBehaviour().GameState();
    _pad.Update(_held);
    _pad.UpdateCharacterJoystickState(state);
    bool isServing = state == GameStates::ServePreparation;
    if (isServing && _held.LeftStick == Vector2()) {
        _pad.MotionStickState = {}; // nobody glides on while he tosses the ball
    }
    bool canMove = isServing || state == GameStates::Shot || state == GameStates::PrepareReceiveServe ||
                   state == GameStates::RecoveryMovement;
    bool hasMoved = canMove && Move();
    if (isServing && !hasMoved) {
        Serve();
    } else if ((isServing && IsFreePractice(Grid::JDG()->OngoingMatchType())) ||
               state == GameStates::RecoveryMovement || state == GameStates::PrepareReturnShot ||
               state == GameStates::PrepareReceiveServe || state == GameStates::PrepareReturnServe) {
        Hit();
    }
}

void JoystickCommands::RememberWay()
{
    constexpr float interval = 0.1f;
    if (_character->GameBehaviour().GameState() != GameStates::RecoveryMovement) {
        _recoveryCount = 0;
        _recoveryTimer = 0.0f;
        return;
    }
    _recoveryTimer += Time::FixedDeltaTime();
    // Restarts from zero instead of carrying the rest over: with steps of 0.03 seconds a place is
    // noted every 0.12.
    if (_recoveryTimer >= interval) {
        _recoveryTimer = 0.0f;
        // Makes room in front: the newest place is at index 0 and the oldest falls out at the end.
        // Backward, because the two ranges overlap.
        std::move_backward(_recoveryPositions.begin(), _recoveryPositions.end() - 1, _recoveryPositions.end());
        _recoveryPositions[0] = _character->RootTransform().Position();
        _recoveryCount = std::min(_recoveryCount + 1, _recoveryPositions.size());
    }
}

// Running.

Vector3 JoystickCommands::SelectMovePosition(Vector3 direction) const
{
    const CourtAreas& court = *CourtAreas::Current();
    Vector3 root = _character->RootTransform().Position();
    Vector3 position = root;
    bool isServeState = IsServeState(_character->GameBehaviour().GameState());
    if (direction != Vector3::Zero()) {
        constexpr float step = 0.5f;
        constexpr float sprint = 4.0f;
        constexpr float shortest = 1.0f;
        Vector3 way = direction.Normalized();
        const Area& side = root.x > 0.0f ? court.RightJoystickMovementArea : court.LeftJoystickMovementArea;
        Vector3 border;
        // During a serve he goes in steps of half a unit, in a sprint four units ahead, otherwise
        // to the border of the half he stands in. A border 0.3 away is pushed out to 1.0, so that
        // the target isn't under his feet. Where no border is found, a stick with at least 0.5
        // sideways gives two units; any other leaves him where he is.
        if (isServeState) {
            position = root + way * step;
        } else if (_pad.IsFastMotionPressed) {
            position = root + way * sprint;
        } else if (side.GetAreaPointInDirectionWithDistancePriority(root, root + way * 100.0f, border, 0.0f, false)) {
            position = Distance(border, root) < shortest ? root + (border - root).Normalized() * shortest : border;
        } else if (std::fabs(direction.x) >= 0.5f) {
            position = root + way * 2.0f;
        }
    } else if (const auto& motion = _character->AnimatedMovementSystem().CurrentMotion()) {
        // Comes to rest.
        position = root + (motion->MotionParametrs.TargetPos - root).Normalized() * (isServeState ? 0.5f : 0.1f);
    }
    return ClampToBox(court.FullJoystickMovementArea, position, 0.0f);
}

/// The place on the court's anchor lines that the player seems to run for; the stick alone only tells the way.
Vector3 JoystickCommands::PredictHeading(Vector3 direction) const
{
    const CourtAreas& court = *CourtAreas::Current();
    Vector3 root = _character->RootTransform().Position();
    if (direction == Vector3::Zero()) {
        return root;
    }
    Vector3 last = LastMotionPosition();
    // Where he has really run counts more than the stick: from (0, 0, -10) to a root of (1, 0,
    // -10) the line goes on to (101, 0, -10). A zero last position is taken as no past, and the
    // stick decides.
    Vector3 ahead = root + (last == Vector3::Zero() ? direction : root - last) * 100.0f;
    std::optional<Vector3> nearest;
    auto consider = [&](const Line& line, bool isOnlyOverLine) {
        Vector3 place;
        bool isDrawn =
            line.IsLineIntersected(root, ahead, place, isOnlyOverLine) || line.IsPositionInBuffer(root, place);
        if (isDrawn && (!nearest || Distance(place, root) < Distance(*nearest, root))) {
            nearest = place;
        }
    };
    consider(court.VerticalAnchorLine, false);
    consider(court.BaselineAnchorLine, false);
    consider(court.OptimalNetAnchorLinre, false);
    consider(court.CloseNetAnchorLine, false);
    consider(court.MiddleUpperAnchorLine, true);
    consider(court.MiddleLowerAnchorLine, true);
    // Outside the serve a place at x = 3.4 becomes 2.0. In the serve states, or when no line is
    // met, he is drawn to the baseline from behind it, to the close net line from beyond it, and
    // otherwise his own place is the answer.
    if (nearest && !IsServeState(_character->GameBehaviour().GameState())) {
        constexpr float widest = 2.0f;
        nearest->x = std::clamp(nearest->x, -widest, widest);
        return *nearest;
    }
    if (root.z <= court.BaselineAnchorLine.PositionA.z) {
        return court.BaselineAnchorLine.ProjectPositiontoLine(root);
    }
    return root.z >= court.CloseNetAnchorLine.PositionA.z ? court.CloseNetAnchorLine.ProjectPositiontoLine(root) : root;
}

bool JoystickCommands::IsLeavingGameArea(Vector3 position) const
{
    Vector3 root = _character->RootTransform().Position();
    if (IsServeState(_character->GameBehaviour().GameState())) {
        bool isAllowed = true;
        // A serve step is half a unit, so a target that the judge cuts to less than 0.3 away isn't
        // worth a run; one he refuses isn't either.
        Vector3 corrected = Grid::JDG()->CorrectMovePointWithServeAreaIfNeeded(position, PlayerCourtSides::BottomPlayer,
                                                                               false, isAllowed);
        return !isAllowed || Distance(corrected, root) < 0.3f;
    }
    return !CourtAreas::Current()->FullJoystickMovementArea.IsContainsInAreaBox(position, -0.5f) &&
           Distance(position, root) < 0.6f;
}

/// True when a new run has begun; one that runs already is led elsewhere.
bool JoystickCommands::Move()
{
    Vector3 direction = _pad.IsSwipeShotButtonPressed ? Vector3::Zero() : _pad.MotionStickState.WorldStickDirection();
    bool isStickMoved = _pad.MotionStickState.StickBiasDelta.SquaredLength() > 0.0f;
    AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    AgentLearnMovePosition = PredictHeading(direction);
    // When no direction counts, a stick that has just moved still passes if he is running, so that
    // the run gets a resting place close by.
    if (direction == Vector3::Zero() && !(isStickMoved && movement.CurrentMotion())) {
        return false;
    }
    Vector3 position = SelectMovePosition(direction);
    if (IsLeavingGameArea(position)) {
        return false;
    }
    bool canSprint =
        _character->IsUnlocked(GameplayActionId::QuickRecovery) && movement.IsGameStateAllowedFastRecovery();
    if (movement.CurrentMotion()) {
        bool isSprinting = movement.ExecutedMovePoint() && movement.ExecutedMovePoint()->IsFastMotion;
        ButtonState button = _pad.FastMotionButtonState;
        // A run that goes on is given its new target here. It falls through to a fresh run when
        // the speed has to change: sprinting and the button comes up, or not sprinting and it goes
        // down.
        if (!canSprint || (isSprinting ? button != ButtonState::Up : button != ButtonState::Down)) {
            movement.UpdateCurrentMotionPosition(position);
            return false;
        }
    }
    if (direction == Vector3::Zero() || movement.NextMovePoint()) {
        return false;
    }
    SetMovePointCommandEventArgs args;
    args.Position = position;
    args.CourtSide = PlayerCourtSides::BottomPlayer;
    args.CommandSource = CommanderTypes::Human;
    args.IsFastMotion = canSprint && _pad.IsFastMotionPressed;
    args.IsSteered = true;
    CharacterCommander::PrepareSetMovePointCommand_E.Invoke(args);
    CharacterCommander::SetMovePointCommand_E.Invoke(args);
    movement.SetMovePoint(
        args.Position,
        {.CycleState = CycleStates::Recover, .IsFastMotion = args.IsFastMotion, .IsContinuesMotion = true});
    return true;
}

// Serving: the right stick tosses and aims, the right trigger strikes.

void JoystickCommands::Serve()
{
    ServeGame* serve = ServeGame::Instance();
    if (!serve) {
        return;
    }
    const MatchJoystickState::StickState& stick = _pad.ShotStickState;
    // Before the toss the stick merely tosses; it aims once the ball is tossed.
    if (!_character->GameBehaviour().IsTossBallForServe()) {
        if (stick.IsStickBiased()) {
            serve->OnJoystickServeGameStart();
        }
        return;
    }
    if (stick.IsStickBiased()) {
        // Half of AimSpeed: with the stick fully out 12 metres a second, so 0.24 in 0.02 seconds.
        Vector3 shift = stick.WorldStickDirection() * (stick.StickBias.Length() * AimSpeed * 0.5f * Time::DeltaTime());
        const Area& box = Grid::JDG()->GetTargetShotArea(PlayerCourtSides::BottomPlayer, true);
        serve->UpdateServeTargetPos(ClampToBox(box, serve->ServeTargetPoint + shift, -0.05f));
    }
    if (_pad.RTState == ButtonState::Down) {
        serve->OnJoystickServeGameEnd();
    }
}

// Hitting.

void JoystickCommands::Hit()
{
    bool isAimed = _pad.ShotStickState.IsStickBiased();
    // With a shot already planned, the lob or slice trigger alone is enough to change it, provided
    // it was let go after the last shot.
    bool isChanged = _character->GameBehaviour().NextShotPoint() && (_pad.IsTapLobPressed || _pad.IsTapSlicePressed) &&
                     _pad.IsTapShotInputWasReleasedAfterShot;
    // While PreviousSwipeShotSimulationState is set, a held button doesn't swipe again but falls
    // to TapShot, which shifts the aim.
    bool isTimed = isAimed && _pad.IsSwipeShotButtonPressed && _pad.IsSwipeShotInputWasReleasedAfterShot &&
                   !_pad.PreviousSwipeShotSimulationState;
    if (isTimed) {
        SwipeShot();
    } else if (isAimed || isChanged) {
        TapShot(); // also with a bumper that he hasn't let go since the last shot
    }
}

Vector3 JoystickCommands::KeepInside(Vector3 position, ShotTypes type) const
{
    const Judge& judge = *Grid::JDG();
    const Area& area = judge.GetTargetShotArea(PlayerCourtSides::BottomPlayer, judge.IsServing());
    // A radius of 1.2 gives a margin of -0.6; it is calculated for the place before the clamp.
    // Serves have a fixed margin.
    float margin =
        judge.IsServing()
            ? -0.05f
            : -0.5f * _character->GameBehaviour().ShotCircle().CalcShotCircleRadius(ShotPoint(position, type));
    return ClampToBox(area, position, margin);
}

/// The stick moves the aim; the triggers choose the stroke.
void JoystickCommands::TapShot()
{
    CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    const std::shared_ptr<ShotPoint>& next = behaviour.NextShotPoint();
    if (next && next->InputType != ShotInputType::Controller && next->InputType != ShotInputType::ControllerSwipe) {
        return; // his finger has aimed
    }
    // Slice wins when both are pressed. While it is locked, its trigger counts for nothing and a
    // lob pressed with it gets its turn.
    ShotTypes type = _pad.IsTapSlicePressed && _character->IsUnlocked(GameplayActionId::Slice) ? ShotTypes::Slice
                     : _pad.IsTapLobPressed                                                    ? ShotTypes::Lob
                                                                                               : ShotTypes::None;
    // Once planned, a lob or slice stays: letting go doesn't make it plain again, and the other
    // trigger doesn't change it.
    if (next && (next->CommanderInputShotType == ShotTypes::Lob || next->CommanderInputShotType == ShotTypes::Slice)) {
        type = next->CommanderInputShotType;
    }
    // A new aim starts off the centre point, a later one from the planned place, so it adds up
    // over the steps and survives a change of stroke.
    Vector3 start = next ? next->PlannedPosition
                         : CourtAreas::Current()->CourtCenterPoint.Position() +
                               Vector3{0.0f, 0.0f, type == ShotTypes::Lob ? 8.0f : 6.0f};
    const MatchJoystickState::StickState& stick = _pad.ShotStickState;
    Vector3 shift = stick.WorldStickDirection() * (stick.StickBias.Length() * AimSpeed * Time::DeltaTime());
    Vector3 target = KeepInside(start + shift, type);
    // The same stroke just moves the planned point; another one needs a new point, as when a plain
    // shot turns into a lob.
    if (next && next->CommanderInputShotType == type) {
        behaviour.UpdateNextShotPoint(target);
        return;
    }
    auto point = std::make_shared<ShotPoint>(target, type);
    point->InputType = ShotInputType::Controller;
    behaviour.SetNextHitPoint(std::move(point));
}

/// As far as the court goes that way, and as well as it is timed.
void JoystickCommands::SwipeShot()
{
    const Area& area = Grid::JDG()->GetTargetShotArea(PlayerCourtSides::BottomPlayer, false);
    // Starts at the depth of the box's centre but at the player's own x, and looks ten units along
    // the stick; a border found that way replaces the end.
    Vector3 start = area.GetAreaBoxCenterPoint();
    start.x = _character->RootTransform().Position().x;
    start = ClampToBox(area, start, -0.5f);
    Vector3 way = _pad.ShotStickState.WorldStickDirection().Normalized();
    Vector3 target = start + way * 10.0f;
    Vector3 border;
    if (area.GetAreaPointInDirection(start, target, border, 0.0f)) {
        target = border;
    }
    const Ball* ball = Grid::BM()->CurrentBall();
    // The time to return is asked just of a ball hit from the top side; otherwise the timing is
    // worked out from TooEarlyToTell.
    bool isComing = ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide);
    TimingState timing = _commander->CalcSwipeTiming(isComing ? ball->TimeToReturnHit() +
                                                                    SwipeTuning::Current().RightStickSwipeTimingShift
                                                              : SwipeState::TooEarlyToTell,
                                                     false);

    auto point = std::make_shared<ShotPoint>(KeepInside(target, ShotTypes::None), ShotTypes::None,
                                             SwipeTuning::CalcSwipePowerModifier(timing));
    point->ShotPointTiming = timing;
    point->InputType = ShotInputType::ControllerSwipe;
    // Listeners of SwipeTimed_E get a swipe as from a finger, from the player to the planned
    // place; its screen positions aren't set.
    auto swipe = std::make_shared<SwipeState>();
    swipe->SwipeStartPos = _character->RootTransform().Position();
    // Has to be read before the std::move below leaves point empty.
    swipe->SwipeEndPos = point->PlannedPosition;
    _character->GameBehaviour().SetNextHitPoint(std::move(point));
    PlayerInputCharacterCommander::SwipeTimed_E.Invoke(swipe, timing);
}

} // namespace Orvanne::Kestrune
