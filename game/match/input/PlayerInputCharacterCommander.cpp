/*
 * Turns touches and swipes on the court into runs, serves and shots of one character. Taps run on
 * his own half and aim on the far one. A swipe is timed when it starts, followed while it is drawn
 * and turned into a ShotPoint when it ends, or earlier if ProvideShotPoint() asks for one. Frame()
 * only previews; changes to a planned shot go through FollowSwipe() in a fixed step. The state
 * shared on the way is _timing, _isTooLate, _servingSwipe and _lastShotType, and ClearSwipe()
 * resets the second and third of these.
 */
#include "game/match/input/PlayerInputCharacterCommander.h"

#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/tables/GameplayActionInfo.h"
#include "game/match/adjustment/AdjustmentParametrs.h"
#include "game/match/adjustment/AdjustmentPoint.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ServeGame.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/characters/ShotPoint.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/input/Court.h"
#include "game/match/input/JoystickCommands.h"
#include "game/match/input/SwipeState.h"
#include "game/match/input/SwipeTarget.h"
#include "game/match/input/SwipeTuning.h"
#include "game/match/rules/Judge.h"
#include "game/steps/FixedStepRoutinesHandler.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<PlayerInputCharacterCommander> playerInputCharacterCommanderType;

constexpr float SlicePowerCoeff = 0.8f;
/// So near to the net any touch is a volley.
constexpr float VolleyDepth = -5.0f;

Ball* CurrentBall()
{
    return Grid::BM()->CurrentBall();
}

/// How the player will meet the ball; none while there is nothing to meet.
const AdjustmentPoint* MeetingPoint()
{
    const Ball* ball = CurrentBall();
    return ball && ball->AdjustmentParameters() ? ball->AdjustmentParameters()->AdjustmentPoint.get() : nullptr;
}

} // namespace

// A hit by either side resets the type silently, without the Undefined that ForgetShotType()
// sends, so the next slice or lob is announced afresh.
void PlayerInputCharacterCommander::Init(Character& character)
{
    CharacterComponent::Init(character);
    // Also while a referee commands.
    _hits = CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs&) { _lastShotType = ShotTypes::None; });
}

void PlayerInputCharacterCommander::Enabled()
{
    using Self = PlayerInputCharacterCommander;
    _timing = TimingState::None; // a swipe may have begun before he took over
    ServeInPractice();
    Listen(Court::BottomSideTouched, &Self::OnTouched<true, false>);
    Listen(Court::TopSideTouched, &Self::OnTouched<false, false>);
    Listen(Court::BottomSideAlternativeTouch_E, &Self::OnTouched<true, true>);
    Listen(Court::TopSideAlternativeTouch_E, &Self::OnTouched<false, true>);
    if (_character->GameBehaviour().IsTopPlayer()) {
        return; // swipes aim away from the camera
    }
    Listen(Court::SwipeStarted, &Self::OnSwipeStarted);
    Listen(Court::SwipeEnded, &Self::OnSwipeEnded);
    Listen(Court::SwipeCanceled, &Self::OnSwipeCanceled);
    Listen(CharacterGameBehaviour::HitBall_E, &Self::OnHitBall);
    Listen(Judge::ServeEnd_E, &Self::ClearSwipe);
    Listen(Judge::MatchEnded, &Self::ClearSwipe);
    Listen(Judge::NewServeStarted, &Self::ClearSwipe);
}

/// In free practice whoever is taken over by a human serves.
void PlayerInputCharacterCommander::ServeInPractice() const
{
    const Judge* judge = Grid::JDG();
    if (!judge || !judge->IsMatchPlaying() || !IsFreePractice(judge->OngoingMatchType())) {
        return;
    }
    // Both characters are set, not just his own: the other one must lose the serve and the free
    // hits when this one gets them.
    for (PlayerCourtSides side : BothSides) {
        if (Character* character = judge->GetCharacter(side)) {
            character->GameBehaviour().FreeHits = character == _character;
            character->GameBehaviour().SetServeMode(character == _character);
        }
    }
}

void PlayerInputCharacterCommander::ResetModifiers()
{
    AreTapsShots = false;
}

// Asks about the bottom side, not about _character, so code that also runs for a top player has to
// check his side itself, as TossFor() does.
bool PlayerInputCharacterCommander::IsOwnServe() const
{
    return Grid::JDG()->IsServing() && IsBottom(Grid::JDG()->ServeSide());
}

// True only while the last hit came from the top side. After the bottom player's own hit a swipe
// has no effect until the opponent has played the ball.
bool PlayerInputCharacterCommander::IsSwipeAffectingGame() const
{
    const Ball* ball = CurrentBall();
    return ball && ball->HitInfo() && IsTop(ball->HitInfo()->ShotFromCourtSide);
}

// Taps.

template <bool isBottomHalf, bool isAlternative>
void PlayerInputCharacterCommander::OnTouched(const CourtTouchEventArgs& touch)
{
    bool isBottomPlayer = _character->GameBehaviour().IsBottomPlayer();
    // Not inverted, the bottom player takes the normal touches (true == false gives false) and the
    // top player the alternative ones (false == false gives true). _isInverted swaps the two.
    if (isAlternative != (isBottomPlayer == _isInverted)) {
        return; // the other player's button
    }
    if (isBottomHalf == isBottomPlayer) {
        OnOwnHalfTouched(touch);
    } else {
        OnFarHalfTouched(touch);
    }
}

// Returns true when the serve has taken the touch, and the callers then neither run nor aim with
// it.
bool PlayerInputCharacterCommander::TossFor(const CourtTouchEventArgs& touch) const
{
    ServeGame* serve = ServeGame::Instance();
    if (!serve || !IsOwnServe() || !_character->GameBehaviour().IsBottomPlayer() || touch.SwipeState->IsSwipedUsed) {
        return false;
    }
    // A strike needs a touch beyond the net, at z > 0. If Strike() refuses it, the touch still
    // goes to OnInitialInput().
    bool isStriking = AreTapsShots && touch.Position.z > 0.0f;
    return (isStriking && serve->Strike(touch.Position, ShotInputType::Tap)) ||
           serve->OnInitialInput(touch.Position, ShotInputType::Tap);
}

void PlayerInputCharacterCommander::OnOwnHalfTouched(const CourtTouchEventArgs& touch)
{
    if (TossFor(touch) || NoMovePoints) {
        return;
    }
    AnimatedMovementSystem& movement = _character->AnimatedMovementSystem();
    Vector3 target = movement.CorrectPointWithNetBuffer(touch.Position, 0.0f);
    SetMovePointCommandEventArgs args;
    float depth = _character->GameBehaviour().IsBottomPlayer() ? -18.0f : 18.0f;
    // Keeps the goal on his own half, in whichever order the limits come: z from -18 to 0 for the
    // bottom player, 0 to 18 for the top one. A corrected point of x = 9.5, z = -20 becomes -18
    // deep and 8 wide for the bottom player.
    args.Position = {Clamp(target.x, -8.0f, 8.0f), 0.0f, Clamp(target.z, std::min(depth, 0.0f), std::max(depth, 0.0f))};
    args.CourtSide = CourtSide();
    args.CommandSource = CommanderTypes::Human;
    // A second finger asks for the fast run, which counts only once QuickRecovery is unlocked.
    args.IsFastMotion = !touch.IsSingleTouch && _character->IsUnlocked(GameplayActionId::QuickRecovery);
    PrepareSetMovePointCommand_E.Invoke(args);
    SetMovePointCommand_E.Invoke(args);
    movement.SetMovePoint(args.Position, {.CycleState = CycleStates::Recover, .IsFastMotion = args.IsFastMotion});
}

void PlayerInputCharacterCommander::OnFarHalfTouched(const CourtTouchEventArgs& touch)
{
    // In matches shots are swiped.
    bool isShot = AreTapsShots || IsFreePractice(Grid::JDG()->OngoingMatchType());
    if (TossFor(touch) || NoHitPoints || !isShot) {
        return;
    }
    Vector3 target{touch.Position.x, 0.0f, touch.Position.z};
    CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    // The top player has no toss to time here: one tap serves straight to where he touched, with
    // fixed values and no timing.
    if (touch.IsSingleTouch && behaviour.IsTopPlayer() && behaviour.IsServe()) {
        behaviour.ServeHit(0.5f, 0.5f, target, TimingState::None, ShotInputType::Tap);
        return;
    }
    ShotTypes type = touch.IsSingleTouch ? ShotTypes::None : ShotTypes::Lob;
    // Where swipes are in use, a touch with two fingers is a lob to its own target. Without them
    // it keeps the aim of the shot already planned, and with none planned it counts as a plain
    // first tap.
    if (!touch.IsSingleTouch && !Court::IsUseSwipe) {
        // The first tap aims, the second one only lifts the shot.
        const std::shared_ptr<ShotPoint>& aimed = behaviour.NextShotPoint();
        target = aimed ? aimed->PlannedPosition : target;
        type = aimed ? ShotTypes::Lob : ShotTypes::None;
    }
    auto point = std::make_shared<ShotPoint>(target, type);
    point->InputType = ShotInputType::Tap;
    behaviour.SetNextHitPoint(point);
}

// Swipes.

float PlayerInputCharacterCommander::CalcOptimalSwipeStartTime()
{
    // Without a ball there is nothing to measure, so the constant stands in.
    const Ball* ball = CurrentBall();
    return SwipeTuning::Current().IsConstantSwipeTiming || !ball
               ? OptimalSwipeStartTime
               : ball->FixedTimeBeforeCharacterStartPlayReturnAnimation();
}

TimingState PlayerInputCharacterCommander::CalcSwipeTiming(float swipeStartTime, bool isBallReturnTime) const
{
    const CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    if (behaviour.IsMissingShotPointAtBallReturn) {
        return TimingState::Late;
    }
    if (behaviour.ExecutedShotPoint() || !MeetingPoint()) {
        return TimingState::Early;
    }
    const SwipeTuning& tuning = SwipeTuning::Current();
    float early = swipeStartTime - CalcOptimalSwipeStartTime();
    if (swipeStartTime == SwipeState::TooEarlyToTell || early > tuning.BeforePerfectSwipeTimeSpan) {
        // An early swipe during a hit animation counts as Good, but not when the shot is asked for
        // at the ball's return.
        bool isSwinging = !isBallReturnTime && _character->AnimatedMovementSystem().IsHitAnimation();
        return isSwinging ? TimingState::Good : TimingState::Early;
    }
    if (-early <= tuning.AfterPerfectSwipeTimeSpan) {
        return TimingState::Perfect;
    }
    // Comes after the check for Perfect, so a swipe within the perfect span keeps that timing even
    // when the flag is set.
    if (_isTooLate) {
        return TimingState::TooLate;
    }
    return -early > tuning.AfterPerfectSwipeTimeSpan + tuning.LateSwipeTimeSpan ? TimingState::Late
                                                                                : TimingState::LateGood;
}

void PlayerInputCharacterCommander::OnSwipeStarted(const std::shared_ptr<SwipeState>& swipe)
{
    if (IsOwnServe()) {
        Serve(swipe);
        return;
    }
    if (NoHitPoints) {
        return;
    }
    const CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    const AdjustmentPoint* meeting = MeetingPoint();
    // Sticks until ClearSwipe(): once the character has been sent to a ball he can reach without a
    // shot ready, later swipes for that ball are too late as well, and OnSwipeEnded() drops them.
    _isTooLate |= meeting && meeting->IsSendedToStrike && meeting->IsReachableForHit() &&
                  (!behaviour.NextShotPoint() || !behaviour.StrikeHitParams());
    // His own serve has returned above, so a serve at this point is the opponent's, and a swipe
    // during it is Early without further measuring.
    _timing = Grid::JDG()->IsServing() ? TimingState::Early : CalcSwipeTiming(swipe->SwipeStartTime, false);
    SwipeTimed_E.Invoke(swipe, _timing);
}

/// The first swipe may toss the ball; the next one strikes it, and aims until the finger lifts.
void PlayerInputCharacterCommander::Serve(const std::shared_ptr<SwipeState>& swipe)
{
    ServeGame* serve = ServeGame::Instance();
    if (!serve || swipe->IsSwipedUsed) {
        return;
    }
    // Status and timing are read before OnInitialInput() gets the swipe, so they tell what the
    // swipe met and not what it set off. The target below depends on the timing too.
    bool isStriking = serve->Status() == ServeMiniGameStatus::Update;
    _timing = serve->Timing();
    Vector3 target =
        SwipeTarget::Select(*_character, TargetArea(ShotTypes::Serve), *swipe, _timing, _character->HasOutGuard());
    if (serve->OnInitialInput(target, ShotInputType::Swipe)) {
        swipe->IsSwipedUsed = true;
        // Only a swipe that strikes is kept. Frame() goes on aiming with it until OnSwipeEnded()
        // sees the same swipe; one that tossed is merely used up.
        if (isStriking) {
            _servingSwipe = swipe;
            _character->GameBehaviour().ShotCircle().SetDisplayShotCircle(
                ControlsSettings::Current().EnableEarlyFeedback);
            SwipeTimed_E.Invoke(swipe, _timing);
        }
    }
}

void PlayerInputCharacterCommander::OnSwipeEnded(const std::shared_ptr<SwipeState>& swipe)
{
    if (_servingSwipe == swipe) {
        _servingSwipe = nullptr;
        _character->GameBehaviour().ShotCircle().SetDisplayShotCircle(true);
        SwipeReleased_E.Invoke(*swipe, CalcShotPoint(*swipe));
        return;
    }
    // Comes before UseSwipe(), which announces the type again for the final shot unless it is a
    // plain one.
    ForgetShotType();
    if (!Grid::JDG()->IsMatchPlaying() || IsOwnServe() || swipe->IsSwipedUsed) {
        return;
    }
    const AdjustmentPoint* meeting = MeetingPoint();
    // Once he has been sent to strike, the shot can no longer change, so the swipe is cleared
    // instead of used.
    if (!NoHitPoints && IsSwipeAffectingGame() && meeting && !meeting->IsSendedToStrike && !_isTooLate) {
        UseSwipe(*swipe, false);
    } else {
        ClearSwipe();
    }
}

void PlayerInputCharacterCommander::OnSwipeCanceled()
{
    ClearSwipe();
    ForgetShotType();
}

// Tries the swipe still being drawn first, then any touch if he stands near the net, and last a
// finished swipe nobody has used. That one must be younger than the last hit: with sinceLastHit at
// 1.2, a swipe updated 0.8 seconds ago counts, while one from 1.5 seconds ago was meant for an
// earlier ball.
void PlayerInputCharacterCommander::ProvideShotPoint(float sinceLastHit)
{
    Court* court = Court::Instance();
    if (!court || NoHitPoints || !Grid::JDG()->IsMatchPlaying()) {
        return;
    }
    if (auto swipe = court->GetCurrentUnusedSwipe()) {
        UseSwipe(*swipe, true);
    } else if (auto touch = court->GetFirstTouch(); touch && _character->RootTransform().Position().z >= VolleyDepth) {
        UseSwipe(*touch, true);
    } else if (auto last = court->LastTouch(); last && last->IsSwipeStarted && !last->IsSwipedUsed &&
                                               Time::UnscaledNow() - last->LastUpdateTime < sinceLastHit) {
        UseSwipe(*last, true);
    }
}

void PlayerInputCharacterCommander::UseSwipe(SwipeState& swipe, bool isBallReturnTime)
{
    // Marked before anything else, because the other paths skip a used swipe: one swipe makes one
    // shot.
    swipe.IsSwipedUsed = true;
    // A timing already judged when the swipe started is kept; a long swipe is not marked down for
    // ending late.
    if (_timing == TimingState::None) {
        _timing = CalcSwipeTiming(swipe.SwipeStartTime, isBallReturnTime);
    }
    auto point = std::make_shared<ShotPoint>(CalcShotPoint(swipe));
    AnnounceShotType(*point);
    // The second finger of a double swipe must not replace the shot already planned. Its release
    // is still reported.
    bool isSecondFinger = swipe.IsDoubleSwipe && swipe.NoStartableSwipe;
    if (!isSecondFinger || !_character->GameBehaviour().NextShotPoint()) {
        _character->GameBehaviour().SetNextHitPoint(point);
    }
    SwipeReleased_E.Invoke(swipe, *point);
}

// The serve comes before any gesture. A downward swipe is never a lob, even with two fingers: it
// is a slice if that is unlocked and a plain shot, None, if not.
ShotTypes PlayerInputCharacterCommander::CalcSwipeShotType(const SwipeState& swipe) const
{
    if (IsOwnServe()) {
        return ShotTypes::Serve;
    }
    bool isDown = swipe.IsSwipeDown();
    if (swipe.IsDoubleSwipe && !isDown) {
        return ShotTypes::Lob;
    }
    bool isSlice = isDown && _character->IsUnlocked(GameplayActionId::Slice);
    return isSlice ? ShotTypes::Slice : ShotTypes::None;
}

const Area& PlayerInputCharacterCommander::TargetArea(ShotTypes type) const
{
    return type == ShotTypes::Serve ? Grid::JDG()->TopServeTargetArea() : CourtAreas::Current()->TopArea;
}

ShotPoint PlayerInputCharacterCommander::CalcShotPoint(const SwipeState& swipe) const
{
    ShotTypes type = CalcSwipeShotType(swipe);
    // Timing and type multiply: a modifier of 0.9 gives a slice 0.72 of the power. The timing also
    // goes into the choice of the target.
    float power = SwipeTuning::CalcSwipePowerModifier(_timing) * (type == ShotTypes::Slice ? SlicePowerCoeff : 1.0f);
    ShotPoint point(SwipeTarget::Select(*_character, TargetArea(type), swipe, _timing, _character->HasOutGuard()), type,
                    power);
    point.ShotPointTiming = _timing;
    point.IsSwipeDownInput = swipe.IsSwipeDown();
    point.IsDisplayShotCircle = SwipeTuning::Current().IsDisplayShotCircleForSwipe;
    point.InputType = ShotInputType::Swipe;
    return point;
}

/// A swipe that turns into one for another shot: the character may still run to meet the ball for that one.
void PlayerInputCharacterCommander::AnnounceShotType(const ShotPoint& point)
{
    // Called in every step of a drawn swipe, so only a change gets through. After a hit the last
    // type is None, so a plain shot is not announced at first, but turning from a slice back to a
    // plain one is.
    if (point.ShotType == _lastShotType) {
        return;
    }
    _lastShotType = point.ShotType;
    ShotTypeDrawn_E.Invoke(point.ShotType);
    _character->GameBehaviour().SetShotPointType(point.ShotType);
    SetHitPointEventArgs args;
    args.Position = point.PlannedPosition;
    args.ActualPosition = point.ActualPosition;
    args.ShotSourceCourtSide = PlayerCourtSides::BottomPlayer;
    args.ShotType = point.ShotType;
    args.Power = point.Power;
    args.Precision = point.Precision;
    args.ShotPoint = std::make_shared<ShotPoint>(point);
    ChangeShotType_E.Invoke(args);
}

void PlayerInputCharacterCommander::ForgetShotType()
{
    // The exchange makes a second call do nothing. Undefined says that no shot is being drawn,
    // whereas None is a plain shot.
    if (std::exchange(_lastShotType, ShotTypes::None) != ShotTypes::None) {
        ShotTypeDrawn_E.Invoke(ShotTypes::Undefined);
    }
}

// Takes the values that ShotTypeDrawn_E gives out. Only the type is known here, so the announced
// point aims at zero.
void PlayerInputCharacterCommander::ReplayShotType(ShotTypes type)
{
    if (type == ShotTypes::Undefined) {
        ForgetShotType();
    } else {
        AnnounceShotType(ShotPoint(Vector3::Zero(), type));
    }
}

void PlayerInputCharacterCommander::ListenToGamepad()
{
    if (_character->GameBehaviour().IsBottomPlayer()) {
        _character->Object().Get<JoystickCommands>()->FixedStep();
    }
}

void PlayerInputCharacterCommander::Frame()
{
    if (_servingSwipe) {
        CharacterGameBehaviour& behaviour = _character->GameBehaviour();
        // Aims on only while the serve is still his next shot. Even if it is not, a serving swipe
        // never reaches the code for returns below.
        if (behaviour.NextShotType() == ShotTypes::Serve) {
            behaviour.UpdateNextShotPoint(SwipeTarget::Select(*_character, TargetArea(ShotTypes::Serve), *_servingSwipe,
                                                              _timing, _character->HasOutGuard()));
        }
        return;
    }
    if (auto swipe = SwipeBeingDrawn()) {
        const AdjustmentPoint* meeting = MeetingPoint();
        // Only the first preview is made here; once a shot is planned, FollowSwipe() decides about
        // changes.
        if (meeting && !meeting->IsSendedToStrike && !_character->GameBehaviour().NextShotPoint()) {
            _character->GameBehaviour().PreviewShotPoint(CalcShotPoint(*swipe));
        }
        // The step runs later, when the commander may be gone or disabled, hence the reference
        // that is checked. Each frame replaces the routine set before, and FollowSwipe() fetches
        // the swipe again, as it may have ended by then.
        Grid::FixedStepRoutinesHandler()->SwipeToExecute = [self = Ref(*this)] {
            if (self && self->IsActiveAndEnabled()) {
                self->FollowSwipe();
            }
        };
    }
}

std::shared_ptr<SwipeState> PlayerInputCharacterCommander::SwipeBeingDrawn() const
{
    const Court* court = Court::Instance();
    return court && IsSwipeAffectingGame() && !NoHitPoints ? court->GetCurrentUnusedSwipe() : nullptr;
}

/// What the match depends on changes in steps, where it is recorded; a frame only shows.
void PlayerInputCharacterCommander::FollowSwipe()
{
    constexpr float sameAim = 0.02f;
    auto swipe = SwipeBeingDrawn();
    if (!swipe) {
        return;
    }
    ShotPoint point = CalcShotPoint(*swipe);
    AnnounceShotType(point);
    const AdjustmentPoint* meeting = MeetingPoint();
    const std::shared_ptr<ShotPoint>& planned = _character->GameBehaviour().NextShotPoint();
    // Small tremors of the finger keep the planned shot: an aim 0.01 away changes nothing, one
    // 0.03 away makes a new preview. A different type, timing or power does so at any distance.
    bool isAnother = planned && (Distance(planned->PlannedPosition, point.PlannedPosition) > sameAim ||
                                 planned->CommanderInputShotType != point.ShotType ||
                                 planned->ShotPointTiming != point.ShotPointTiming || planned->Power != point.Power);
    if (isAnother && meeting && !meeting->IsSendedToStrike) {
        _character->GameBehaviour().PreviewShotPoint(point);
    }
}

void PlayerInputCharacterCommander::OnHitBall(const HitBallEventArgs& args)
{
    // The opponent's hit leaves the swipe alone, since it may already be meant for the return.
    if (IsBottom(args.ShotFromSide)) {
        ClearSwipe();
    }
}

// Safe to call with no swipe at all: the circle is hidden only if no shot is planned or under way,
// and SwipeCleared_E is sent in either case.
void PlayerInputCharacterCommander::ClearSwipe()
{
    _isTooLate = false;
    _servingSwipe = nullptr;
    const CharacterGameBehaviour& behaviour = _character->GameBehaviour();
    behaviour.ShotCircle().SetDisplayShotCircle(true);
    if (!behaviour.HasExecutedOrNextHitPoint()) {
        behaviour.ShotCircle().Hide(); // it was a preview
    }
    SwipeCleared_E.Invoke();
}

} // namespace Orvanne::Kestrune
